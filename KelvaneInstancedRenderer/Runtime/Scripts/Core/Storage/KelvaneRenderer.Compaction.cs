/*
 * Decides when and how far the chunk capacity, the pool capacity and the reserved draw room of the
 * prototypes may shrink. CompactBuffers does all of it on request, whereas RunCompactionStep tries
 * at most one kind per cycle and waits in between. Dirty flags, set when chunks are released, tell
 * the step what is worth trying. The resizing itself is left to ResizeChunkCapacity and
 * ResizePoolBuffer.
 */
namespace Quarnby;

// Giving back room after much was removed. Nothing is moved, so a capacity never drops below the highest entry in use.
public sealed partial class KelvaneRenderer
{
    private const int kCompactionCooldownCycles = 300;
    private const int kJustCompacted = -1;
    private const int kLeastReservation = 64;

    private bool _chunkCompactionDirty,
        _poolCompactionDirty,
        _protoCompactionDirty;

    /// <summary>Cycles to wait, or <see cref="kJustCompacted"/>, which allows one more compaction before the wait.</summary>
    private int _compactionCooldown;

    public void CompactBuffers()
    {
        if (!_chunkSystemInitialized)
            return;
        TryCompactPools();
        TryCompactChunks();
        // The marks drop to the exact counts, without the headroom that TryCompactProtoHWM leaves.
        _protoInstanceCounts.CopyTo(_protoInstanceCountHWM, 0);
        _protoFlipCounts.CopyTo(_protoFlipCountHWM, 0);
        RequestFullRecompute();
    }

    public bool TryCompactChunks()
    {
        if (CompactedCapacity(_maxChunks, _allocatedCount, _chunkHighWaterMark, _initialChunkCapacity) is not { } capacity)
            return false;
        ResizeChunkCapacity(capacity, allowShrink: true);
        // A failed resize keeps the old capacity, so this is true only if the room was really
        // given back.
        return _maxChunks == capacity;
    }

    public bool TryCompactPools()
    {
        // One past the highest pool in use, or 0 when none is, since LastIndexOf then answers −1.
        var top = _poolInUse.AsSpan().LastIndexOf(true) + 1;
        if (CompactedCapacity(_poolCapacity, _allocatedPoolCount, top, _initialPoolCapacity) is not { } capacity)
            return false;
        ResizePoolBuffer(capacity, allowShrink: true);
        return _poolCapacity == capacity;
    }

    public bool TryCompactProtoHWM()
    {
        if (!_chunkSystemInitialized || !ShrinkMarks(_protoInstanceCountHWM, _protoInstanceCounts))
            return false;
        ShrinkMarks(_protoFlipCountHWM, _protoFlipCounts);
        RequestFullRecompute();
        return true;
    }

    /// <summary>None unless at most half is used and at least a quarter can be given back.</summary>
    internal static int? CompactedCapacity(int capacity, int used, int top, int floor)
    {
        // With capacity 1024, 200 used, top 300 and floor 16, the headroom gives 250, the top
        // raises it to 300, and 300 is accepted. A top of 800 exceeds three quarters, 768, and
        // gives null.
        var needed = Math.Max(floor, Math.Max(WithHeadroom(used), top));
        return used <= capacity / 2 && needed < capacity && needed <= capacity * 3 / 4 ? needed : null;
    }

    /// <summary>
    /// A quarter more, rounded up: 5 becomes 7, and 0 stays 0.
    /// </summary>
    private static int WithHeadroom(int count) => count + ((count + 3) / 4);

    private bool ShrinkMarks(int[] marks, int[] counts)
    {
        var hasShrunk = false;
        for (var proto = 0; proto < PrototypeCount; proto++)
        {
            // A mark falls only if the count is at most half of it: a mark of 400 with 150
            // instances becomes 188.
            if (marks[proto] <= kLeastReservation || marks[proto] / 2 < counts[proto])
                continue;
            marks[proto] = Math.Max(kLeastReservation, WithHeadroom(counts[proto]));
            hasShrunk = true;
        }
        return hasShrunk;
    }

    private void RequestFullRecompute()
    {
        _batchFullRecomputeNeeded = true;
        RequestBatchRebuild(BatchRebuildScope.IncrementalFlush);
    }

    private void RunCompactionStep(bool hasRebuiltBatches)
    {
        if (!Config.enableAutoCompaction)
            _compactionCooldown = 0;
        else if (hasRebuiltBatches)
            return;
        else if (_compactionCooldown > 0)
            _compactionCooldown--;
        else
        {
            var followsOne = _compactionCooldown == kJustCompacted;
            var hasShrunk = CompactOneKind();
            // A first success allows one more try in the next eligible cycle. After that try the
            // full wait begins, whether or not it shrank anything.
            _compactionCooldown =
                followsOne ? kCompactionCooldownCycles
                : hasShrunk ? kJustCompacted
                : 0;
        }
    }

    private bool CompactOneKind()
    {
        // The flag is cleared even if nothing can shrink, so the same kind is not tried again
        // until something sets it.
        if (Take(ref _chunkCompactionDirty))
            return TryCompactChunks();
        if (Take(ref _poolCompactionDirty))
            return TryCompactPools();
        return Take(ref _protoCompactionDirty) && TryCompactProtoHWM();
    }

    /// <summary>Answers a flag and clears it.</summary>
    private static bool Take(ref bool flag)
    {
        var was = flag;
        flag = false;
        return was;
    }
}
