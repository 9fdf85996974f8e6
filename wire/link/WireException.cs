using System.Net.WebSockets;

namespace Quarnby.Wire;

/// <summary>The link can't go on. The message is told to the other side, so it is short and holds nothing that was received.</summary>
public sealed class WireException(Farewell farewell, string reason) : Exception(reason)
{
    public Farewell Farewell { get; } = farewell;

    /// <summary>True for the ways in which a socket says that it is gone.</summary>
    public static bool IsBrokenLink(Exception failure) =>
        failure is WebSocketException or IOException or OperationCanceledException or ObjectDisposedException;
}
