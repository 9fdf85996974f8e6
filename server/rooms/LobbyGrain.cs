using Orleans.Concurrency;

namespace Quarnby.Server;

[Reentrant]
internal sealed class LobbyGrain(ServerClock clock) : Grain, ILobbyGrain
{
    // Others ask at the same moment, and may take the first one's last seat.
    private const int Suggestions = 5;

    private readonly OrderedDictionary<string, Entry> _rooms = [];
    private readonly Audience _watchers = new();

    private IEnumerable<ListedRoom> Occupied => _rooms.Values.Select(entry => entry.Room).Where(room => room.PlayerCount > 0);

    /// <summary>When there are too many, those stay that somebody is in who has signed in, as every game does; of those the fullest, and then the newest.</summary>
    private IEnumerable<ListedRoom> Listed =>
        _rooms
            .Values.Where(entry => entry.Room.PlayerCount > 0)
            .OrderBy(entry => entry.HasUser)
            .ThenBy(entry => entry.Room.PlayerCount)
            .Select(entry => entry.Room)
            .TakeLast(Limits.ListedRooms);

    public override Task OnActivateAsync(CancellationToken cancellationToken)
    {
        this.RegisterGrainTimer(Beat, Heartbeat.Interval, Heartbeat.Interval);
        return Task.CompletedTask;
    }

    public Task Report(Carried<RoomsListed> rooms, bool hasUser, DateTime? endsAt)
    {
        var room = rooms.Open().Rooms.Single();
        var isNews = !_rooms.TryGetValue(room.Name, out var known) || !known.Report.AsSpan().SequenceEqual(rooms.Bytes);
        _rooms[room.Name] = new(room, rooms.Bytes, hasUser, endsAt, Heartbeat.Now);
        if (endsAt <= clock.UtcNow)
            Remove(room);
        else if (isNews)
            _watchers.SendToAll(new RoomsListed([room]));
        return Task.CompletedTask;
    }

    public Task<string[]> Suggest()
    {
        ForgetEnded();
        var withSeats = Occupied.Where(room => room.PlayerCount < room.MaxPlayers).OrderByDescending(room => room.PlayerCount);
        return Task.FromResult(withSeats.Take(Suggestions).Select(room => room.Name).ToArray());
    }

    public Task Watch(Addressee watcher)
    {
        ForgetEnded();
        _watchers.Add(watcher);
        _watchers.Send(watcher.Ticket, Envelope.Seal(new RoomsListed([.. Listed])));
        return _watchers.Drain(watcher.Ticket);
    }

    public async Task<Verdict> Drain(Guid ticket)
    {
        ForgetEnded();
        await _watchers.Drain(ticket);
        return _watchers.Contains(ticket) ? Verdict.Yes : Verdict.Stranger;
    }

    public Task Leave(Guid ticket)
    {
        var drained = _watchers.Drain(ticket);
        _watchers.Remove(ticket);
        return drained;
    }

    private Task Beat()
    {
        ForgetEnded();
        _watchers.CallRoll();
        return Task.CompletedTask;
    }

    private void ForgetEnded()
    {
        var now = clock.UtcNow;
        foreach (var entry in _rooms.Values.Where(entry => entry.EndsAt <= now || Heartbeat.HasStopped(entry.HeardAt)).ToArray())
            Remove(entry.Room);
    }

    private void Remove(ListedRoom room)
    {
        _rooms.Remove(room.Name);
        _watchers.SendToAll(new RoomsListed([room with { PlayerCount = 0, IsRemoved = true }]));
    }

    private sealed record Entry(ListedRoom Room, byte[] Report, bool HasUser, DateTime? EndsAt, long HeardAt);
}
