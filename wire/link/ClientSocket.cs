using System.Net.Security;
using System.Net.WebSockets;

namespace Quarnby.Wire;

/// <summary>One link to a server, from the greeting to its end. It doesn't reconnect, and leaves what the messages mean to its owner.</summary>
public sealed class ClientSocket
{
    private readonly ClientWebSocket _socket = new();
    private readonly SendQueue _queue;
    private readonly Action<Envelope> _received;
    private readonly TaskCompletionSource<Welcome?> _welcomed = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private Farewell? _distrust;
    private readonly CancellationTokenSource _patience = new(Limits.GreetingTimeout);

    /// <param name="received">Called on the socket's thread, in order; the envelope is good only during the call.</param>
    public ClientSocket(ServerAddress address, byte[] secret, Action<Envelope> received, int version = Messages.Version)
    {
        _received = received;
        _queue = new(_socket, new());
        Ended = Task.Run(() => Run(address, new Hello(version, secret)));
    }

    /// <summary>Ends with null when the link ends first. Nothing may be sent before.</summary>
    public Task<Welcome?> Welcomed => _welcomed.Task;

    /// <summary>Ends, without failing, after the last envelope was handed over.</summary>
    public Task<(Farewell Farewell, string Reason)> Ended { get; }

    /// <summary>Sends one or more whole envelopes.</summary>
    public void Send(ReadOnlySpan<byte> envelopes)
    {
        if (_queue.TryAdd(envelopes))
            _queue.Flush();
        else
            _socket.Abort();
    }

    /// <summary>What was sent still arrives. <see cref="Ended"/> follows once the server has let go of the player.</summary>
    public void Close()
    {
        var isUp = Welcomed is { IsCompleted: true, Result: not null };
        if (isUp)
            _queue.Close(Farewell.OwnWish, "");
        _patience.CancelAfter(isUp ? Limits.ClosingTimeout : TimeSpan.Zero);
    }

    private async Task<(Farewell, string)> Run(ServerAddress address, Hello hello)
    {
        try
        {
            await using var abort = _patience.Token.Register(_socket.Abort);
            await Connect(address);
            Send(Envelope.Seal(hello));
            await ReceiveAll();
            return (_socket.CloseStatus.ToFarewell(), _socket.CloseStatusDescription ?? "");
        }
        catch (WireException flaw)
        {
            return (flaw.Farewell, flaw.Message);
        }
        catch (Exception failure) when (WireException.IsBrokenLink(failure))
        {
            var reason = !address.UsesTls && IsOtherLanguage(failure) ? Farewell.UnprovenServer : _distrust;
            return (reason ?? Farewell.Lost, failure.GetBaseException().Message);
        }
        finally
        {
            _socket.Dispose();
            _welcomed.TrySetResult(null);
        }
    }

    /// <summary>Something listens there, but it doesn't answer in the clear.</summary>
    private static bool IsOtherLanguage(Exception failure) =>
        failure.InnerException
            is HttpRequestException { HttpRequestError: HttpRequestError.ResponseEnded or HttpRequestError.InvalidResponse };

    private Task Connect(ServerAddress address)
    {
        var options = _socket.Options;
        options.KeepAliveInterval = Limits.KeepAliveInterval;
        options.KeepAliveTimeout = Limits.KeepAliveTimeout;
        if (address.IsLoopback)
            options.Proxy = null;
        options.RemoteCertificateValidationCallback = (_, shown, _, flaws) =>
        {
            var isRight = address.Fingerprint is { } expected
                ? shown is not null && ServerAddress.FingerprintOf(shown) == expected
                : flaws == SslPolicyErrors.None;
            if (!isRight)
                _distrust = address.Fingerprint is null ? Farewell.UnprovenServer : Farewell.OtherCertificate;
            return isRight;
        };
        return _socket.ConnectAsync(address.Uri, _patience.Token);
    }

    private async Task ReceiveAll()
    {
        var reader = new EnvelopeReader(_socket);
        while (await reader.Receive())
        {
            while (reader.TryTake(Limits.UnsentBytes, out var envelope))
                if (Welcomed.IsCompleted)
                    _received(envelope);
                else
                    TakeWelcome(envelope);
        }
    }

    private void TakeWelcome(Envelope envelope)
    {
        var welcome = envelope.Open() as Welcome ?? throw new WireException(Farewell.Malformed, "The server didn't greet.");
        _patience.CancelAfter(Timeout.InfiniteTimeSpan);
        _welcomed.SetResult(welcome);
    }
}
