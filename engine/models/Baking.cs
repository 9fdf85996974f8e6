namespace Quarnby.Engine;

/// <summary>How light is baked into a model, and how coarse its levels of detail are.</summary>
public sealed record Baking
{
    internal static readonly Baking Usual = new();

    /// <summary>For wheels and other parts that hang free.</summary>
    public static readonly Baking Floating = new() { StandsOnGround = false };

    /// <summary>Metres within which parts darken each other.</summary>
    public float Reach { get; init; } = 1.5f;

    /// <summary>Longer edges are split, so that the darkening has corners to sit on.</summary>
    public float LongestEdge { get; init; } = 1.5f;
    public bool StandsOnGround { get; init; } = true;

    /// <summary>Whether it darkens the ground below it. Besides what stands, wheels do, and tables with their top as the origin.</summary>
    public bool HasFootprint
    {
        get => StandsOnGround || field;
        init;
    }

    /// <summary>A fifth is for landmarks, which are seen from across the land.</summary>
    public int Levels { get; init; } = 4;

    /// <summary>Metres at which the next level takes over; none takes the usual ones.</summary>
    public float[]? SwitchAt { get; init; }

    /// <summary>Below 1 keeps smaller parts in the far levels: for lattices, whose thin beams make the outline.</summary>
    public float DropShare { get; init; } = 1;

    /// <summary>From afar the darkening needs fewer corners.</summary>
    internal Baking At(int level) => this with { LongestEdge = LongestEdge * (1 << level) };

    internal Detail DetailOf(int level)
    {
        var detail = Detail.Levels[level];
        return detail with { SmallestPart = detail.SmallestPart * DropShare };
    }
}
