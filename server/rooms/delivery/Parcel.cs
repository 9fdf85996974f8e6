namespace Quarnby.Server;

/// <param name="Envelope">Null tells the holder of the ticket that it is void.</param>
[GenerateSerializer, Immutable]
internal readonly record struct Parcel(Guid Ticket, byte[]? Envelope);
