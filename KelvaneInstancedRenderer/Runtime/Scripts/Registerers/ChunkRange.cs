namespace Quarnby;

/// <summary>The instances of one chunk to be.</summary>
public readonly record struct ChunkRange(int start, int count, Vector3 boundsMin, Vector3 boundsMax)
{
    public Bounds Bounds => new(boundsMin, boundsMax);
}
