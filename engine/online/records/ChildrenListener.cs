/*
 * Turns news about a list's last children into one call per child that comes or goes, remembering
 * the told keys so that nothing is told twice.
 */
using Quarnby.Wire;

namespace Quarnby.Engine;

internal sealed class ChildrenListener(
    int id,
    string path,
    int last,
    Action<StoredValue> added,
    Action<string>? removed,
    Action<Refusal>? refused
) : DatabaseListener(id, new ListenToChildren(id, path, last), refused)
{
    private readonly SortedSet<string> _told = new(StringComparer.Ordinal);

    public void Take(ChildrenChanged news)
    {
        // Without Removed, the news counts as the whole list: told a, b and Added b, c removes a,
        // then adds c. The copy lets _told shrink meanwhile.
        foreach (var key in news.Removed ?? [.. _told.Except(news.Added.Select(static child => child.Key))])
            if (!IsDisposed && _told.Remove(key))
                removed.Raise(key);
        foreach (var child in news.Added)
            if (!IsDisposed && _told.Add(child.Key))
                added.Raise(new(child.Key, child.Json));
    }
}
