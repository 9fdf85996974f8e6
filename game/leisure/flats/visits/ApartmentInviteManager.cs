/*
 * Carries invitations to a flat and their answers as room events between players. HandleEvent
 * sends each event to its handler: an invitation becomes _incoming and a popup, a reply goes to
 * HandleReply, and a decor change makes a guest read the layout anew. AcceptIncoming and
 * DeclineIncoming both go through Answer, which closes the invitation and replies. Frame ends what
 * has outlived its deadline, and leaving the room drops the invitations tied to its players.
 */
using Quarnby.Wire;

namespace Quarnby;

/// <summary>Visits to a flat: an owner in the street invites players of his room, and both go in; or a guest knows the door code.</summary>
public sealed partial class ApartmentInviteManager : Manager<ApartmentInviteManager>
{
    public const int ProtocolVersion = MultiplayerConnector.ApartmentProtocolVersion;
    public const float InviteTimeoutSeconds = 20;

    /// <summary>With the owner's user id, building, unit and tier.</summary>
    public const byte EvtInvite = 75;

    /// <summary>With whether it is accepted.</summary>
    public const byte EvtReply = 76;
    public const byte EvtDecorChanged = 77;

    /// <param name="ownerLegacyLayout">The owner's game knows only the one old flat.</param>
    public readonly record struct Invite(
        int fromActor,
        string fromNick,
        string ownerUid,
        string buildingId,
        int unit,
        int tierIndex,
        bool ownerLegacyLayout,
        double expiresAt
    );

    public Signal<Invite> OnInviteReceived { get; } = new();
    public Signal OnInviteClosed { get; } = new();

    /// <summary>
    /// At most one at a time; HandleInvite refuses others while it is set.
    /// </summary>
    private Invite? _incoming;

    /// <summary>Who invites his party goes in at once, and so leaves the room before anybody can answer.</summary>
    private bool _incomingOutlastsInviter;

    public bool IsOnline => MultiplayerConnector.Instance is { IsOnline: true };
    public bool HasIncomingInvite => _incoming is not null;
    public Invite IncomingInvite => _incoming ?? default;

    /// <summary>The loader, while the player is outside and on his way nowhere.</summary>
    private static ApartmentInteriorLoader? FreeLoader =>
        ApartmentInteriorLoader.Instance is { IsBusy: false, IsInside: false } loader ? loader : null;

    protected override void Created()
    {
        Listen(Rooms.EventReceived, HandleEvent);
        Listen(Rooms.PlayerLeft, HandlePlayerLeft);
        Listen(Rooms.LeftRoom, HandleLeftRoom);
        Listen(Rooms.Disconnected, HandleDisconnected);
    }

    protected override void Frame()
    {
        // With no join under way the deadline is null, and a comparison with null is false. The
        // same holds for the invitation below.
        if (Time.RealNow >= _codeJoin?.Until)
            FinishCodeJoin(CodeResult.Failed);
        if (Time.RealNow >= _incoming?.expiresAt)
            DeclineIncoming();
        EndLapsedOutgoing();
    }

    /// <summary>
    /// A player who is null, or who has no whole number there, counts as protocol 0.
    /// </summary>
    public static int ProtocolOf(RoomPlayer? player) => player?.Properties[MultiplayerProps.ApartmentProtocol] as int? ?? 0;

    public static bool SupportsApartment(RoomPlayer? player) => ProtocolOf(player) >= ProtocolVersion;

    /// <summary>
    /// False as well when the owner is not in the room, so an absent owner is not taken for a
    /// legacy one.
    /// </summary>
    public static bool IsOwnerLegacyClient(string? ownerUid) =>
        Rooms.Others.FirstOrDefault(player => IsUser(player, ownerUid)) is { } owner && !SupportsApartment(owner);

    /// <summary>Lets the owner's guests read the layout again.</summary>
    public static void NotifyDecorChanged()
    {
        if (ApartmentSession.IsOwner && PrivateRoomSession.IsApartment && Rooms.Others.Count > 0)
            Rooms.RaiseEventToOthers(EvtDecorChanged, null);
    }

    public void AcceptIncoming()
    {
        // Answer comes last, as it uses the invitation up: if the open windows may not be left,
        // the invitation stays and can be accepted later.
        if (!HasIncomingInvite || !WindowPanel.MayLeaveAll() || Answer(isAccepted: true) is not { } invite)
            return;
        if (ApartmentInteriorLoader.Instance is { } loader)
            loader.EnterAsGuest(
                invite.ownerUid,
                invite.buildingId,
                invite.unit,
                invite.tierIndex,
                invite.fromNick,
                invite.ownerLegacyLayout
            );
        else
            Toast(Loc.GetOr("apt_enter_failed", "Не удалось загрузить интерьер"));
    }

