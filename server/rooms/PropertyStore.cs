namespace Quarnby.Server;

/// <summary>The properties of a player or a room. To the server their values are only bytes.</summary>
internal sealed class PropertyStore(int capacity, int mostBytes = int.MaxValue)
{
    private Dictionary<string, byte[]> _values = [];

    public bool Holds(Property[] expected) =>
        expected.All(one =>
            _values.TryGetValue(one.Key, out var value) ? one.Value?.AsSpan().SequenceEqual(value) == true : one.Value is null
        );

    /// <summary>False, and nothing changes, when there would be too many, or too much.</summary>
    public bool TryApply(Property[] changes)
    {
        var changed = new Dictionary<string, byte[]>(_values);
        foreach (var (key, value) in changes)
            if (value is null)
                changed.Remove(key);
            else
                changed[key] = value;
        if (changed.Count > capacity || changed.Values.Sum(value => value.Length) > mostBytes)
            return false;
        _values = changed;
        return true;
    }

    public Property[] ToArray() => [.. _values.Select(one => new Property(one.Key, one.Value))];
}
