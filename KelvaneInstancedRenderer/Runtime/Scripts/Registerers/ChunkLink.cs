namespace Quarnby;

/// <summary>A source's handle of a chunk. By its generation it knows when the id has gone to another.</summary>
public readonly record struct ChunkLink(int Id, int Generation)
{
    public static readonly ChunkLink Invalid = new(-1, -1);

    /// <summary>Of the chunk that has this id now.</summary>
    public ChunkLink(int id)
        : this(id, KelvaneRenderer.Instance?.GetChunkGeneration(id) ?? 0) { }

    public bool IsValid => Id >= 0;
    public bool IsAlive => Holder is not null;
    public int NumActivePools => Holder?.GetChunkPoolCount(Id) ?? 0;

    private KelvaneRenderer? Holder => KelvaneRenderer.Existing is { } renderer && renderer.IsChunkValid(Id, Generation) ? renderer : null;

    public int GetPoolGlobalIndex(int poolLocalIdx) => Holder?.GetChunkPoolIndex(Id, poolLocalIdx) ?? -1;

    public int NumInstancesInPool(int poolLocalIdx) => Holder?.GetPoolOccupancy(GetPoolGlobalIndex(poolLocalIdx)) ?? 0;

    public override int GetHashCode() => Id ^ (Generation << 16);

    public override string ToString() => IsValid ? $"Chunk({Id}g{Generation})" : "Chunk(Invalid)";
}
