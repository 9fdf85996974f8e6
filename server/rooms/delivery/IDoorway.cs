using Orleans.Concurrency;

namespace Quarnby.Server;

/// <summary>A server's way to its own connections, for rooms and lobbies on any silo.</summary>
internal interface IDoorway : IGrainObserver
{
    /// <summary>Puts the parcels into their links' queues, in order, and answers the tickets that nobody holds any more.</summary>
    [AlwaysInterleave]
    Task<Guid[]> Deliver([Immutable] List<Parcel> parcels);
}
