namespace Quarnby;

/// <summary>So many packs of each resource. A resource of which there is none has no entry.</summary>
internal sealed class PackCounts
{
    private readonly OrderedDictionary<ResourceType, int> _counts = [];

    public bool IsEmpty => _counts.Count == 0;

    /// <summary>A copy, in the order of their coming.</summary>
    public KeyValuePair<ResourceType, int>[] Entries => [.. _counts];

    public int this[ResourceType type] => _counts.GetValueOrDefault(type);

    public void Add(ResourceType type, int packs)
    {
        if (packs > 0)
            _counts[type] = this[type] + packs;
    }

    /// <summary>As many as there are; false if there was none.</summary>
    public bool Take(ResourceType type, int packs)
    {
        if (this[type] <= packs)
            return _counts.Remove(type);
        _counts[type] -= packs;
        return true;
    }

    public void Clear() => _counts.Clear();
}
