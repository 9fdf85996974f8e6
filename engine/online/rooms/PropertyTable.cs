using Quarnby.Wire;

namespace Quarnby.Engine;

/// <summary>
/// Values of a player or a room by key, each of a type that <see cref="TypedValue"/> names:
/// <c>new PropertyTable { ["lv"] = 3, ["ps"] = null }</c>. What is absent reads as null; in a change, null removes.
/// </summary>
public sealed class PropertyTable() : Dictionary<string, object?>(StringComparer.Ordinal)
{
    public new object? this[string key]
    {
        get => TryGetValue(key, out var value) ? value : null;
        set => base[key] = value;
    }

    internal static PropertyTable From(Property[] properties)
    {
        var table = new PropertyTable();
        foreach (var (key, value) in properties)
            table[key] = TypedValue.Decode(value);
        return table;
    }

    internal Property[] ToWire() => [.. this.Select(one => Property.Of(one.Key, one.Value))];

    internal void Apply(PropertyTable changes)
    {
        foreach (var (key, value) in changes)
            if (value is null)
                Remove(key);
            else
                this[key] = value;
    }
}
