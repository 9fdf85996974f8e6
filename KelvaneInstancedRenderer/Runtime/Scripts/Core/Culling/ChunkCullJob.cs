/*
 * Decides for each active chunk whether a camera may see it, and writes the answer at the chunk's
 * place in the active list, where the compaction reads it. Each index writes only its own entry,
 * so the order of execution does not matter.
 */
namespace Quarnby;

/// <summary>Tests each active chunk against a camera, the cheapest test first.</summary>
public readonly record struct ChunkCullJob(
    int[] activeChunks,
    bool[] chunkEnabled,
    ChunkData[] chunks,
    uint[] chunkLayerMask,
    bool[] cullResults,
    Vector4[] planes,
    Vector3 cameraPosition,
    uint cullingLayerMask,
    View? occlusionBuffer
) : IJobFor
{
    public void Execute(int index) => cullResults[index] = IsVisible(activeChunks[index]);

    private bool IsVisible(int id)
    {
        ref readonly var chunk = ref chunks[id];
        if (!chunkEnabled[id] || chunk.poolCount == 0 || (chunkLayerMask[id] & cullingLayerMask) == 0)
            return false;
        // Measured to the nearest point of the box. A cullDistanceSq of 2500 drops a chunk 51
        // metres away (2601), and 0 sets no limit; the instance limit applies even at 0.
        var distanceSq = CullingPlanes.DistanceSq(chunk.bounds, cameraPosition);
        if ((chunk.cullDistanceSq > 0 && distanceSq > chunk.cullDistanceSq) || distanceSq > chunk.instanceCullDistanceSq)
            return false;
        // Occlusion is asked about the sphere around the box, and a missing buffer hides nothing.
        return CullingPlanes.AabbInsidePlanes(planes, chunk.bounds)
            && occlusionBuffer?.Hides(chunk.bounds.Centre, chunk.bounds.Size.Length() / 2) != true;
    }
}
