using System.Runtime.InteropServices;

namespace Quarnby;

/// <summary>Slots that wait for the same treatment, gathered into one mask for each pool.</summary>
internal sealed class StagedSlotSets
{
    private const int PoolSize = KelvaneRenderer.kPoolSize;
    private readonly List<StagedSlotSet> _sets = [];

    // Never cleared: a place counts only while the set there names the same pool.
    private int[] _placeOfPool = [];

    public Span<StagedSlotSet> All => CollectionsMarshal.AsSpan(_sets);

    public void StageSlotSetRange(int liveOffset, int count)
    {
        for (int slot = liveOffset, end = liveOffset + count; slot < end; )
        {
            var (pool, place) = Math.DivRem(slot, PoolSize);
            var run = Math.Min(end - slot, PoolSize - place);
            SetOf(pool).maskLo |= ((1 << run) - 1) << place;
            slot += run;
        }
    }

    public void Clear() => _sets.Clear();

    private ref StagedSlotSet SetOf(int pool)
    {
        if (pool >= _placeOfPool.Length)
            Array.Resize(ref _placeOfPool, (int)BitOperations.RoundUpToPowerOf2((uint)pool + 1));
        ref var place = ref _placeOfPool[pool];
        if (place >= _sets.Count || _sets[place].poolIdx != pool)
        {
            place = _sets.Count;
            _sets.Add(new(pool, 0));
        }
        return ref All[place];
    }
}
