namespace Quarnby.Content;

/// <summary>A rectangle of a <see cref="FloorPlan"/>, in metres. Its walls stand on its borders; neighbours share them.</summary>
internal sealed record Room(float West, float South, float East, float North, Flooring Floor, Walls Walls)
{
    /// <summary>A terrace: no ceiling, and a parapet where no other room has its wall.</summary>
    public bool IsOpenAir { get; init; }

    public Vector3 Middle => new((West + East) / 2, 0, (South + North) / 2);

    /// <summary>The middle of each wall's foot, facing into the room.</summary>
    public (Spot Spot, float Length)[] Sides =>
        [
            (new(Middle with { Z = South }, 0), East - West),
            (new(Middle with { X = West }, 90), North - South),
            (new(Middle with { Z = North }, 180), East - West),
            (new(Middle with { X = East }, 270), North - South),
        ];

    public Bounds Between(float low, float high) => new(new(West, low, South), new(East, high, North));
}
