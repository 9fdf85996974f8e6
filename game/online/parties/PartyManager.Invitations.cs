/*
 * Runs the handshake by which a player joins a party. TryInvite sends the invite and HandleInvite
 * stores it on the other side; AcceptIncoming replies and waits in _confirmFrom; HandleReply
 * checks again, founds a party if there is none and sends its id, and HandleConfirm joins it.
 * HandleEvent lets a reply through only from PendingOutgoingActor and a confirm only from
 * _confirmFrom, so clearing these fields ends a wait. Frame has EndLapsedInvitations do so when
 * the time is up.
 */
namespace Quarnby;

// Joining takes three events: invite, reply and confirm. Whatever comes late, or from another player, is ignored.
public sealed partial class PartyManager
{
    public const float InviteTimeoutSeconds = 20;

    private const float ConfirmTimeoutSeconds = 6;

    /// <param name="partyId">Empty when the inviter has no party yet.</param>
    /// <param name="expiresAt">In <see cref="Time.RealNow"/>.</param>
    public readonly record struct Invite(
        int fromActor,
        string fromNick,
        string fromCharacterId,
        int fromLevel,
        string partyId,
        int partySize,
        double expiresAt
    );

    private enum Refusal
    {
        None,
        Offline,
        NoSuchPlayer,
        OldClient,
        InParty,
        LeaderOnly,
        Full,
        Pending,
    }

    private string _outgoingNick = "";
    private double _outgoingUntil;
    /// <summary>
    /// 0 while no confirm is awaited, otherwise the inviter whose invitation was accepted here.
    /// </summary>
    private int _confirmFrom;
    private double _confirmUntil;

    public Signal<Invite> OnInviteReceived { get; } = new();

    /// <summary>The stored invitation has ended, in whatever way.</summary>
    public Signal OnInviteClosed { get; } = new();

    public bool HasIncomingInvite { get; private set; }
    /// <summary>
    /// Closing clears only the flag: AcceptIncoming and DeclineIncoming still read the sender from
    /// here afterwards. Other readers must look at HasIncomingInvite first.
    /// </summary>
    public Invite IncomingInvite { get; private set; }
    public bool HasPendingOutgoing => PendingOutgoingActor > 0;
    public int PendingOutgoingActor { get; private set; }

    public bool CanInvite(int targetActor) => CheckInvite(targetActor) == Refusal.None;

    /// <summary>Now, or once the invitation that is out has been answered.</summary>
    public bool CanInviteSoon(int targetActor) => CheckInvite(targetActor) is Refusal.None or Refusal.Pending;

    /// <param name="error">For the player, where there is something to tell.</param>
    public bool TryInvite(int targetActor, out string? error)
    {
        var (refusal, nick) = (CheckInvite(targetActor), MultiplayerConnector.NickOf(targetActor));
        error = Explain(refusal, nick);
        if (refusal != Refusal.None)
            return false;
        // A debug party goes out as an empty id, like none at all. MemberCount is 0 without a
        // party, but the inviter counts as 1.
        Rooms.RaiseEvent(EvtInvite, new object[] { HasRealParty ? PartyId : "", Math.Max(1, MemberCount) }, targetActor);
        PendingOutgoingActor = targetActor;
        _outgoingNick = nick;
        _outgoingUntil = Time.RealNow + InviteTimeoutSeconds;
        Toast(Loc.GetOr("party_toast_invite_sent", "Приглашение отправлено: {0}", nick));
        return true;
    }

    public void AcceptIncoming()
    {
        if (!HasIncomingInvite)
            return;
        CloseIncoming();
        // Whoever has joined a party meanwhile sends no answer, and the inviter's wait runs out by
        // itself.
        if (HasRealParty)
            return;
        Rooms.RaiseEvent(EvtReply, true, IncomingInvite.fromActor);
        (_confirmFrom, _confirmUntil) = (IncomingInvite.fromActor, Time.RealNow + ConfirmTimeoutSeconds);
    }

    public void DeclineIncoming()
    {
        if (!HasIncomingInvite)
            return;
        CloseIncoming();
        Rooms.RaiseEvent(EvtReply, false, IncomingInvite.fromActor);
    }

    /// <summary>Without an answer.</summary>
    public void CloseIncoming()
    {
        if (!HasIncomingInvite)
            return;
        HasIncomingInvite = false;
        OnInviteClosed.Raise();
    }

    /// <summary>
    /// A missing number, or 1, means a game that can't take part.
    /// </summary>
    private static bool SupportsParties(RoomPlayer player) => player.Properties[MultiplayerProps.PartyProtocol] is int and > 1;

    /// <summary>
    /// The first refusal that applies wins. Pending must stay last, since CanInviteSoon takes it to
    /// mean that nothing else is in the way.
    /// </summary>
    private Refusal CheckInvite(int targetActor) =>
        !Rooms.InRoom ? Refusal.Offline
        : Rooms.GetPlayer(targetActor) is not { IsLocal: false } target ? Refusal.NoSuchPlayer
        : !SupportsParties(target) ? Refusal.OldClient
        : PartyOf(target).Length > 0 ? Refusal.InParty
        : HasRealParty && !IsLeader ? Refusal.LeaderOnly
        : MemberCount >= MaxMembers ? Refusal.Full
        : HasPendingOutgoing ? Refusal.Pending
        : Refusal.None;

