using Quarnby.Wire;

namespace Quarnby.Engine;

/// <summary>
/// Where games meet. Being connected is a state of this service, not of the <see cref="ServerLink"/>, which stays for the others.
/// An operation answers false, and does nothing, in a state that doesn't allow it; its outcome comes as an event, after the late
/// steps of a frame.
/// </summary>
public static partial class Rooms
{
    public const string Region = "main";
    public const string DefaultLobby = "";

    private const double CountSeconds = 5;

    private static string s_version = "";
    private static double s_countAt;

    // Rises with each change of course, so that the answer to an earlier wish is known as such.
    private static int s_course;

    /// <summary>After connecting, and again after each room that was left.</summary>
    public static Signal ReachedMatchmaker { get; } = new();

    /// <summary>The only news of a lost link: <see cref="LeftRoom"/> doesn't come before it.</summary>
    public static Signal<DisconnectCause> Disconnected { get; } = new();

    public static RoomsState State { get; private set; }

    /// <summary>False when the game is played without a server.</summary>
    public static bool CanConnect => ServerLink.HasServer;

    /// <summary>From <see cref="Connect"/> until <see cref="Disconnected"/>.</summary>
    public static bool IsConnected => State != RoomsState.Disconnected;

    /// <summary>Connected, and between two states no longer.</summary>
    public static bool IsReady => IsAtMatchmaker || InRoom;

    /// <summary>Free to ask for a room; in a lobby too.</summary>
    public static bool IsAtMatchmaker => State is RoomsState.AtMatchmaker or RoomsState.InLobby;

    /// <summary>What the others will call this player, from the next room on.</summary>
    public static string Nickname { get; set; } = "";

    /// <summary>All who are in a room of this server. Renewed every few seconds at the matchmaker, and while alone in a room.</summary>
    public static int PlayersOnline { get; private set; }

    /// <summary>The clock that all players share, in milliseconds. It wraps around, so compare only differences.</summary>
    public static int ServerTimestamp => unchecked((int)ServerLink.UnixMilliseconds);
    public static int RoundTripMs => ServerLink.RoundTripMs;

    /// <summary>Players of different versions never meet.</summary>
    public static bool Connect(string version)
    {
        if (IsConnected || !CanConnect)
            return false;
        s_version = version;
        SetCourse(RoomsState.Connecting);
        if (ServerLink.IsUp)
            Enter();
        else
            ServerLink.Hurry();
        return true;
    }

    public static bool Disconnect()
    {
        if (State is RoomsState.Disconnected or RoomsState.Disconnecting)
            return false;
        SetCourse(RoomsState.Disconnecting);
        Ask(new ExitRooms(), _ => Drop(DisconnectCause.OwnWish), _ => Drop(DisconnectCause.OwnWish));
        return true;
    }

    internal static void EndFrame()
    {
        SendSampleWhenDue();
        if (!(IsAtMatchmaker || (InRoom && Others.Count == 0)) || Time.RealNow < s_countAt)
            return;
        s_countAt = Time.RealNow + CountSeconds;
        ServerLink.Ask(new CountPlayers(), static counted => PlayersOnline = counted.Count, refused: null);
    }

    [AtStart(StartStage.Earliest)]
    private static void Reset()
    {
        SetCourse(RoomsState.Disconnected);
        (Nickname, PlayersOnline) = ("", 0);
        ServerLink.Opened.Join(LinkOpened);
        ServerLink.Closed.Join(LinkClosed);
        ResetMatchmaking();
        ResetRoom();
        ResetStream();
    }

    private static void LinkOpened()
    {
        if (State == RoomsState.Connecting)
            Enter();
    }

    private static void LinkClosed()
    {
        if (State == RoomsState.Disconnecting)
            Drop(DisconnectCause.OwnWish);
        else if (IsConnected)
            Drop(ServerLink.Status == LinkStatus.Full ? DisconnectCause.ServerFull : DisconnectCause.Lost);
    }

    private static void Enter() =>
        Ask(
            new EnterRooms(s_version),
            counted =>
            {
                (PlayersOnline, s_countAt) = (counted.Count, Time.RealNow + CountSeconds);
                SetCourse(RoomsState.AtMatchmaker);
                ReachedMatchmaker.Raise();
            },
            _ => Drop(DisconnectCause.Lost)
        );

    private static void Drop(DisconnectCause cause)
    {
        SetCourse(RoomsState.Disconnected);
        ForgetRoom();
        Disconnected.Raise(cause);
    }

    private static void SetCourse(RoomsState state) => (State, s_course) = (state, s_course + 1);

    /// <summary>Asks, and hears the answer only if the state hasn't changed meanwhile.</summary>
    private static void Ask<TAnswer>(IRequest<TAnswer> request, Action<TAnswer>? answered, Action<Refusal> refused)
        where TAnswer : IMessage
    {
        var course = s_course;
        ServerLink.Ask(request, answer => OnCourse(answered, answer), refusal => OnCourse(refused, refusal));

        void OnCourse<T>(Action<T>? hear, T outcome)
        {
            if (course == s_course)
                hear?.Invoke(outcome);
        }
    }
}
