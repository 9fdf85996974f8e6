using System.Collections.Concurrent;

namespace Quarnby.Server;

internal sealed class Doorway : IDoorway
{
    private readonly ConcurrentDictionary<Guid, Connection> _holders = [];
    private readonly Lazy<IDoorway> _reference;

    public Doorway(IGrainFactory grains) => _reference = new(() => grains.CreateObjectReference<IDoorway>(this));

    public Addressee Issue(Connection connection)
    {
        var ticket = Guid.NewGuid();
        _holders[ticket] = connection;
        return new(_reference.Value, ticket);
    }

    public void Revoke(Guid ticket) => _holders.TryRemove(ticket, out _);

    public Task<Guid[]> Deliver(List<Parcel> parcels)
    {
        HashSet<Guid>? unknown = null;
        var reached = new List<Connection>(parcels.Count);
        foreach (var (ticket, envelope) in parcels)
            if (!_holders.TryGetValue(ticket, out var connection))
                (unknown ??= []).Add(ticket);
            else if (envelope is null)
                connection.Close(Farewell.Unseated, "This installation has joined the room on another link.");
            else
            {
                connection.Enqueue(envelope);
                reached.Add(connection);
            }
        foreach (var connection in reached)
            connection.Flush();
        return Task.FromResult(unknown?.ToArray() ?? []);
    }
}