    /// <summary>
    /// Null for NoSuchPlayer as well as for None, so TryInvite can fail without a message.
    /// </summary>
    private static string? Explain(Refusal refusal, string nick) =>
        refusal switch
        {
            Refusal.Offline => Loc.GetOr("party_err_offline", "Вы не в онлайн-мире"),
            Refusal.OldClient => Loc.GetOr("party_err_old_client", "У {0} старая версия игры", nick),
            Refusal.InParty => Loc.GetOr("party_err_in_party", "{0} уже в пати", nick),
            Refusal.LeaderOnly => Loc.GetOr("party_err_leader_only", "Приглашает только лидер пати"),
            Refusal.Full => Loc.GetOr("party_err_full", "Пати полна"),
            Refusal.Pending => Loc.GetOr("party_err_pending", "Приглашение уже отправлено"),
            _ => null,
        };

    private void HandleInvite(RoomPlayer inviter, object?[]? content)
    {
        // Only one invitation is held at a time. The others are refused at once, so that their
        // senders needn't wait for the timeout.
        if (!SupportsParties(inviter) || HasRealParty || HasIncomingInvite)
        {
            Rooms.RaiseEvent(EvtReply, false, inviter.ActorNumber);
            return;
        }
        // Content of another shape counts as no party and one member.
        var (partyId, size) = content is [var id, var count, ..] ? (id as string ?? "", count as int? ?? 1) : ("", 1);
        // Nick, class and level come from what the player publishes, not from the event.
        var from = MemberOf(inviter);
        HasIncomingInvite = true;
        IncomingInvite = new(
            from.actorNumber,
            from.nick,
            from.characterId,
            from.level,
            partyId,
            Math.Clamp(size, 1, MaxMembers),
            Time.RealNow + InviteTimeoutSeconds
        );
        GameSfx.Play2D("chat_message", 0.8f, minInterval: 0.2f);
        OnInviteReceived.Raise(IncomingInvite);
        PartyInvitePopupUI.ShowFor(IncomingInvite);
    }

    /// <summary>
    /// Say that 3 and 7 accept each other. 7 gets the reply of 3, the lower number, and returns to
    /// go on waiting for a confirm; 3 carries on, founds the party and sends its id.
    /// </summary>
    private void HandleReply(int sender, bool isAccepted)
    {
        // Cleared first, so that a second reply no longer gets past HandleEvent.
        PendingOutgoingActor = 0;
        if (!isAccepted)
        {
            Announce(Loc.GetOr("party_toast_declined", "{0} отклонил приглашение", _outgoingNick));
            return;
        }
        // Two who accept each other at the same moment found one party, not two that they swap: whoever has been here longer does.
        if (_confirmFrom == sender && sender < LocalActor)
            return;
        // Checked anew, since either side may have joined a party or filled one after the invite
        // went out.
        var mayJoin =
            Rooms.GetPlayer(sender) is { } player && PartyOf(player).Length == 0 && MemberCount < MaxMembers && (!HasRealParty || IsLeader);
        if (!mayJoin)
            Announce(Loc.GetOr("party_toast_full", "Пати полна"));
        else if (!HasRealParty)
        {
            _confirmFrom = 0;
            // Must come before the confirm, which sends the new PartyId.
            SetParty(PartyIds.Make(LocalActor));
        }
        // The wait for the others begins anew, so that the party doesn't end while the confirm is under way.
        _aloneSince = null;
        // A refusal is sent too, as an empty id, or the other player would wait out
        // ConfirmTimeoutSeconds.
        Rooms.RaiseEvent(EvtConfirm, mayJoin ? PartyId : "", sender);
    }

    private void HandleConfirm(int sender, string? partyId)
    {
        _confirmFrom = 0;
        // Also catches the empty id with which the inviter refuses.
        if (!PartyIds.CanBeJoined(partyId))
        {
            TellOfFailedJoin();
            return;
        }
        GameSfx.Play2D("ui_click");
        Toast(Loc.GetOr("party_toast_you_joined", "Вы в пати игрока {0}", MultiplayerConnector.NickOf(sender)));
        SetParty(partyId);
    }

    private void EndLapsedInvitations()
    {
        if (HasPendingOutgoing && Time.RealNow >= _outgoingUntil)
        {
            PendingOutgoingActor = 0;
            Announce(Loc.GetOr("party_toast_no_answer", "{0} не ответил на приглашение", _outgoingNick));
        }
        // Also true when no invitation was ever stored, as expiresAt is then 0; DeclineIncoming
        // returns at once in that case.
        if (Time.RealNow >= IncomingInvite.expiresAt)
            DeclineIncoming();
        if (_confirmFrom > 0 && Time.RealNow >= _confirmUntil)
        {
            _confirmFrom = 0;
            TellOfFailedJoin();
        }
    }

    private static void TellOfFailedJoin() => Toast(Loc.GetOr("party_toast_join_failed", "Не удалось вступить: пати полна или распалась"));

    private void EndHandshakes() => (PendingOutgoingActor, _confirmFrom) = (0, 0);

    /// <summary>
    /// For a player who has left or is now a fellow member. Nothing is sent; the waits for them
    /// just end.
    /// </summary>
    private void DropInvitationsOf(int actor)
    {
        if (PendingOutgoingActor == actor)
            PendingOutgoingActor = 0;
        if (_confirmFrom == actor)
            _confirmFrom = 0;
        if (IncomingInvite.fromActor == actor)
            CloseIncoming();
    }
}
