using System.Buffers;
using Quarnby.Wire;

namespace Quarnby.Engine;

/// <summary>One socket's life, seen from the main thread. The socket's own thread only fills the inbox.</summary>
internal sealed class LinkSession
{
    // Open requests are numbered from 1.
    private const int SettlingRequest = -1;

    private static readonly TimeSpan HungServer = TimeSpan.FromSeconds(10);
    private static readonly byte[] SettlingPing = Envelope.Seal(new Ping(), SettlingRequest);

    private readonly ClientSocket _socket;
    private readonly Action<Envelope> _pushed;
    private readonly SortedDictionary<int, Action<IMessage>> _open = [];
    private readonly ArrayBufferWriter<byte> _outbox = new();
    private readonly Lock _inboxLock = new();
    private readonly SemaphoreSlim _settled = new(0);
    private ArrayBufferWriter<byte> _inbox = new();
    private ArrayBufferWriter<byte> _taken = new();
    private int _lastRequest;
    private bool _isClosed;

    public LinkSession(ServerAddress address, byte[] secret, Action<Envelope> pushed)
    {
        _pushed = pushed;
        _socket = new(address, secret, Receive);
        _socket.Ended.ContinueWith(_ => _settled.Release(), TaskScheduler.Default);
    }

    public (Farewell Farewell, string Reason)? Ending => _socket.Ended.IsCompleted ? _socket.Ended.Result : null;

    public Welcome? TryGetWelcome(bool waits)
    {
        if (waits && _socket.Welcomed.Result is null)
            _socket.Ended.Wait();
        return _socket.Welcomed.IsCompleted ? _socket.Welcomed.Result : null;
    }

    public void Send(IMessage message) => Envelope.Write(_outbox, message);

    public void Ask(IMessage request, Action<IMessage> answered)
    {
        Envelope.Write(_outbox, request, ++_lastRequest);
        _open.Add(_lastRequest, answered);
    }

    /// <summary>False when there was nothing to send.</summary>
    public bool Flush()
    {
        if (_outbox.WrittenCount == 0)
            return false;
        _socket.Send(_outbox.WrittenSpan);
        _outbox.ResetWrittenCount();
        return true;
    }

    public void HandOut(LinkFaults faults)
    {
        _taken.ResetWrittenCount();
        lock (_inboxLock)
            (_inbox, _taken) = (_taken, _inbox);
        var rest = _taken.WrittenMemory;
        while (!_isClosed && !faults.IsCut && Envelope.TryTake(ref rest, int.MaxValue, out var envelope))
            try
            {
                if (!faults.Loses(envelope))
                    HandOut(envelope);
            }
            catch (Exception failure)
            {
                Log.Exception(failure);
            }
    }

    public void RefuseOpenRequests(Refusal refusal)
    {
        foreach (var answered in _open.Values)
            answered(refusal);
        _open.Clear();
    }

    public void Settle()
    {
        _socket.Send(SettlingPing);
        if (!_socket.Ended.IsCompleted && !_settled.Wait(HungServer))
            throw new TimeoutException($"The server hasn't answered for {HungServer.TotalSeconds} s.");
    }

    public void Close(bool waits)
    {
        _isClosed = true;
        _socket.Close();
        if (waits)
            _socket.Ended.Wait();
    }

    private void HandOut(Envelope envelope)
    {
        if (envelope.Request == 0)
        {
            _pushed(envelope);
            return;
        }
        var answer = envelope.Open();
        if (_open.Remove(envelope.Request, out var answered))
            answered(answer);
    }

    private void Receive(Envelope envelope)
    {
        if (envelope.Request == SettlingRequest)
        {
            _settled.Release();
            return;
        }
        lock (_inboxLock)
        {
            // A game that runs no frames must not hoard the room's talk for ever.
            if (_inbox.WrittenCount > 4 * Limits.UnsentBytes)
                throw new WireException(Farewell.TooSlow, "The game took no messages for too long.");
            envelope.CopyTo(_inbox);
        }
    }
}
