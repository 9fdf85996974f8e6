namespace Quarnby.Content;

/// <summary>A door or window, with its middle on the border of a room. It finds its wall by itself.</summary>
internal sealed record WallOpening(WallOpeningKind Kind, float X, float Z, float Width)
{
    public float Bottom { get; init; }
    public float Top { get; init; } = 2.1f;

    /// <summary>Of a door's leaf, or of a window's curtains; a window may have none.</summary>
    public Finish? Finish { get; init; }

    public bool CutsWall => Kind is WallOpeningKind.Doorway or WallOpeningKind.Window;

    public static WallOpening Doorway(float x, float z, float width = 1.5f) => new(WallOpeningKind.Doorway, x, z, width) { Top = 2.4f };

    public static WallOpening Door(float x, float z, Finish leaf) => new(WallOpeningKind.Door, x, z, 0.9f) { Finish = leaf };

    /// <summary>A wide one has two leaves.</summary>
    public static WallOpening Exit(float x, float z, Finish leaf, float width = 1) =>
        new(WallOpeningKind.Exit, x, z, width) { Finish = leaf };

    public static WallOpening Window(float x, float z, float width, Finish? curtains = null) =>
        new(WallOpeningKind.Window, x, z, width)
        {
            Bottom = 0.9f,
            Top = 2.4f,
            Finish = curtains,
        };

    /// <summary>Metres to the right of a wall's middle; none when it is in another wall.</summary>
    public float? Along(Spot wall, float length)
    {
        var at = Vector3.Transform(new Vector3(X, 0, Z) - wall.Position, Quaternion.Conjugate(wall.Rotation));
        return MathF.Abs(at.Z) < 0.01f && MathF.Abs(at.X) < length / 2 ? at.X : null;
    }
}
