/*
 * Keeps counts of stored furniture by number and turns them to and from a string. Load and TryTake
 * change counts through Add, which holds each number at most once and drops it when its count
 * reaches zero. Serialize writes the entries in list order, so loading that text keeps the order.
 */
using System.Text;

namespace Quarnby;

/// <summary>The furniture that is owned but doesn't stand, in the order in which it came. Its string is "no:count;" for each kind.</summary>
public sealed class FurnitureInventory
{
    /// <summary>
    /// Limits one token, not the kind: Load adds up repeated tokens, so 5:2;5:3; gives five of
    /// number 5.
    /// </summary>
    private const int MaxCountInToken = 655350;

    /// <summary>
    /// Shared by all inventories, so two Serialize calls must not overlap.
    /// </summary>
    private static readonly StringBuilder Builder = new(256);

    private readonly List<Entry> _entries = new(32);

    public readonly record struct Entry(int no, int count);

    public int TotalCount => (int)Math.Min(int.MaxValue, _entries.Sum(static entry => (long)entry.count));
    public int DistinctCount => _entries.Count;

    public static int ParseTotal(string? text)
    {
        var storage = new FurnitureInventory();
        storage.Load(text);
        return storage.TotalCount;
    }

    public int EntryNoAt(int index) => _entries[index].no;

    public int EntryCountAt(int index) => _entries[index].count;

    public int GetCount(int no) => IndexOf(no) is >= 0 and var at ? _entries[at].count : 0;

    /// <summary>Returns how many there are now; never fewer than none.</summary>
    public int Add(int no, int delta)
    {
        if (no < 1)
            return 0;
        // The sum is taken in long and clamped, so it can't overflow; two held and a delta of −5
        // give 0, and the entry goes.
        var (at, count) = (IndexOf(no), (int)Math.Clamp((long)GetCount(no) + delta, 0, int.MaxValue));
        if (at >= 0 && count == 0)
            _entries.RemoveAt(at);
        else if (at >= 0)
            _entries[at] = new(no, count);
        else if (count > 0)
            _entries.Add(new(no, count));
        return count;
    }

    public bool TryTake(int no)
    {
        if (GetCount(no) < 1)
            return false;
        Add(no, -1);
        return true;
    }

    public void Clear() => _entries.Clear();

    /// <summary>
    /// Replaces what was held. A malformed token is skipped alone, as is the empty one after the
    /// last semicolon.
    /// </summary>
    public void Load(string? text)
    {
        Clear();
        Span<int> fields = stackalloc int[2];
        var tokens = text.AsSpan();
        foreach (var range in tokens.Split(';'))
            if (FurnitureTokens.TryRead(tokens[range], fields, MaxCountInToken) && fields[0] <= FurnitureDecor.MaxNo)
                Add(fields[0], fields[1]);
    }

    public string Serialize()
    {
        Builder.Clear();
        foreach (var (no, count) in _entries)
            Builder.Append($"{no}:{count};");
        return Builder.ToString();
    }

    private int IndexOf(int no)
    {
        for (var i = 0; i < _entries.Count; i++)
            if (_entries[i].no == no)
                return i;
        return -1;
    }
}
