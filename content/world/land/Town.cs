namespace Quarnby.Content;

/// <summary>Where the steppe ends, and lawns and footways begin.</summary>
internal static class Town
{
    public static readonly Vector2 Min = new(258, 62),
        Max = new(912, 690);

    public static readonly Vector2[] Limits =
    [
        new(278, 76),
        new(790, 62),
        new(822, 200),
        new(806, 392),
        new(900, 380),
        new(912, 690),
        new(540, 690),
        new(540, 606),
        new(316, 586),
        new(272, 460),
        new(258, 220),
    ];

    public static bool Holds(Vector3 point) =>
        point.X > Min.X && point.X < Max.X && point.Z > Min.Y && point.Z < Max.Y && Outline.Contains(Limits, new(point.X, point.Z));
}
