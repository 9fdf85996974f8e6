/*
 * Raises a path's value only when its JSON text differs from the last one told.
 */
using Quarnby.Wire;

namespace Quarnby.Engine;

internal sealed class ValueListener(int id, string path, Action<StoredValue> changed, Action<Refusal>? refused)
    : DatabaseListener(id, new ListenToValue(id, path), refused)
{
    private readonly string _path = path;
    private StoredValue? _told;

    public void Take(ValueChanged news)
    {
        // While _told is null nothing was told yet, so even an absent value is reported once.
        if (_told is null || _told.Json != news.Json)
            changed.Raise(_told = StoredValue.At(_path, news.Json));
    }
}
