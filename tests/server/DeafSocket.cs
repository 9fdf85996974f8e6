using System.Net.WebSockets;

namespace Quarnby.Tests;

/// <summary>The other side reads nothing, and what is sent to it never leaves.</summary>
internal sealed class DeafSocket : WebSocket
{
    private readonly TaskCompletionSource _broken = new();

    public override WebSocketCloseStatus? CloseStatus => null;
    public override string? CloseStatusDescription => null;
    public override WebSocketState State => WebSocketState.Open;
    public override string? SubProtocol => null;

    public override void Abort() => _broken.TrySetException(new WebSocketException(WebSocketError.ConnectionClosedPrematurely));

    public override void Dispose() => Abort();

    public override Task SendAsync(ArraySegment<byte> buffer, WebSocketMessageType type, bool isLast, CancellationToken stop) =>
        _broken.Task;

    public override Task<WebSocketReceiveResult> ReceiveAsync(ArraySegment<byte> buffer, CancellationToken stop) =>
        throw new NotSupportedException();

    public override Task CloseAsync(WebSocketCloseStatus status, string? reason, CancellationToken stop) => _broken.Task;

    public override Task CloseOutputAsync(WebSocketCloseStatus status, string? reason, CancellationToken stop) => _broken.Task;
}
