namespace Quarnby;

public enum ChunkMode
{
    /// <summary>In the given order.</summary>
    StaticSingleChunk,

    /// <summary>Sorted into square cells of the ground.</summary>
    Static,

    /// <summary>In the given order, with a box so large that they may go anywhere.</summary>
    DynamicGlobalChunk,
}
