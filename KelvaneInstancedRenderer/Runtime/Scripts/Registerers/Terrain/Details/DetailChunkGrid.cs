/*
 * Groups the patches of a terrain into chunks and tells which chunks lie near a point. The
 * constructor fixes the corner, the patch size and the patches per chunk, and everything else is
 * worked out from these. Both distance queries end in DistanceSq, which turns a patch range into a
 * world rectangle. Height plays no part: Flat drops Y and puts the world's Z in the vector's Y.
 */
namespace Quarnby;

/// <summary>How a terrain's patches are put together into detail chunks. Those at the far edges may be smaller.</summary>
internal readonly struct DetailChunkGrid
{
    private readonly Vector2 _corner,
        _patchWorldSize;
    private readonly int _patchCount;

    public DetailChunkGrid(Vector3 terrainPosition, Vector3 terrainSize, int patchCount, float wantedChunkSize)
    {
        _corner = Flat(terrainPosition);
        (_patchWorldSize, _patchCount) = (Flat(terrainSize) / patchCount, patchCount);
        // Only the size along X counts, so on an oblong terrain chunks are not square in metres. A
        // quotient that is infinite or NaN falls back to one patch.
        var patches = wantedChunkSize / _patchWorldSize.X;
        PatchesPerChunk = float.IsFinite(patches) ? (int)Math.Clamp(Math.Round(patches), 1, patchCount) : 1;
    }

    public int PatchesPerChunk { get; }
    /// <summary>
    /// Rounds up: 10 patches at 4 a chunk make (10 + 3) / 4 = 3 chunks, and EndOf cuts the last to
    /// patches 8 and 9.
    /// </summary>
    public int ChunksPerAxis => (_patchCount + PatchesPerChunk - 1) / PatchesPerChunk;

    /// <summary>The ends are the first patches beyond it.</summary>
    public (int X0, int Z0, int X1, int Z1) GetDetailChunkPatchRange((int X, int Z) chunk) =>
        (PatchesPerChunk * chunk.X, PatchesPerChunk * chunk.Z, EndOf(chunk.X), EndOf(chunk.Z));

    /// <summary>Over the ground, and 0 within the chunk.</summary>
    public float ChunkEdgeDistanceSq((int X, int Z) chunkCoord, Vector3 point)
    {
        var (x0, z0, x1, z1) = GetDetailChunkPatchRange(chunkCoord);
        return DistanceSq(new(x0, z0), new(x1, z1), point);
    }

    public float TerrainDistanceSq(Vector3 point) => DistanceSq(default, new(_patchCount), point);

    /// <summary>Adds the chunks that have an edge within the distance.</summary>
    public void AddChunksAround(Vector3 point, float distance, HashSet<(int X, int Z)> chunks)
    {
        var size = _patchWorldSize * PatchesPerChunk;
        var low = (Flat(point) - new Vector2(distance) - _corner) / size;
        var high = (Flat(point) + new Vector2(distance) - _corner) / size;
        // A border at exactly the distance counts, so a low of 2.0 starts at chunk 1, which ends
        // there. The range may be a chunk too wide; the edge test settles it.
        for (var z = Within(MathF.Ceiling(low.Y) - 1); z <= Within(MathF.Ceiling(high.Y)); z++)
        for (var x = Within(MathF.Ceiling(low.X) - 1); x <= Within(MathF.Ceiling(high.X)); x++)
            if (ChunkEdgeDistanceSq((x, z), point) <= distance * distance)
                chunks.Add((x, z));
    }

    /// <summary>
    /// Clamped while still a float, since a far point could overflow an int.
    /// </summary>
    private int Within(float chunk) => (int)Math.Clamp(chunk, 0, ChunksPerAxis - 1);

    private int EndOf(int chunk) => Math.Min(PatchesPerChunk * (chunk + 1), _patchCount);

    private float DistanceSq(Vector2 firstPatch, Vector2 endPatch, Vector3 point) =>
        Vector2.DistanceSquared(
            Flat(point),
            Vector2.Clamp(Flat(point), _corner + (firstPatch * _patchWorldSize), _corner + (endPatch * _patchWorldSize))
        );

    private static Vector2 Flat(Vector3 point) => new(point.X, point.Z);
}
