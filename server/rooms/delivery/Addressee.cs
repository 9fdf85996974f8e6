namespace Quarnby.Server;

/// <summary>How a room or a lobby reaches a connection. Each stay has a new ticket, so nothing of one reaches into the next.</summary>
[GenerateSerializer, Immutable]
internal sealed record Addressee(IDoorway Doorway, Guid Ticket);
