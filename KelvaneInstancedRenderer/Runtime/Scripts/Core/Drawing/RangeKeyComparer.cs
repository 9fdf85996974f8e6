/*
 * Sorts ranges by layer, then rendering layer mask, motion mode and shadow mode; ranges alike in
 * all four compare as equal, wherever they begin.
 */
namespace Quarnby;

/// <summary>Brings the ranges of one layer together.</summary>
public sealed class RangeKeyComparer : IComparer<RangeSegment>
{
    public static readonly RangeKeyComparer Instance = new();

    public int Compare(RangeSegment? x, RangeSegment? y) => KeyOf(x!).CompareTo(KeyOf(y!));

    private static (int, uint, int, int) KeyOf(RangeSegment range) =>
        (range.layer, range.renderingLayerMask, (int)range.motionMode, (int)range.shadowCastingMode);
}
