/*
 * Takes two players from a challenge to a running fight. The challenger sends OpChallenge and
 * waits in Outgoing, while the other waits in Incoming and, on accepting, pays, replies and moves
 * to AwaitStart. The challenger then checks again, pays, begins and sends OpStart with place, yaw
 * and time, on which the other begins too. TakeUp fills the shared duel fields on both sides, and
 * replies are matched to them by sender and duel id. A wait that runs out goes through
 * GiveUpWaiting.
 */
namespace Quarnby;

// From the challenge to the start.
public sealed partial class FistFightManager
{
    /// <summary>
    /// These travel as a byte in OpReply, so both games must give them the same meaning.
    /// </summary>
    public const byte ReasonDeclined = 0,
        ReasonBusy = 1,
        ReasonNoMoney = 2,
        ReasonTimeout = 3,
        ReasonVersion = 4;

    /// <summary>
    /// Holds for the challenger only; the receiving game checks the wider lostOpponentDistance.
    /// </summary>
    private const float ChallengeMaxDistance = 6;
    private const float StartWaitSeconds = 6;
    /// <summary>
    /// Makes up for the message's travel: with a countdown of 3 s the start lies 3300 ms ahead, so
    /// an OpStart that takes 300 ms still leaves the other player the full 3 s.
    /// </summary>
    private const int StartMarginMs = 300;

    /// <summary>Nearer than this, two players make no line to fight on.</summary>
    private const float ShortestAxis = 0.1f;

    /// <summary>
    /// One deadline for all the waiting phases; accepting replaces the challenge's timeout with the
    /// shorter wait for the start.
    /// </summary>
    private double _expiresAt;

    /// <summary>In <see cref="Time.RealNow"/>.</summary>
    public double IncomingExpiresAt => _expiresAt;

    /// <summary>
    /// Gives 0 for a missing player or property, which CheckChallenge takes as unable to fight.
    /// </summary>
    public static int FightProtocolOf(RoomPlayer? player) => player?.Properties[MultiplayerProps.FistFightProtocol] as int? ?? 0;

    public static bool SupportsFight(RoomPlayer? player) => FightProtocolOf(player) == ProtocolVersion;

    /// <summary>Also for a game of another version, so that the player hears why it can't be.</summary>
    public bool CanShowChallenge(int targetActor) => CheckChallenge(targetActor, comparesVersions: false) is null;

    public bool CanChallenge(int targetActor) => CheckChallenge(targetActor, comparesVersions: true) is null;

    /// <summary>None when a challenge is possible.</summary>
    public string? ChallengeError(int targetActor) => CheckChallenge(targetActor, comparesVersions: true)?.Invoke(targetActor);

    /// <summary>Nothing is paid yet.</summary>
    public bool TryChallenge(int targetActor, int stake, out string? error)
    {
        // Money is looked at only when nothing else stands in the way, so the other reasons are
        // reported first.
        error = ChallengeError(targetActor) ?? (CanPay(stake) ? null : FistFightTexts.NoMoney);
        if (error is not null)
            return false;
        // Must come before the message, which reads the duel id and the stake, with negatives
        // raised to 0, from the fields set here.
        TakeUp(Phase.Outgoing, targetActor, Chance.Range(1, int.MaxValue), Math.Max(0, stake));
        SendTo(targetActor, OpChallenge, _duelId, Stake);
        Toast(Loc.GetOr("ff_toast_sent", "Вызов отправлен: {0}", OpponentNick));
        return true;
    }

