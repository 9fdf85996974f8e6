/*
 * Counts resources in two parallel lists, where a type and its count share an index, so whatever
 * adds or removes an entry must touch both. Add ignores amounts below one and Take drops an entry
 * that is used up, which leaves an absent type to read as 0.
 */
namespace Quarnby;

/// <summary>Units or packs of resources, in the order of their first arrival. A type that runs out loses its place.</summary>
internal sealed class ResourceCounts
{
    private readonly List<ResourceType> _types = [];
    private readonly List<int> _counts = [];

    public IReadOnlyList<ResourceType> Types => _types;
    public IReadOnlyList<int> Counts => _counts;
    public int Total => _counts.Sum();

    public int this[ResourceType type] => _types.IndexOf(type) is >= 0 and var entry ? _counts[entry] : 0;

    public void Add(ResourceType type, int amount)
    {
        if (amount < 1)
            return;
        if (_types.IndexOf(type) is >= 0 and var entry)
        {
            _counts[entry] += amount;
            return;
        }
        _types.Add(type);
        _counts.Add(amount);
    }

    /// <summary>Answers how many there were to take.</summary>
    public int Take(ResourceType type, int amount)
    {
        var entry = _types.IndexOf(type);
        if (entry < 0 || amount < 1)
            return 0;
        // With 3 held, a request for 5 takes 3 and removes the entry.
        var taken = Math.Min(amount, _counts[entry]);
        _counts[entry] -= taken;
        if (_counts[entry] < 1)
        {
            _types.RemoveAt(entry);
            _counts.RemoveAt(entry);
        }
        return taken;
    }

    public void Clear()
    {
        _types.Clear();
        _counts.Clear();
    }

    public void CopyTo(List<ResourceType> types, List<int> counts)
    {
        types.Clear();
        types.AddRange(_types);
        counts.Clear();
        counts.AddRange(_counts);
    }

    public void Load(List<int>? types, List<int>? counts)
    {
        Clear();
        // Zip stops at the shorter list, so a type without a count is dropped. Going through Add
        // merges duplicates and skips counts below 1.
        foreach (var (type, count) in (types ?? []).Zip(counts ?? []))
            Add((ResourceType)type, count);
    }
}
