namespace Quarnby;

/// <summary>
/// A prototype's buckets and their windows in one <see cref="DrawCommandStore"/>. The buckets of mirrored instances follow the
/// others after <paramref name="FlipOffset"/>, which is 0 when there are none.
/// </summary>
public readonly record struct BucketLayout(int FirstBucket, int BucketCount, int FlipOffset, int VisBase, int VisSize)
{
    public int NormalBuckets => FlipOffset > 0 ? FlipOffset : BucketCount;

    public int SizeFor(WindowSizes windows) => (NormalBuckets * windows.Normal) + (FlipOffset * windows.Mirrored);
}
