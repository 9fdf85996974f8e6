namespace Quarnby.Engine;

/// <summary>What one level of detail leaves out. The same recipe is built once for each.</summary>
/// <param name="SmallestPart">Metres; smaller parts are dropped.</param>
/// <param name="SmallestBevel">Metres; edges with smaller bevels become sharp.</param>
/// <param name="SegmentShare">Share of the segments of round parts.</param>
internal readonly record struct Detail(int Level, float SmallestPart, float SmallestBevel, float SegmentShare)
{
    internal static readonly Detail[] Levels =
    [
        new(0, 0, 0, 1),
        new(1, 0.16f, 0.04f, 0.65f),
        new(2, 0.5f, float.PositiveInfinity, 0.45f),
        new(3, 1.1f, float.PositiveInfinity, 0.36f),
        new(4, 3.2f, float.PositiveInfinity, 0.25f),
    ];
}
