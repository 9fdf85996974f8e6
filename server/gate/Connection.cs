using System.Collections.Concurrent;
using System.Net.WebSockets;
using System.Runtime.InteropServices;

namespace Quarnby.Server;

/// <summary>One game's link, as the services see it. Any thread may send to it or close it.</summary>
internal sealed class Connection : IDisposable
{
    private static long s_lastId;

    private readonly SendQueue _queue;
    private readonly ConcurrentDictionary<Type, object> _states = [];
    private readonly Dictionary<Rate, Allowance> _allowances = [];
    private readonly Timer _abort;
    private readonly CancellationToken _stopping;
    private string? _closingReason;

    /// <param name="stopping">The server, which ends all links. Nothing is told after that: to the last, everybody else would seem to leave.</param>
    internal Connection(WebSocket socket, string address, Backlog backlog, CancellationToken stopping)
    {
        _stopping = stopping;
        _queue = new(socket, backlog);
        _abort = new(_ => socket.Abort(), null, Limits.GreetingTimeout, Timeout.InfiniteTimeSpan);
        Address = address;
    }

    /// <summary>Unique within this server's process.</summary>
    public long Id { get; } = Interlocked.Increment(ref s_lastId);

    /// <summary>Where it comes from, for limits that a new installation mustn't escape.</summary>
    public string Address { get; }

    /// <summary>Proven by the secret of its greeting.</summary>
    public string InstallationId { get; internal set; } = "";

    /// <summary>Null until it has signed in.</summary>
    public string? UserId { get; set; }

    /// <summary>What it was told as this side closed it; empty for an end without a fault. Null while it is open.</summary>
    public string? ClosingReason => Volatile.Read(ref _closingReason);

    public bool IsClosing => ClosingReason is not null;

    /// <summary>What a service keeps about this connection; made at first use.</summary>
    public T State<T>()
        where T : class, new() => (T)_states.GetOrAdd(typeof(T), static _ => new T());

    public void Push(IMessage message) => Send(Envelope.Seal(message));

    /// <summary>Sends what <see cref="Envelope.Seal"/> made.</summary>
    public void Send(ReadOnlySpan<byte> envelope)
    {
        Enqueue(envelope);
        Flush();
    }

    /// <summary>For several in a row, which <see cref="Flush"/> then sends in one piece.</summary>
    public void Enqueue(ReadOnlySpan<byte> envelope)
    {
        if (!_stopping.IsCancellationRequested && !_queue.TryAdd(envelope))
            Close(Farewell.TooSlow, "Too many messages are waiting for this link.");
    }

    public void Flush() => _queue.Flush();

    /// <summary>Says why, after all that was sent, and takes no further message.</summary>
    public void Close(Farewell farewell, string reason)
    {
        if (Interlocked.CompareExchange(ref _closingReason, reason, null) is not null)
            return;
        _queue.Close(farewell, reason);
        _abort.Change(Limits.ClosingTimeout, Timeout.InfiniteTimeSpan);
    }

    public void Dispose() => _abort.Dispose();

    /// <summary>Ends when the last word has left, or never will.</summary>
    internal Task Closed => _queue.Closed;

    internal void Welcome(long time)
    {
        _abort.Change(Timeout.Infinite, Timeout.Infinite);
        Push(new Welcome(InstallationId, time));
    }

    internal bool Allows(Rate rate, DateTime now, int count = 1) =>
        CollectionsMarshal.GetValueRefOrAddDefault(_allowances, rate, out _).TryTake(rate, now, count);
}
