namespace Quarnby;

/// <summary>A detail chunk that a worker grows. Its buffers are the worker's until the handle is completed.</summary>
internal sealed class PendingPatchJob
{
    public readonly List<InstanceData> instances = new(TerrainKelvaneRegisterer.kExtractBufferInitialCapacity);
    public readonly float[] boundsMinMax = new float[6];
    public (int X, int Z) coord;
    public JobHandle handle;
}
