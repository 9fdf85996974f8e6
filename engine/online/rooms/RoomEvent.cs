namespace Quarnby.Engine;

/// <param name="Content">Whatever the other game sent: test its type.</param>
/// <param name="Sender">The actor number, stamped by the server.</param>
public readonly record struct RoomEvent(byte Code, object? Content, int Sender);