    public void AcceptIncoming()
    {
        if (CurrentPhase != Phase.Incoming)
            return;
        // If the open windows can't be left, the challenge stays pending and may be accepted again
        // until it expires.
        if (!WindowPanel.MayLeaveAll())
            return;
        // Payment is tried last, so a refusal for another reason takes no money.
        if (!IsOnFoot)
            Decline(ReasonBusy, FistFightTexts.OnFootOnly);
        else if (!TryPay())
            Decline(ReasonNoMoney, FistFightTexts.NoMoney);
        else
        {
            // With an acceptance the reason is mere filler; HandleReply reads it only on a
            // refusal.
            SendTo(OpponentActor, OpReply, _duelId, true, ReasonDeclined);
            (CurrentPhase, _expiresAt) = (Phase.AwaitStart, Time.RealNow + StartWaitSeconds);
            OnIncomingClosed.Raise();
        }
    }

    public void DeclineIncoming()
    {
        if (CurrentPhase == Phase.Incoming)
            Decline(ReasonDeclined);
    }

    private static void Refuse(int challenger, int duelId, byte reason) => SendTo(challenger, OpReply, duelId, false, reason);

    /// <returns>What stands in the way, as the maker of its text: this is asked ten times a second for everybody near.</returns>
    private Func<int, string>? CheckChallenge(int targetActor, bool comparesVersions)
    {
        if (!Rooms.InRoom || Rooms.GetPlayer(targetActor) is not { IsLocal: false } target || FightProtocolOf(target) <= 0)
            return static _ => Loc.GetOr("ff_err_unavailable", "Сейчас вызвать нельзя");
        // A lower protocol number than ours picks OldClient, a higher one NewClient. Without the
        // comparison the check goes on, so the challenge can be shown but not sent.
        if (comparesVersions && !SupportsFight(target))
            return FightProtocolOf(target) < ProtocolVersion ? FistFightTexts.OldClient : FistFightTexts.NewClient;
        if (IsBusy)
            return static _ => Loc.GetOr("ff_err_busy_self", "Вы уже в бою или ждёте ответа");
        if (!IsOnFoot)
            return static _ => FistFightTexts.OnFootOnly;
        var view = RemoteAvatarView.FindByActor(targetActor);
        // The pattern also fails on a null view, so the distance is measured only when there is
        // one.
        if (
            view is not { IsWalkingVisible: true, IsFighting: false, SuppressBodyCollider: false }
            || !IsWithin(view.Node.Position, ChallengeMaxDistance)
        )
            return static _ => Loc.GetOr("ff_err_far", "Подойдите к игроку ближе");
        return null;
    }

    private void TakeUp(Phase phase, int opponent, int duelId, int stake)
    {
        (CurrentPhase, _expiresAt) = (phase, Time.RealNow + Config.challengeTimeout);
        OpponentActor = opponent;
        OpponentNick = MultiplayerConnector.NickOf(opponent);
        _duelId = duelId;
        (Stake, _paid) = (stake, false);
    }

    private void HandleChallenge(int sender, int duelId, int stake)
    {
        if (Rooms.GetPlayer(sender) is not { } challenger)
            return;
        // A negative stake from the message counts as 0, which passes the check against the
        // configured stakes further down.
        stake = Math.Max(0, stake);
        if (!SupportsFight(challenger))
        {
            Refuse(sender, duelId, ReasonVersion);
            Toast(
                Loc.GetOr("ff_toast_version_in", "{0} вызывает на бой, но у вас разные версии игры", MultiplayerConnector.NickOf(sender)),
                isAsked: false
            );
        }
        else if (IsBusy || !IsOnFoot || FistFighter.Local is { IsKnockedOut: true } || !IsInRange(RemoteAvatarView.FindByActor(sender)))
            Refuse(sender, duelId, ReasonBusy);
        else if (stake > 0 && !Config.stakes.Contains(stake))
            Refuse(sender, duelId, ReasonDeclined);
        else
        {
            TakeUp(Phase.Incoming, sender, duelId, stake);
            GameSfx.Play2D("chat_message", 0.8f, minInterval: 0.2f);
            FistFightDialogUI.ShowIncoming(OpponentNick, stake);
        }
    }

