namespace Quarnby;

/// <summary>
/// This game's side of a duel with another player: the challenge, the common start, the round and its end. Each game keeps its own
/// copy of the duel and pays only into and out of its own wallet; messages keep the two in step.
/// </summary>
public sealed partial class FistFightManager : Manager<FistFightManager>
{
    public const int ProtocolVersion = 6;

    /// <summary>To the opponent. Every message is an array that begins with its operation and, but for getting up, the duel's id.</summary>
    public const byte EvtDuel = 78;

    /// <summary>To the whole room, which watches.</summary>
    public const byte EvtCombat = 79;

    public const byte OpChallenge = 1,
        OpReply = 2,
        OpStart = 3,
        OpCancel = 4,
        OpForfeit = 5,
        OpDraw = 6,
        OpHit = 7;
    public const byte OpMove = 10,
        OpHitResult = 11,
        OpGetUp = 12,
        OpBlock = 13;

    private const float TickPeriod = 0.25f;

    public enum Phase
    {
        None,
        Outgoing,
        Incoming,

        /// <summary>The challenge was accepted here; the challenger has yet to say where and when.</summary>
        AwaitStart,
        Fighting,
    }

    private int _duelId;
    private RefreshTimer _tick;

    /// <summary>The challenge that waited for an answer no longer does.</summary>
    public Signal OnIncomingClosed { get; } = new();

    public Phase CurrentPhase { get; private set; }
    public bool IsFighting => CurrentPhase == Phase.Fighting;
    public bool IsBusy => CurrentPhase != Phase.None;
    public int OpponentActor { get; private set; }
    public string OpponentNick { get; private set; } = "";
    public FistFightConfig Config => FistFightConfig.Get();

    private static bool IsOnFoot =>
        LocalPlayerRig.PlayerTransform is not null
        && CarEnterExit.CurrentDrivenCar is null
        && !PassengerRideController.IsRiding
        && SleepManager.Instance is not { IsSleeping: true };
    private RemoteAvatarView? OpponentView => RemoteAvatarView.FindByActor(OpponentActor);

    protected override void Created()
    {
        Listen(Rooms.EventReceived, HandleEvent);
        Listen(Rooms.PlayerLeft, HandlePlayerLeft);
        Listen(Rooms.LeftRoom, HandleRoomGone);
        Listen(Rooms.Disconnected, HandleDisconnected);
    }

    protected override void Frame()
    {
        if (!IsBusy || !_tick.IsDue(TickPeriod))
            return;
        if (IsFighting)
            TickFight();
        else if (Time.RealNow >= _expiresAt)
            GiveUpWaiting();
    }

    /// <param name="isAsked">What the other did, or what came by itself, waits its turn.</param>
    public static void Toast(string? text, bool isAsked = true)
    {
        if (string.IsNullOrEmpty(text))
            return;
        if (HudHintToastUI.Instance is { IsActiveAndEnabled: true } toast)
            toast.Tell(text, isAsked);
        else
            FistFightHudUI.ShowNotice(text);
    }

    private static bool IsWithin(Vector3? place, float metres) =>
        place is { } there && LocalPlayerRig.PlayerTransform is { } player && Vector3.Distance(player.Position, there) <= metres;

    private static void SendTo(int actor, params object[] message)
    {
        if (actor > 0)
            Rooms.RaiseEvent(EvtDuel, message, actor);
    }

    private void Send(byte operation) => SendTo(OpponentActor, operation, _duelId);

    private bool IsOfDuel(int sender, int duelId) => sender == OpponentActor && duelId == _duelId;

    private bool IsOfFight(int sender, int duelId) => IsFighting && IsOfDuel(sender, duelId);

    private void HandleEvent(RoomEvent raised)
    {
        if (raised.Content is not object?[] message)
            return;
        if (raised.Code == EvtCombat)
            HandleCombat(raised.Sender, message);
        else if (raised.Code == EvtDuel)
            HandleDuel(raised.Sender, message);
    }

    private void HandleDuel(int sender, object?[] message)
    {
        switch (message)
        {
            case [OpChallenge, int duelId, int stake, ..]:
                HandleChallenge(sender, duelId, stake);
                break;
            case [OpReply, int duelId, var accepted, var reason, ..]:
                HandleReply(sender, duelId, accepted is true, reason as byte? ?? ReasonDeclined);
                break;
            case [OpStart, int duelId, _, _, _, _, int startTime, ..] when CurrentPhase == Phase.AwaitStart && IsOfDuel(sender, duelId):
                HandleStart(message, startTime);
                break;
            case [OpCancel, int duelId, ..]:
                HandleCancel(sender, duelId);
                break;
            case [OpForfeit, int duelId, ..]:
                HandleEnding(sender, duelId, Ending.OpponentForfeit);
                break;
            case [OpDraw, int duelId, ..]:
                HandleEnding(sender, duelId, Ending.Draw);
                break;
            case [OpHit, int duelId, _, _, _, _, _, _, int impactTime, ..] when IsOfFight(sender, duelId):
                HandleHit(message, impactTime);
                break;
        }
    }

    private void HandlePlayerLeft(RoomPlayer player)
    {
        if (player.ActorNumber != OpponentActor)
            return;
        if (IsFighting)
            EndFight(Ending.OpponentLeft);
        else
            CallOff();
    }

    private void HandleDisconnected(DisconnectCause cause) => HandleRoomGone();

    /// <summary>Who drops out of a fight has fled, as far as the other can tell, who then wins the stake.</summary>
    private void HandleRoomGone()
    {
        if (IsFighting)
        {
            if (_atStake is { } atStake)
                Settlements.Instance!.Leave(atStake);
            _fighter.Live?.EndDuel();
        }
        // Nor can he insist on an ending that the other may never have heard of.
        _atStake?.seen = null;
        CallOff();
    }

    private void CallOff(string? notice = null)
    {
        Refund();
        Toast(notice, isAsked: false);
        ResetPhase();
    }

    private void ResetPhase()
    {
        var wasIncoming = CurrentPhase == Phase.Incoming;
        CurrentPhase = Phase.None;
        if (wasIncoming)
            OnIncomingClosed.Raise();
        FistFightHudUI.HideFight();
    }
}
