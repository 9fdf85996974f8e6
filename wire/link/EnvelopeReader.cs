using System.Net.WebSockets;
using System.Runtime.CompilerServices;

namespace Quarnby.Wire;

/// <summary>Cuts what a socket brings into envelopes. Its buffer grows only with bytes that have really come.</summary>
public sealed class EnvelopeReader(WebSocket socket)
{
    private const int UsualSize = 4096;

    private byte[] _buffer = new byte[UsualSize];
    private ReadOnlyMemory<byte> _unread;

    /// <summary>What has come of a message that isn't whole yet.</summary>
    public int UnreadBytes => _unread.Length;

    /// <summary>The next whole envelope, which is good until more is received.</summary>
    public bool TryTake(int limit, out Envelope envelope) => Envelope.TryTake(ref _unread, limit, out envelope);

    /// <summary>Waits for more bytes. False when the other side has closed the link.</summary>
    [AsyncMethodBuilder(typeof(PoolingAsyncValueTaskMethodBuilder<>))]
    public async ValueTask<bool> Receive()
    {
        MakeRoom();
        var received = await socket.ReceiveAsync(_buffer.AsMemory(_unread.Length), CancellationToken.None).ConfigureAwait(false);
        _unread = _buffer.AsMemory(0, _unread.Length + received.Count);
        return received.MessageType != WebSocketMessageType.Close;
    }

    /// <summary>Throws away what still comes. Leaving it unread would reset the connection, and our last word with it.</summary>
    public async Task SkipToEnd()
    {
        try
        {
            do _unread = default;
            while (socket.State is WebSocketState.Open or WebSocketState.CloseSent && await Receive().ConfigureAwait(false));
        }
        catch (Exception failure) when (WireException.IsBrokenLink(failure))
        {
            // That is an end too.
        }
    }

    private void MakeRoom()
    {
        if (_unread.Length == _buffer.Length)
            _buffer = new byte[2 * _buffer.Length];
        else if (_unread.IsEmpty && _buffer.Length > UsualSize)
            _buffer = new byte[UsualSize];
        _unread.CopyTo(_buffer);
    }
}