    private void Decline(byte reason, string? notice = null)
    {
        // Sent before CallOff, because it needs the opponent and the duel id of the challenge
        // being dropped.
        Refuse(OpponentActor, _duelId, reason);
        Toast(notice);
        CallOff();
    }

    private void HandleReply(int sender, int duelId, bool isAccepted, byte reason)
    {
        if (CurrentPhase != Phase.Outgoing || !IsOfDuel(sender, duelId))
        {
            // A late acceptance comes from a player who has paid and sits in AwaitStart; OpCancel
            // releases them at once instead of after their 6 seconds.
            if (isAccepted)
                SendTo(sender, OpCancel, duelId);
        }
        else if (!isAccepted)
            CallOff(FistFightTexts.Refusal(reason, OpponentNick));
        else if (CanBeginFight() && TryPay())
            SendStart(LocalPlayerRig.PlayerTransform!, OpponentView!.Node.Position);
        else
            Cancel(FistFightTexts.Cancelled);
    }

    private void SendStart(Node player, Vector3 opponent)
    {
        var centre = (player.Position + opponent) / 2;
        // Two players on nearly the same spot give no usable heading, so the challenger's own
        // facing becomes the fight's axis.
        var yaw =
            Maths.FlatDistance(player.Position, opponent) < ShortestAxis ? player.Angles.Y : Maths.HeadingOf(opponent - player.Position);
        var startTime = unchecked(Rooms.ServerTimestamp + Maths.Round(Config.countdownSeconds * 1000) + StartMarginMs);
        BeginFight(centre, yaw, isChallenger: true, startTime);
        SendTo(OpponentActor, OpStart, _duelId, centre.X, centre.Y, centre.Z, yaw, startTime);
    }

    private void HandleStart(object?[] message, int startTime)
    {
        // The single & runs both reads, so that centre and yaw are assigned whatever the first one
        // returns; with && the code below wouldn't compile.
        var isSane = FightNumbers.TryRead(message, 2, out var centre) & FightNumbers.TryRead(message[5], out var yaw);
        if (isSane && IsWithin(centre, Config.lostOpponentDistance) && CanBeginFight())
            BeginFight(centre, yaw, isChallenger: false, startTime);
        else
            Cancel(FistFightTexts.Cancelled);
    }

    private bool CanBeginFight()
    {
        // Called for more than the warning: it also binds _fighter, which BeginFight uses without
        // a null check.
        if (EnsureLocalFighter() is null)
            Log.Warning("[FistFight] Локальный игрок не найден — бой отменён", this);
        // Without a SaveManager the last condition holds; only one that can't save now prevents
        // the fight.
        return IsOnFoot && IsInRange(OpponentView) && SaveManager.Instance is not { CanSaveNow: false };
    }

    private void Cancel(string notice)
    {
        Send(OpCancel);
        CallOff(notice);
    }

    private void HandleCancel(int sender, int duelId)
    {
        // Once the opponent's first message of the fight has come, a cancel changes nothing.
        if (CurrentPhase is Phase.Incoming or Phase.AwaitStart && IsOfDuel(sender, duelId))
            CallOff(FistFightTexts.Cancelled);
        // The start came too late for the other, or couldn't be followed: nobody is there to fight.
        else if (!_hasOpponentBegun)
            HandleEnding(sender, duelId, Ending.Draw);
    }

    /// <summary>
    /// An unanswered challenger sends nothing, since HandleReply cancels any late acceptance. The
    /// other two phases do send word: Incoming refuses with a timeout, and AwaitStart cancels,
    /// because the challenger may already have begun.
    /// </summary>
    private void GiveUpWaiting()
    {
        if (CurrentPhase == Phase.Outgoing)
            CallOff(FistFightTexts.Refusal(ReasonTimeout, OpponentNick));
        else if (CurrentPhase == Phase.Incoming)
            Decline(ReasonTimeout);
        else
            Cancel(Loc.GetOr("ff_toast_not_started", "Бой не начался — ставка возвращена"));
    }
}
