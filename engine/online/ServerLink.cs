using Quarnby.Wire;

namespace Quarnby.Engine;

/// <summary>
/// The game's one link to its server, for all services. What is sent leaves at the end of the frame; just before, and only there,
/// what has come is handed out, in the server's order. A lost link fails all open requests, repeats none, and is tried again.
/// </summary>
public static partial class ServerLink
{
    private const double FirstRetrySeconds = 1;
    private const double LongestRetrySeconds = 30;

    private static readonly Refusal NoLink = new(Refusal.Failed, "The server can't be reached.");
    private static readonly Dictionary<ushort, Action<Envelope>> Listeners = [];
    private static readonly Queue<Action> Deferred = [];

    private static Task<ServerAddress?>? s_finding;
    private static LinkSession? s_session;
    private static double s_retryAt;
    private static double s_retrySeconds;

    public static Signal StatusChanged { get; } = new();

    /// <summary>The server has welcomed this game, for the first time or again. It remembers nothing of an earlier link.</summary>
    public static Signal Opened { get; } = new();

    /// <summary>The link is lost, or an attempt has failed. Open requests fail right after.</summary>
    internal static Signal Closed { get; } = new();

    public static LinkStatus Status { get; private set; }
    public static bool IsUp => Status == LinkStatus.Up;

    /// <summary>What the server calls this installation; empty until it has first said so.</summary>
    public static string InstallationId { get; private set; } = "";

    /// <summary>For tests.</summary>
    public static LinkFaults Faults { get; private set; } = new();

    /// <summary>Sends a message that has no answer. False, and nothing is sent, while the link is down.</summary>
    internal static bool Tell(IMessage message)
    {
        if (IsUp)
            s_session!.Send(message);
        return IsUp;
    }

    /// <summary>Exactly one of the two is called, and never before this call has returned.</summary>
    public static void Ask<TAnswer>(IRequest<TAnswer> request, Action<TAnswer>? answered, Action<Refusal>? refused)
        where TAnswer : IMessage
    {
        if (IsUp)
            s_session!.Ask(request, Take);
        else
            Defer(() => Take(NoLink));

        void Take(IMessage answer)
        {
            if (answer is TAnswer expected)
                answered.Raise(expected);
            else
                refused.Raise(answer as Refusal ?? new(Refusal.Failed, "The server gave another answer."));
        }
    }

    /// <summary>The same for a routine, which waits with <see cref="Wait.For(Task)"/>. It fails with a <see cref="RefusedException"/>.</summary>
    public static Task<TAnswer> Ask<TAnswer>(IRequest<TAnswer> request)
        where TAnswer : IMessage
    {
        var outcome = new TaskCompletionSource<TAnswer>();
        Ask(request, outcome.SetResult, refusal => outcome.SetException(new RefusedException(refusal)));
        return outcome.Task;
    }

    /// <summary>Takes a kind of message that the server pushes, for this run of the game. A kind has one listener: its service.</summary>
    internal static void On<TPush>(Action<TPush> listener)
        where TPush : IMessage => OnUnopened<TPush>(envelope => listener((TPush)envelope.Open()));

    /// <summary>Somebody is waiting: a link that is down is tried in this frame, not after its pause.</summary>
    public static void Hurry() => s_retryAt = 0;

    internal static void OnUnopened<TPush>(Action<Envelope> listener)
        where TPush : IMessage => Listeners[Messages.CodeOf<TPush>()] = listener;

    /// <summary>Calls it where answers are handed out, for an answer that needs no server.</summary>
    internal static void Defer(Action call) => Deferred.Enqueue(call);

    internal static void HandOut()
    {
        for (var count = Deferred.Count; count > 0; count--)
            Guard.Call(Deferred.Dequeue());
        if (Status == LinkStatus.NoServer)
            return;
        if (s_session is null && Time.RealNow >= s_retryAt)
            Attempt();
        if (s_session is { } session)
            Follow(session);
    }

    internal static void Flush()
    {
        if (!IsUp)
            return;
        PingWhenDue();
        if (!Faults.HoldsOutgoing)
            s_hasStirred |= s_session!.Flush();
    }

    /// <summary>What the game said last, such as its save, still arrives.</summary>
    internal static void End()
    {
        Flush();
        Hang(waits: true);
    }

    [AtStart(StartStage.Clean)]
    private static void Reset()
    {
        Hang(waits: GameLoop.IsSteppedByHand);
        Listeners.Clear();
        Deferred.Clear();
        Status = LinkStatus.NoServer;
        InstallationId = "";
        Faults = new();
        ForgetClock();
    }

    private static void Attempt()
    {
        if (Faults.IsCut)
        {
            GoDown(LinkStatus.Unreachable);
            return;
        }
        s_finding ??= FindServer();
        if (!s_finding.IsCompleted)
            return;
        var address = s_finding.IsCompletedSuccessfully ? s_finding.Result : null;
        s_finding = null;
        if (address is null)
            GoDown(LinkStatus.NoServer);
        else
            s_session = new(address, InstallationSecret.For(ServerKey, AddressKey), Dispatch);
    }

    private static void Follow(LinkSession session)
    {
        if (!IsUp && session.TryGetWelcome(waits: GameLoop.IsSteppedByHand) is { } welcome)
            GoUp(welcome);
        // Asked first, so that all that came before the end is handed out below.
        var ending = session.Ending;
        if (IsUp && !Faults.HoldsIncoming)
            session.HandOut(Faults);
        if (session != s_session)
            return;
        if (Faults.IsCut)
            GoDown(LinkStatus.Unreachable);
        else if (ending is var (farewell, reason) && !(IsUp && Faults.HoldsIncoming))
            GoDown(farewell, reason);
    }

    private static void Dispatch(Envelope push) => Listeners.GetValueOrDefault(push.Code)?.Invoke(push);

    private static void GoUp(Welcome welcome)
    {
        InstallationSecret.Rename(AddressKey, ServerKey);
        RememberHost();
        (InstallationId, s_retrySeconds) = (welcome.InstallationId, FirstRetrySeconds);
        SetClock(welcome.Time);
        Status = LinkStatus.Up;
        // The services first: whoever watches the status finds them at work.
        Opened.Raise();
        StatusChanged.Raise();
    }

    private static void GoDown(Farewell farewell, string reason)
    {
        if (Status is LinkStatus.Up or LinkStatus.Connecting)
            Log.Warning($"[ServerLink] No link to the server ({farewell}). {reason}");
        GoDown(
            farewell switch
            {
                Farewell.Full => LinkStatus.Full,
                Farewell.OtherVersion => LinkStatus.OtherVersion,
                Farewell.OtherCertificate => LinkStatus.OtherCertificate,
                Farewell.UnprovenServer => LinkStatus.IncompleteAddress,
                _ => LinkStatus.Unreachable,
            }
        );
    }

    private static void GoDown(LinkStatus status)
    {
        var (session, earlier) = (s_session, Status);
        Hang(waits: GameLoop.IsSteppedByHand);
        Status = status;
        s_retryAt = Time.RealNow + s_retrySeconds;
        s_retrySeconds = Math.Min(2 * s_retrySeconds, LongestRetrySeconds);
        Closed.Raise();
        session?.RefuseOpenRequests(NoLink);
        if (status != earlier)
            StatusChanged.Raise();
    }

    private static void Hang(bool waits)
    {
        s_hasStirred |= s_session is not null;
        s_session?.Close(waits);
        (s_session, s_finding) = (null, null);
        if (IsUp)
            Status = LinkStatus.Unreachable;
    }
}
