/*
 * Keeps account of which runs of indices are taken, without holding what is stored there. Allocate
 * looks through the gaps from the lowest start and raises the high-water mark only if none is long
 * enough. Free joins a run with the gaps it touches, and TryExtend grows one in place. Callers
 * must remember the start and length of their runs, since neither is checked.
 */
namespace Quarnby;

/// <summary>Hands out runs of numbers, the first that fits. Everything from the high-water mark on is free.</summary>
public sealed class RangeAllocator
{
    /// <summary>In order, and never side by side.</summary>
    private readonly List<(int Start, int Length)> _free = [];

    public int HighWaterMark { get; private set; }
    public bool HasGaps => _free.Count > 0;

    public int Allocate(int count)
    {
        // An empty request gets 0 and reserves nothing.
        if (count < 1)
            return 0;
        for (var i = 0; i < _free.Count; i++)
            if (_free[i].Length >= count)
                return TakeFront(i, count);
        HighWaterMark += count;
        return HighWaterMark - count;
    }

    /// <summary>
    /// With gaps (0, 4) and (8, 4), freeing (4, 4) first absorbs the later gap and then joins the
    /// earlier, leaving (0, 12). A run that ends at the high-water mark becomes a gap too; the mark
    /// stays.
    /// </summary>
    public void Free(int start, int count)
    {
        if (count < 1)
            return;
        var at = FirstFrom(start);
        if (at < _free.Count && _free[at].Start == start + count)
        {
            count += _free[at].Length;
            _free.RemoveAt(at);
        }
        if (at > 0 && _free[at - 1] is var before && before.Start + before.Length == start)
            _free[at - 1] = (before.Start, before.Length + count);
        else
            _free.Insert(at, (start, count));
    }

    public bool TryExtend(int start, int oldCount, int newCount)
    {
        if (newCount <= oldCount)
            return true;
        var end = start + oldCount;
        if (end == HighWaterMark)
        {
            HighWaterMark = start + newCount;
            return true;
        }
        var at = FirstFrom(end);
        // Only a gap that starts right at the end will do. On false nothing has changed.
        if (at == _free.Count || _free[at].Start != end || _free[at].Length < newCount - oldCount)
            return false;
        TakeFront(at, newCount - oldCount);
        return true;
    }

    public void Clear()
    {
        _free.Clear();
        HighWaterMark = 0;
    }

    private int FirstFrom(int start)
    {
        var at = 0;
        while (at < _free.Count && _free[at].Start < start)
            at++;
        return at;
    }

    private int TakeFront(int at, int count)
    {
        var (start, length) = _free[at];
        if (length == count)
            _free.RemoveAt(at);
        else
            _free[at] = (start + count, length - count);
        return start;
    }
}
