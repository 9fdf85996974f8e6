using System.Buffers;
using System.Net.WebSockets;

namespace Quarnby.Wire;

/// <summary>
/// Sends envelopes in the order they were added, from any thread and without making it wait. What piles up while the socket is
/// busy leaves in one piece.
/// </summary>
/// <param name="all">Shared with the other links of a server.</param>
public sealed class SendQueue(WebSocket socket, Backlog all)
{
    private const int LargestKeptBuffer = 64 * 1024;

    private readonly Lock _lock = new();
    private readonly TaskCompletionSource _closed = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private ArrayBufferWriter<byte> _waiting = new();
    private ArrayBufferWriter<byte> _leaving = new();
    private int _waitingCount;
    private bool _isSending;
    private (WebSocketCloseStatus Status, string Reason)? _closing;

    /// <summary>Ends when the last word has left, or never will.</summary>
    public Task Closed => _closed.Task;

    /// <summary>False when too much is unsent: the other side doesn't keep up, and the link should end.</summary>
    public bool TryAdd(ReadOnlySpan<byte> envelope)
    {
        lock (_lock)
        {
            if (_closing is not null)
                return true;
            if (_waitingCount >= Limits.UnsentMessages || _waiting.WrittenCount > all.Share)
                return false;
            _waiting.Write(envelope);
            _waitingCount++;
            all.Add(envelope.Length);
            return true;
        }
    }

    public void Flush()
    {
        lock (_lock)
        {
            if (_isSending)
                return;
            _isSending = true;
        }
        _ = SendAll();
    }

    /// <summary>Sends what was added so far, then says why nothing follows. Only the first reason counts.</summary>
    public void Close(Farewell farewell, string reason)
    {
        lock (_lock)
            _closing ??= (farewell.ToStatus(), reason);
        Flush();
    }

    private async Task SendAll()
    {
        try
        {
            bool closes;
            while (TakeWaiting(out closes))
                await socket.SendAsync(_leaving.WrittenMemory, WebSocketMessageType.Binary, true, default).ConfigureAwait(false);
            if (!closes)
                return;
            var (status, reason) = _closing!.Value;
            await socket.CloseOutputAsync(status, reason, default).ConfigureAwait(false);
        }
        catch (Exception failure) when (WireException.IsBrokenLink(failure))
        {
            // Whoever reads the socket learns of it there, and cleans up.
            socket.Abort();
            Forget();
        }
        _closed.SetResult();
    }

    private bool TakeWaiting(out bool closes)
    {
        lock (_lock)
        {
            all.Add(-_leaving.WrittenCount);
            _leaving.ResetWrittenCount();
            (_leaving, _waiting) = (_waiting, _leaving.Capacity > LargestKeptBuffer ? new() : _leaving);
            _waitingCount = 0;
            closes = _closing is not null;
            // Once closing, it stays busy for good: nobody sends after the close.
            _isSending = closes || _leaving.WrittenCount > 0;
            return _leaving.WrittenCount > 0;
        }
    }

    private void Forget()
    {
        lock (_lock)
        {
            _closing ??= (WebSocketCloseStatus.Empty, "");
            all.Add(-_leaving.WrittenCount - _waiting.WrittenCount);
            (_leaving, _waiting) = (new(), new());
        }
    }
}
