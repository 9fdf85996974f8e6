using System.Collections.Concurrent;

namespace Quarnby.Server;

/// <summary>One question to the database, asked once for all of this server's players who listen to it.</summary>
internal abstract class Watch(Place place, int last)
{
    private readonly SemaphoreSlim _turn = new(1);
    private readonly ConcurrentDictionary<Listener, bool> _listeners = [];

    public Place Place => place;

    /// <summary>Equal for watches that ask the same.</summary>
    public (RecordPath Path, int Last) Question => (place.Path, last);
    public bool IsDeserted => _listeners.IsEmpty;

    public void Add(Listener listener) => _listeners.TryAdd(listener, true);

    public void Remove(Listener listener) => _listeners.TryRemove(listener, out _);

    /// <summary>Reads again; new listeners get all of it, the others what differs. In turns, or an older reading could come last.</summary>
    public async Task Refresh(Storage storage)
    {
        using var turn = await _turn.Enter();
        var hasChanged = await storage.Run(Read);
        foreach (var (listener, _) in _listeners)
        {
            if (listener.IsNew)
                listener.Connection.Push(Whole(listener.Id));
            else if (hasChanged)
                listener.Connection.Push(Difference(listener.Id));
            listener.IsNew = false;
        }
    }

    /// <summary>True when the answer differs from the last.</summary>
    protected abstract Task<bool> Read(Sql sql);

    protected abstract IMessage Whole(int listener);

    protected virtual IMessage Difference(int listener) => Whole(listener);
}
