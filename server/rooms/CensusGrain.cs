namespace Quarnby.Server;

internal sealed class CensusGrain : Grain, ICensusGrain
{
    private readonly Dictionary<Guid, (int Players, long HeardAt)> _servers = [];

    public Task<int> Exchange(Guid server, int players)
    {
        _servers[server] = (players, Heartbeat.Now);
        foreach (var (other, count) in _servers)
            if (Heartbeat.HasStopped(count.HeardAt))
                _servers.Remove(other);
        return Task.FromResult(_servers.Values.Sum(count => count.Players) - players);
    }
}