    public void DeclineIncoming() => Answer(isAccepted: false);

    /// <summary>Without an answer.</summary>
    public void CloseIncoming()
    {
        if (_incoming is null)
            return;
        // Cleared before the signal, so that listeners find HasIncomingInvite false.
        _incoming = null;
        OnInviteClosed.Raise();
    }

    private static void Toast(string message) => MultiplayerConnector.ShowToast(message);

    /// <summary>The server lets nobody publish another's id.</summary>
    private static bool IsUser(RoomPlayer? player, string? uid) =>
        !string.IsNullOrEmpty(uid) && player?.Properties[MultiplayerProps.ChatUid] as string == uid;

    /// <summary>
    /// The content comes from another player's game, so its shape is checked: at least four values,
    /// a valid id that is the inviter's own, and a unit above 0. A building that is no text becomes
    /// empty, and a tier that is no whole number becomes -1. The deadline runs on this player's
    /// clock, from arrival.
    /// </summary>
    private static Invite? ReadInvite(RoomPlayer inviter, object? content) =>
        content is object?[] and [string uid, var building, int unit and > 0, var tier, ..]
        && RecordKey.IsValid(uid)
        && IsUser(inviter, uid)
            ? new(
                fromActor: inviter.ActorNumber,
                fromNick: MultiplayerConnector.SanitizeNick(inviter.Nickname),
                ownerUid: uid,
                buildingId: building as string ?? "",
                unit: unit,
                tierIndex: tier as int? ?? -1,
                ownerLegacyLayout: !SupportsApartment(inviter),
                expiresAt: Time.RealNow + InviteTimeoutSeconds
            )
            : null;

    private static void HandleDecorChanged(RoomPlayer? sender)
    {
        // Others in the room can raise this event too; just the owner's counts.
        if (ApartmentSession.IsGuest && PrivateRoomSession.IsApartment && IsUser(sender, ApartmentSession.OwnerUid))
            ApartmentDecorManager.Instance?.RefreshFromCloud();
    }

    private Invite? Answer(bool isAccepted)
    {
        // The invitation is copied out before CloseIncoming empties the field, for the reply and
        // the caller still need it. No reply is sent when the inviter has gone, as one who invites
        // his party may have.
        if (_incoming is not { } invite)
            return null;
        CloseIncoming();
        if (Rooms.GetPlayer(invite.fromActor) is not null)
            Rooms.RaiseEvent(EvtReply, isAccepted, invite.fromActor);
        return invite;
    }

    private void HandleEvent(RoomEvent raised)
    {
        switch (raised.Code)
        {
            case EvtInvite when Rooms.GetPlayer(raised.Sender) is { } inviter:
                HandleInvite(inviter, raised.Content);
                break;
            case EvtReply:
                // Content other than a plain true is a refusal.
                HandleReply(raised.Sender, isAccepted: raised.Content is true);
                break;
            case EvtDecorChanged:
                HandleDecorChanged(Rooms.GetPlayer(raised.Sender));
                break;
        }
    }

    private void HandleInvite(RoomPlayer inviter, object? content)
    {
        // Refused at once when the player is busy or indoors or the content is malformed, so that
        // the inviter need not wait for his timeout.
        if (HasIncomingInvite || FreeLoader is null || ReadInvite(inviter, content) is not { } invite)
        {
            Rooms.RaiseEvent(EvtReply, false, inviter.ActorNumber);
            return;
        }
        _incoming = invite;
        _incomingOutlastsInviter = PartyManager.Instance?.IsMember(inviter.ActorNumber) ?? false;
        GameSfx.Play2D("chat_message", 0.8f, minInterval: 0.2f);
        OnInviteReceived.Raise(invite);
        ApartmentInvitePopupUI.ShowFor(invite);
    }

    private void HandlePlayerLeft(RoomPlayer player)
    {
        // An invited player who leaves frees the owner's slot without a message.
        if (player.ActorNumber == PendingOutgoingActor)
            ClearOutgoing();
        if (player.ActorNumber == _incoming?.fromActor && !_incomingOutlastsInviter)
            CloseIncoming();
    }

    private void HandleDisconnected(DisconnectCause cause) => HandleLeftRoom();

    /// <summary>
    /// Actor numbers belong to one room, so nothing kept by them may outlast it. _codeJoin is left
    /// alone, since joining by code itself changes rooms.
    /// </summary>
    private void HandleLeftRoom()
    {
        ClearOutgoing();
        CloseIncoming();
        _invitedMembers.Clear();
    }
}
