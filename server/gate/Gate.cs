using System.Net.WebSockets;
using System.Security.Cryptography;
using Microsoft.Extensions.Hosting;

namespace Quarnby.Server;

/// <summary>Serves each link from its greeting to its end, one message after the other. A link that misbehaves harms only itself.</summary>
internal sealed class Gate
{
    private const int InstallationIdBytes = 16;

    // A ping costs about as little as refusing it would, and a test that waits by pongs must always get one.
    private static readonly Rate Pings = new(1, TimeSpan.Zero);
    private static readonly Refusal TooFast = RefusedException.TooFast().Refusal;

    private readonly Routes _routes = new();
    private readonly Backlog _backlog = new();
    private readonly IService[] _services;
    private readonly ServerOptions _options;
    private readonly ServerClock _clock;
    private readonly ILogger _log;
    private readonly Crowd _crowd;
    private readonly Throttle _throttle;
    private readonly CancellationToken _stopping;

    public Gate(
        IEnumerable<IService> services,
        Crowd crowd,
        Throttle throttle,
        ServerOptions options,
        ServerClock clock,
        IHostApplicationLifetime lifetime,
        ILogger<Gate> log
    )
    {
        _stopping = lifetime.ApplicationStopping;
        _services = [.. services];
        (_crowd, _throttle, _options, _clock, _log) = (crowd, throttle, options, clock, log);
        _routes.Answer<Ping, Pong>(AnswerPing, Pings);
        foreach (var service in _services)
            service.AddRoutes(_routes);
    }

    public async Task Serve(WebSocket socket, Visitor visitor)
    {
        using var connection = new Connection(socket, visitor.Address, _backlog, _stopping);
        var reader = new EnvelopeReader(socket);
        try
        {
            await Converse(connection, reader, visitor);
            connection.Close(Farewell.OwnWish, "");
        }
        catch (WireException flaw)
        {
            connection.Close(flaw.Farewell, flaw.Message);
        }
        catch (Exception failure) when (WireException.IsBrokenLink(failure))
        {
            return;
        }
        finally
        {
            if (connection.ClosingReason is { Length: > 0 } reason && _throttle.TryTake(Limits.LogLines, connection.Address))
                _log.LogInformation("Closing the link from {Address}: {Reason}", connection.Address, reason);
        }
        await reader.SkipToEnd();
        await connection.Closed;
    }

    private async Task Converse(Connection connection, EnvelopeReader reader, Visitor visitor)
    {
        Envelope first;
        while (!reader.TryTake(Limits.FirstMessageBytes, out first))
            if (!await reader.Receive())
                return;
        connection.InstallationId = Identify(first);
        try
        {
            _crowd.Enter(connection);
            visitor.Link = connection;
            await Admit(connection);
            await HandleAll(connection, reader);
        }
        finally
        {
            _crowd.Leave(connection);
            await Release(connection);
        }
    }

    /// <summary>The id is a hash of the secret: whoever sees it can't pass for its owner, and no secret needs keeping.</summary>
    private static string Identify(Envelope first)
    {
        if (first.Open() is not Hello hello)
            throw new WireException(Farewell.Malformed, "A link begins with a greeting.");
        if (hello.Version != Messages.Version)
            throw new WireException(Farewell.OtherVersion, $"The server speaks version {Messages.Version}.");
        return Convert.ToHexStringLower(SHA256.HashData(hello.Secret), 0, InstallationIdBytes);
    }

    private async Task Admit(Connection connection)
    {
        try
        {
            foreach (var service in _services)
                await service.Admit(connection);
        }
        catch (Exception failure)
        {
            throw new WireException(Farewell.NotAdmitted, RefusalFor(failure, nameof(Hello)).Reason);
        }
        connection.Welcome(_clock.UnixMilliseconds);
    }

    private async Task HandleAll(Connection connection, EnvelopeReader reader)
    {
        using var patience = new Timer(_ => connection.Close(Farewell.TooSlow, "A message took too long to come."));
        var (isWaitingForRest, isLarge) = (false, false);
        do
        {
            while (!connection.IsClosing && reader.TryTake(LimitFor(connection), out var envelope))
            {
                if (isWaitingForRest)
                    patience.Change(Timeout.Infinite, Timeout.Infinite);
                if (isLarge)
                    _crowd.PutDown(connection);
                (isWaitingForRest, isLarge) = (false, false);
                var answer = await Handle(connection, envelope);
                if (envelope.Request != 0)
                    connection.Send(Envelope.Seal(answer, envelope.Request));
            }
            if (reader.UnreadBytes > 0 && !isWaitingForRest)
                isWaitingForRest = patience.Change(_options.MessageTimeout, Timeout.InfiniteTimeSpan);
            if (reader.UnreadBytes > Limits.MessageBytesBeforeSignIn && !isLarge)
            {
                isLarge = true;
                _crowd.PickUp(connection);
            }
        } while (!connection.IsClosing && await reader.Receive());
    }

    private static int LimitFor(Connection connection) => connection.UserId is null ? Limits.MessageBytesBeforeSignIn : Limits.MessageBytes;

    private async ValueTask<IMessage> Handle(Connection connection, Envelope envelope)
    {
        var route = _routes.Find(envelope.Code);
        if (!connection.Allows(route.Rate, _clock.UtcNow))
            return TooFast;
        var message = envelope.Open();
        // Only now, for one that is too large to be honest must end the link.
        if (envelope.Size / route.Rate.BytesEach is > 0 and var extra && !connection.Allows(route.Rate, _clock.UtcNow, extra))
            return TooFast;
        try
        {
            return await route.Handle(connection, message);
        }
        catch (Exception failure) when (failure is not WireException)
        {
            return RefusalFor(failure, message.GetType().Name);
        }
    }

    private Refusal RefusalFor(Exception failure, string message)
    {
        if (failure is RefusedException refused)
            return refused.Refusal;
        _log.LogError(failure, "A {Message} could not be handled.", message);
        return new(Refusal.Failed, "The server failed.");
    }

    private async Task<Pong> AnswerPing(Connection connection, Ping ping)
    {
        foreach (var service in _services)
            await service.Drain(connection);
        return new(_clock.UnixMilliseconds);
    }

    private async Task Release(Connection connection)
    {
        foreach (var service in _services)
            try
            {
                await service.Release(connection);
            }
            catch (Exception failure)
            {
                _log.LogWarning(failure, "{Service} could not release a connection.", service.GetType().Name);
            }
    }
}
