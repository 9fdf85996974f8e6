using System.Diagnostics.CodeAnalysis;

namespace Quarnby;

/// <summary>What the kernels write for one view, and its draws read.</summary>
public sealed class CullingBufferSet : IDisposable
{
    /// <summary>Of the renderer's stores, when it was last filled from them.</summary>
    public int generation;

    public GraphicsBuffer DrawBucketBuffer { get; private set; }
    public GraphicsBuffer VisibilityBuffer { get; private set; }
    public GraphicsBuffer IndirectArgsBuffer { get; private set; }
    public GraphicsBuffer VisibleChunksBuffer { get; private set; }

    /// <summary>The number of visible chunks, as the arguments of an indirect dispatch.</summary>
    public GraphicsBuffer VisibleChunkCountBuffer { get; } = new(4, sizeof(int), "KelvaneIR_VisibleChunkCount");
    public int[] CpuVisibleChunkIds { get; private set; } = [];

    public CullingBufferSet(DrawCommandStore store, int maxChunks) => Update(store, maxChunks);

    /// <summary>Sizes the buffers for the store and resets buckets and arguments to its templates.</summary>
    [MemberNotNull(nameof(DrawBucketBuffer), nameof(VisibilityBuffer), nameof(IndirectArgsBuffer), nameof(VisibleChunksBuffer))]
    public void Update(DrawCommandStore store, int maxChunks)
    {
        var argumentWords = Math.Max(1, store.CommandCount) * DrawCommandStore.ArgumentWords;
        DrawBucketBuffer = Exactly(DrawBucketBuffer, Math.Max(1, store.BucketCount), DrawBucket.Stride, "KelvaneIR_DrawBuckets");
        IndirectArgsBuffer = Exactly(IndirectArgsBuffer, argumentWords, sizeof(int), "KelvaneIR_IndirectArgs");
        VisibilityBuffer = AtLeast(VisibilityBuffer, store.MaxVisibleInstances, "KelvaneIR_Visibility");
        VisibleChunksBuffer = AtLeast(VisibleChunksBuffer, Math.Max(1, maxChunks), "KelvaneIR_VisibleChunks");
        if (CpuVisibleChunkIds.Length != VisibleChunksBuffer.Count)
            CpuVisibleChunkIds = new int[VisibleChunksBuffer.Count];
        Reset(store, 0);
    }

    /// <summary>No instance in any bucket or draw, and so many chunks in the list.</summary>
    public void Reset(DrawCommandStore store, int visibleChunks)
    {
        VisibleChunkCountBuffer.Write<int>(0, [visibleChunks, 1, 1, 0]);
        DrawBucketBuffer.Write(0, store.BucketTemplate);
        IndirectArgsBuffer.Write(0, store.ArgumentTemplate);
    }

    public IndirectCommand Pointed(in IndirectCommand command) =>
        command with
        {
            Visibility = VisibilityBuffer,
            Arguments = IndirectArgsBuffer,
        };

    public void Dispose()
    {
        DrawBucketBuffer.Dispose();
        VisibilityBuffer.Dispose();
        IndirectArgsBuffer.Dispose();
        VisibleChunksBuffer.Dispose();
        VisibleChunkCountBuffer.Dispose();
    }

    private static GraphicsBuffer AtLeast(GraphicsBuffer? buffer, int words, string name) =>
        Exactly(buffer, Math.Max(words, buffer?.Count ?? 0), sizeof(int), name);

    private static GraphicsBuffer Exactly(GraphicsBuffer? buffer, int count, int stride, string name)
    {
        if (buffer?.Count == count)
            return buffer;
        var made = new GraphicsBuffer(count, stride, name);
        buffer?.Dispose();
        return made;
    }
}
