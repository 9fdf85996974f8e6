namespace Quarnby.Server;

/// <summary>
/// The properties of a room, with whose they are. Nobody holds many, and once there are too many, those of players who have left go
/// first, beginning with who has left the most.
/// </summary>
internal sealed class RoomProperties
{
    private readonly PropertyStore _store = new(int.MaxValue);
    private readonly Dictionary<string, string> _writers = [];

    public bool Holds(Property[] expected) => _store.Holds(expected);

    public Property[] ToArray() => _store.ToArray();

    /// <summary>All that has changed in the end, or null, and nothing changes, when there would be too many.</summary>
    /// <param name="present">The installations in the room.</param>
    public Property[]? TryApply(Property[] changes, string writer, IReadOnlySet<string> present)
    {
        var after = new Dictionary<string, string>(_writers);
        foreach (var (key, value) in changes)
            if (value is null)
                after.Remove(key);
            else
                after[key] = writer;
        if (after.Values.Count(writer.Equals) > Limits.RoomPropertiesEach)
            return null;

        List<Property> applied = [.. changes];
        while (after.Count > Limits.RoomProperties)
        {
            var left = after.Where(one => !present.Contains(one.Value)).GroupBy(static one => one.Value, static one => one.Key);
            if (left.MaxBy(static keys => keys.Count())?.First() is not { } junk)
                return null;
            after.Remove(junk);
            applied.Add(new(junk, null));
        }
        _store.TryApply([.. applied]);
        _writers.Clear();
        foreach (var (key, owner) in after)
            _writers.Add(key, owner);
        return [.. applied];
    }
}
