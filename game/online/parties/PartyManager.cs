namespace Quarnby;

/// <summary>
/// The player's party, of up to four in one room. It is only an id that each member publishes: every game works out the members,
/// the leader and the auras by itself, and comes to the same result.
/// </summary>
public sealed partial class PartyManager : Manager<PartyManager>
{
    public const int MaxMembers = 4;
    public const int ProtocolVersion = MultiplayerConnector.PartyProtocolVersion;
    public const string PartyColorHex = "#46C9B5";

    /// <summary>With the inviter's party id, which may be empty, and member count.</summary>
    public const byte EvtInvite = 63;

    /// <summary>With whether it is accepted.</summary>
    public const byte EvtReply = 64;

    /// <summary>With the id of the party to join; an empty one refuses.</summary>
    public const byte EvtConfirm = 65;
    public const byte EvtKick = 66;

    private const float PollPeriod = 0.5f;
    private const float DissolveGraceSeconds = 6,
        RejoinWindowSeconds = 180;

    public static readonly Color PartyColor = Color.Hex(PartyColorHex);

    private RefreshTimer _poll;
    private double? _aloneSince;
    private string _roomName = "";
    private (string PartyId, string RoomName, double Until)? _rejoin;

    /// <summary>After every rebuild of the members, also one that changed nothing.</summary>
    public Signal OnPartyChanged { get; } = new();

    /// <summary>Empty without a party.</summary>
    public string PartyId { get; private set; } = "";

    /// <summary>Also when the others have left.</summary>
    public bool HasParty => PartyId.Length > 0;

    /// <summary>With somebody else.</summary>
    public bool IsInParty => HasParty && MemberCount > 1;

    /// <summary>One that the room knows of, and not the developer's.</summary>
    public bool HasRealParty => HasParty && PartyId != DebugPartyId;
    public bool IsLeader => HasParty && LeaderActor == LocalActor;
    public int LocalActor => Rooms.InRoom ? Rooms.LocalPlayer!.ActorNumber : 0;
    public static string LocalCharacterId => SaveManager.Instance?.CurrentData?.selectedCharacterId ?? "";

    /// <summary>What was delivered to an order is kept for as long as a member who was cut off may come back.</summary>
    private static float GraceSeconds =>
        PartyOrderManager.Instance?.Active is { completed: false, DeliveredTotal: > 0 } ? RejoinWindowSeconds : DissolveGraceSeconds;

    protected override void Created()
    {
        Listen(Rooms.JoinedRoom, HandleJoinedRoom);
        Listen(Rooms.LeftRoom, HandleLeftRoom);
        Listen(Rooms.Disconnected, HandleDisconnected);
        Listen(Rooms.PlayerLeft, HandlePlayerLeft);
        Listen(Rooms.PlayerPropertiesChanged, HandleProperties);
        Listen(Rooms.EventReceived, HandleEvent);
        Listen(LocalizationManager.OnLanguageChanged, RewordAuras);
    }

    protected override void Frame()
    {
        if (!_poll.IsDue(PollPeriod))
            return;
        EndLapsedInvitations();
        DissolveWhenAlone();
        if (_auraHudDirty)
            RefreshAuraHud();
        if (IsInParty)
            PartyHudColumnUI.Ensure();
    }

    public static string SanitizeNick(string? nick) => MultiplayerConnector.SanitizeNick(nick);

    /// <summary>Empty for one who is in no party.</summary>
    public static string PartyOf(RoomPlayer player) => player.Properties[MultiplayerProps.Party] as string ?? "";

    public void Leave()
    {
        if (HasRealParty)
            Leave(Loc.GetOr("party_toast_left", "Вы покинули пати"));
        else
            DebugClearFakes();
    }

    /// <summary>The member is gone when their own game has left.</summary>
    public bool Kick(int actorNumber)
    {
        if (!IsLeader || actorNumber == LocalActor || !TryGetMember(actorNumber, out var member))
            return false;
        if (member.isFake)
            RemoveFake(actorNumber - FakeActorBase);
        else
            Rooms.RaiseEvent(EvtKick, null, actorNumber);
        return true;
    }

    private static void Toast(string message) => MultiplayerConnector.ShowToast(message);

    private void Leave(string message)
    {
        EndHandshakes();
        Toast(message);
        SetParty("");
    }

    private void SetParty(string partyId)
    {
        (PartyId, _aloneSince) = (partyId, null);
        Rooms.SetLocalProperty(MultiplayerProps.Party, HasRealParty ? PartyId : null);
        RebuildMembers();
    }

    private void DissolveWhenAlone()
    {
        if (!HasRealParty || _members.Count(static member => !member.isFake) > 1)
            _aloneSince = null;
        else if (Time.RealNow - (_aloneSince ??= Time.RealNow) >= GraceSeconds)
        {
            Toast(Loc.GetOr("party_toast_dissolved", "Пати распалась"));
            SetParty("");
        }
    }

    private void HandleEvent(RoomEvent raised)
    {
        switch (raised.Code)
        {
            case EvtInvite when Rooms.GetPlayer(raised.Sender) is { } inviter:
                HandleInvite(inviter, raised.Content as object?[]);
                break;
            case EvtReply when raised.Sender == PendingOutgoingActor:
                HandleReply(raised.Sender, isAccepted: raised.Content is true);
                break;
            case EvtConfirm when raised.Sender == _confirmFrom:
                HandleConfirm(raised.Sender, raised.Content as string);
                break;
            case EvtKick when HasRealParty && raised.Sender == LeaderActor && !IsLeader:
                Leave(Loc.GetOr("party_toast_kicked", "Вас исключили из пати"));
                break;
        }
    }

    private void HandleJoinedRoom()
    {
        var lost = _rejoin;
        (_rejoin, _roomName) = (null, Rooms.CurrentRoom?.Name ?? "");
        EndHandshakes();
        CloseIncoming();
        if (lost is var (partyId, roomName, until) && roomName == _roomName && Time.RealNow <= until && HasSeatIn(partyId))
        {
            Toast(Loc.GetOr("party_toast_rejoined", "Вы вернулись в пати"));
            SetParty(partyId);
        }
        else
            SetParty("");

        static bool HasSeatIn(string id) => Rooms.Others.Count(player => PartyOf(player) == id) is > 0 and < MaxMembers;
    }

    private void HandleLeftRoom()
    {
        _rejoin = null;
        ResetPartyState();
    }

    private void HandleDisconnected(DisconnectCause cause)
    {
        if (HasRealParty)
            _rejoin = (PartyId, _roomName, Time.RealNow + RejoinWindowSeconds);
        ResetPartyState();
    }

    private void ResetPartyState()
    {
        EndHandshakes();
        CloseIncoming();
        SetParty("");
    }

    private void HandlePlayerLeft(RoomPlayer player)
    {
        DropInvitationsOf(player.ActorNumber);
        if (HasParty)
            RebuildMembers();
    }

    private void HandleProperties(RoomPlayer player, PropertyTable changes)
    {
        var showsInList = changes.ContainsKey(MultiplayerProps.Character) || changes.ContainsKey(MultiplayerProps.Level);
        if (changes.ContainsKey(MultiplayerProps.Party) || (HasParty && showsInList))
            RebuildMembers();
    }
}
