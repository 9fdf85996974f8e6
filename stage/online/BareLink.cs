using System.Collections.Concurrent;
using System.Security.Cryptography;
using Quarnby.Wire;

namespace Quarnby.Staging;

/// <summary>A link to a server without a game behind it. Each call returns when the server has dealt with it.</summary>
public class BareLink : IDisposable
{
    private static readonly TimeSpan HungServer = TimeSpan.FromSeconds(10);

    private readonly ClientSocket _socket;
    private readonly ConcurrentDictionary<int, TaskCompletionSource<IMessage>> _open = [];
    private readonly List<IMessage> _pushes = [];
    private int _lastRequest;

    /// <summary>One that the server turns away has its <see cref="Ending"/> at once.</summary>
    public BareLink(ServerAddress address, byte[]? secret = null, int version = Messages.Version)
    {
        Secret = secret ?? RandomNumberGenerator.GetBytes(Limits.SecretBytes);
        _socket = new(address, Secret, Receive, version);
        InstallationId = _socket.Welcomed.Result?.InstallationId ?? "";
        if (InstallationId == "")
            _socket.Ended.Wait();
    }

    public byte[] Secret { get; }
    public string InstallationId { get; }

    /// <summary>Why the link has ended; null while it is up.</summary>
    public (Farewell Farewell, string Reason)? Ending => Settle() ? null : _socket.Ended.Result;

    /// <summary>It has said something that others may hear.</summary>
    internal event Action? Stirred;

    /// <exception cref="RefusedException">The server refuses, or the link ends first.</exception>
    public TAnswer Ask<TAnswer>(IRequest<TAnswer> request)
        where TAnswer : IMessage => Wait(AskAsync(request));

    /// <summary>Null if the request is carried out.</summary>
    public Refusal? RefusalOf<TAnswer>(IRequest<TAnswer> request)
        where TAnswer : IMessage
    {
        Stirred?.Invoke();
        return Wait(Exchange(request)) as Refusal;
    }

    /// <summary>For races: several links ask before any is answered.</summary>
    public async Task<TAnswer> AskAsync<TAnswer>(IRequest<TAnswer> request)
        where TAnswer : IMessage
    {
        Stirred?.Invoke();
        var answer = await Exchange(request).ConfigureAwait(false);
        return answer is Refusal refusal ? throw new RefusedException(refusal) : (TAnswer)answer;
    }

    public void Tell(params IEnumerable<IMessage> messages) => Send([.. messages.SelectMany(message => Envelope.Seal(message))]);

    /// <summary>Any bytes, such as no honest game sends.</summary>
    public void Send(byte[] bytes)
    {
        Stirred?.Invoke();
        _socket.Send(bytes);
        Settle();
    }

    /// <summary>Takes the messages of this kind that the server has pushed so far, oldest first. Others stay.</summary>
    public List<T> Take<T>()
        where T : IMessage
    {
        Settle();
        lock (_pushes)
        {
            var taken = _pushes.OfType<T>().ToList();
            _pushes.RemoveAll(push => push is T);
            return taken;
        }
    }

    /// <summary>Returns when the server has let go of it.</summary>
    public void Dispose()
    {
        Stirred?.Invoke();
        _socket.Close();
        _socket.Ended.Wait();
    }

    private bool Settle() => Wait(Exchange(new Ping())) is Pong;

    private async Task<IMessage> Exchange(IMessage request)
    {
        var number = Interlocked.Increment(ref _lastRequest);
        var answer = (_open[number] = new(TaskCreationOptions.RunContinuationsAsynchronously)).Task;
        if (!_socket.Ended.IsCompleted)
            _socket.Send(Envelope.Seal(request, number));
        await Task.WhenAny(answer, _socket.Ended).ConfigureAwait(false);
        return answer.IsCompleted ? answer.Result : new Refusal(Refusal.Failed, $"The link has ended: {_socket.Ended.Result}");
    }

    private void Receive(Envelope envelope)
    {
        var message = envelope.Open();
        if (_open.TryRemove(envelope.Request, out var answer))
            answer.SetResult(message);
        else
            lock (_pushes)
                _pushes.Add(message);
    }

    private static T Wait<T>(Task<T> task) => task.WaitAsync(HungServer).GetAwaiter().GetResult();
}
