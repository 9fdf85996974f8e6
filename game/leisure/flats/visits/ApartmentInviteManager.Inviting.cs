/*
 * Sends the owner's invitations and acts on the replies. TryInvite tracks a single player in
 * PendingOutgoingActor, InviteParty tracks members in _invitedMembers, and both send through
 * SendInvite. HandleEvent passes replies to HandleReply, where a yes from a tracked player takes
 * the owner into his own flat. Frame calls EndLapsedOutgoing to give up on a single player who
 * stays silent; the party's deadline is looked at when a reply comes.
 */
namespace Quarnby;

// The owner's side: one player at a time, or the whole party.
public sealed partial class ApartmentInviteManager
{
    public Signal OnOutgoingChanged { get; } = new();

    /// <summary>Those of the party whose answers are still awaited; nobody else's "yes" takes the owner indoors.</summary>
    private readonly HashSet<int> _invitedMembers = [];
    /// <summary>
    /// One deadline for the whole party; nothing is announced when it passes.
    /// </summary>
    private double _partyInviteUntil;
    private string _pendingOutNick = "";
    private double _pendingOutExpires;

    public bool HasPendingOutgoing => PendingOutgoingActor != 0;
    public int PendingOutgoingActor { get; private set; }

    private static string OfflineText => Loc.GetOr("apt_invite_err_offline", "Вы не в онлайн-мире");

    private static IEnumerable<int> PartyGuests =>
        PartyManager.Instance is { HasParty: true } party
            ? party.Members.Where(static member => !member.isSelf && !member.isFake).Select(static member => member.actorNumber)
            : [];

    public bool CanInvite(int targetActor) => CheckInvite(targetActor, out _);

    /// <summary>Now, or once the invitation that is out has been answered.</summary>
    public bool CanInviteSoon(int targetActor) => CheckGuest(targetActor, out _);

    /// <param name="error">For the player; none when there is no such other player.</param>
    public bool TryInvite(int targetActor, out string? error)
    {
        if (!CheckInvite(targetActor, out error))
            return false;
        SendInvite(targetActor);
        PendingOutgoingActor = targetActor;
        _pendingOutNick = MultiplayerConnector.NickOf(targetActor);
        _pendingOutExpires = Time.RealNow + InviteTimeoutSeconds;
        // Raised once the fields are set, so that listeners see the new actor.
        OnOutgoingChanged.Raise();
        Toast(Loc.GetOr("apt_invite_sent_fmt", "Приглашение отправлено: {0}", _pendingOutNick));
        return true;
    }

    public bool CanInviteParty(out int count)
    {
        var mayInvite =
            IsOnline && ApartmentManager.Instance is { HasApartment: true } && ApartmentInteriorLoader.Instance is not { IsInside: true };
        count = mayInvite ? PartyGuests.Count() : 0;
        return count > 0;
    }

    /// <summary>Answers how many were invited.</summary>
    public int InviteParty(out string? error)
    {
        error = CanInviteParty(out _) ? null : Loc.GetOr("apt_invite_err_no_party", "Пати нет");
        if (error is not null)
            return 0;
        // A new round forgets the old one's members. Those whose game does not support flats are
        // left out, so the result can be 0 with no error.
        _invitedMembers.Clear();
        _invitedMembers.UnionWith(PartyGuests.Where(static actor => SupportsApartment(Rooms.GetPlayer(actor))));
        foreach (var actor in _invitedMembers)
            SendInvite(actor);
        _partyInviteUntil = Time.RealNow + InviteTimeoutSeconds;
        return _invitedMembers.Count;
    }

    private static void SendInvite(int actor)
    {
        // Both callers have checked HasApartment first, so the manager exists. The order of the
        // values must match the pattern in ReadInvite.
        var flat = ApartmentManager.Instance!;
        Rooms.RaiseEvent(EvtInvite, new object?[] { ApartmentService.MyUid, flat.BuildingId, flat.Unit, flat.TierIndex }, actor);
    }

    private bool CheckInvite(int targetActor, out string? error)
    {
        if (!CheckGuest(targetActor, out error))
            return false;
        error = HasPendingOutgoing ? Loc.GetOr("apt_invite_err_pending", "Приглашение уже отправлено") : null;
        return error is null;
    }

    private bool CheckGuest(int targetActor, out string? error)
    {
        // Being offline is the first reason told. Online, with no such player or with the player
        // himself, the answer is false and there is no text.
        error = IsOnline ? null : OfflineText;
        if (!IsOnline || Rooms.GetPlayer(targetActor) is not { IsLocal: false } target)
            return false;
        error =
            ApartmentManager.Instance is not { HasApartment: true } ? Loc.GetOr("apt_invite_err_no_apartment", "У вас нет квартиры")
            : ApartmentSession.IsInside || PrivateRoomSession.IsApartment
                ? Loc.GetOr("apt_invite_err_inside", "Пригласить можно только с улицы")
            : !SupportsApartment(target)
                ? Loc.GetOr("apt_invite_err_old_client_fmt", "У {0} старая версия игры", MultiplayerConnector.NickOf(targetActor))
            : null;
        return error is null;
    }

    private void HandleReply(int sender, bool isAccepted)
    {
        // Remove runs first, so a member is taken off even by a late answer and counts once. An
        // invitation sent at 100 is good for a yes at 119 but not at 120.
        var isOfParty = _invitedMembers.Remove(sender) && Time.RealNow < _partyInviteUntil;
        if (sender == PendingOutgoingActor)
            ClearOutgoing();
        else if (!isOfParty)
            return;
        var nick = MultiplayerConnector.NickOf(sender);
        if (!isAccepted)
        {
            MultiplayerConnector.Announce(Loc.GetOr("apt_invite_declined_fmt", "{0} отказался", nick));
            return;
        }
        Toast(Loc.GetOr("apt_invite_accepted_fmt", "{0} идёт в гости — заходим", nick));
        // The first yes starts the way home. At a later one FreeLoader is null while the loader is
        // busy or the owner is inside, so nothing begins twice.
        if (FreeLoader?.EnterHome() is true)
            RoomPlayersPanelUI.Instance?.Close();
    }

    private void EndLapsedOutgoing()
    {
        if (!HasPendingOutgoing || Time.RealNow < _pendingOutExpires)
            return;
        // ClearOutgoing leaves _pendingOutNick as it was, so the name can still be shown.
        ClearOutgoing();
        MultiplayerConnector.Announce(Loc.GetOr("apt_invite_timeout_fmt", "{0} не ответил", _pendingOutNick));
    }

    private void ClearOutgoing()
    {
        // Without this, listeners would be told of a change at each room exit, even with nothing
        // pending.
        if (!HasPendingOutgoing)
            return;
        PendingOutgoingActor = 0;
        OnOutgoingChanged.Raise();
    }
}
