namespace Quarnby;

/// <summary>What the chunk culling of one view finds. Pooled.</summary>
public sealed class ChunkVisibilitySlot
{
    /// <summary>By place in the list of active chunks.</summary>
    public bool[] cullResults = [];
    public int visibleCount;

    /// <summary>Bits of the prototypes that occur in a visible chunk.</summary>
    public ulong[] protoMask = [];

    /// <summary>For each prototype, bits of the levels that it may show.</summary>
    public uint[] protoLevels = [];

    /// <summary>Commands emitted, and commands considered.</summary>
    public readonly int[] emitStats = new int[2];

    public void Allocate(int maxChunks, int prototypes)
    {
        if (cullResults.Length < maxChunks)
            cullResults = new bool[maxChunks];
        if (protoMask.Length * 64 < Math.Max(1, prototypes))
            protoMask = new ulong[(Math.Max(1, prototypes) + 63) / 64];
        if (protoLevels.Length < prototypes)
            protoLevels = new uint[prototypes];
    }
}
