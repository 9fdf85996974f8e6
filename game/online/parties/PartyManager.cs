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

    /// <summary>For who was cut off.</summary>
    public const float RejoinWindowSeconds = 180;

    private const float PollPeriod = 0.5f;
    private const float DissolveGraceSeconds = 6;

    public static readonly Color PartyColor = Color.Hex(PartyColorHex);

    private RefreshTimer _poll;
    private double? _aloneSince;
    private string _roomName = "";
    private Lost? _lost;

    /// <summary>All were cut off, and this player is the first one back.</summary>
    private bool _awaitsOthers;

    /// <summary>After every rebuild of the members, also one that changed nothing.</summary>
    public Signal OnPartyChanged { get; } = new();

    /// <summary>Empty without a party.</summary>
    public string PartyId { get; private set; } = "";

    /// <summary>Also when the others have left.</summary>
    public bool HasParty => PartyId.Length > 0;

    /// <summary>With somebody else.</summary>
    public bool IsInParty => HasParty && MemberCount > 1;

    /// <summary>With somebody else, or alone with an order for which the others may still come back.</summary>
    public bool IsAtWork => IsInParty || (HasRealParty && PartyOrderManager.Instance is { HasActive: true });

    /// <summary>
    /// The server has this player's membership. By then this game has heard all that an earlier leader has said, and the server refuses
    /// what he says later.
    /// </summary>
    public bool IsConfirmed { get; private set; }

    /// <summary>The room to which the others will come back too.</summary>
    public string? LostRoom => _lost is { } lost && Time.RealNow <= lost.Until ? lost.RoomName : null;

    /// <summary>One that the room knows of, and not the developer's.</summary>
    public bool HasRealParty => HasParty && PartyId != DebugPartyId;
    public bool IsLeader => HasParty && LeaderActor == LocalActor;
    public int LocalActor => Rooms.InRoom ? Rooms.LocalPlayer!.ActorNumber : 0;
    public static string LocalCharacterId => SaveManager.Instance?.CurrentData?.selectedCharacterId ?? "";

    /// <summary>What was delivered to an order is kept for as long as a member who was cut off may come back.</summary>
    private float GraceSeconds =>
        _awaitsOthers || PartyOrderManager.Instance?.Active is { completed: false, DeliveredTotal: > 0 }
            ? RejoinWindowSeconds
            : DissolveGraceSeconds;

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
        {
            Toast(Loc.GetOr("party_toast_left", "Вы покинули пати"));
            EndMembership();
        }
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

    private static void Announce(string message) => MultiplayerConnector.Announce(message);

    private void SetParty(string partyId)
    {
        PartyId = partyId;
        IsConfirmed = false;
        _aloneSince = null;
        Rooms.SetLocalProperty(MultiplayerProps.Party, HasRealParty ? PartyId : null);
        RebuildMembers();
    }

    private void DissolveWhenAlone()
    {
        if (!HasRealParty || _members.Count(static member => !member.isFake) > 1)
        {
            _aloneSince = null;
            _awaitsOthers = false;
        }
        else if (Time.RealNow - (_aloneSince ??= Time.RealNow) >= GraceSeconds)
        {
            Announce(Loc.GetOr("party_toast_dissolved", "Пати распалась"));
            PartyOrderManager.Instance?.GiveUp();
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
                Announce(Loc.GetOr("party_toast_kicked", "Вас исключили из пати"));
                EndMembership();
                break;
        }
    }

    private void HandleJoinedRoom()
    {
        var lost = LostRoom is { } room && room == Rooms.CurrentRoom?.Name ? _lost : null;
        _lost = null;
        _roomName = Rooms.CurrentRoom?.Name ?? "";
        EndHandshakes();
        CloseIncoming();
        if (lost is not null && IsAlive(lost))
        {
            Announce(Loc.GetOr("party_toast_rejoined", "Вы вернулись в пати"));
            SetParty(lost.PartyId);
            _awaitsOthers = !IsInParty;
        }
        else
            SetParty("");
    }

    /// <summary>Where nobody shows the party, it is over if a member is there, and else they are all still on their way.</summary>
    private static bool IsAlive(Lost party) =>
        Rooms.Others.Count(player => PartyOf(player) == party.PartyId) switch
        {
            0 => !Rooms.Others.Any(player => party.Companions.Contains(Settlements.UserOf(player.ActorNumber))),
            var members => members < MaxMembers,
        };

    private void HandleLeftRoom()
    {
        _lost = null;
        ResetPartyState();
    }

    private void HandleDisconnected(DisconnectCause cause)
    {
        if (HasRealParty)
            _lost = new(
                PartyId,
                _roomName,
                [.. _members.Where(static member => !member.isSelf).Select(static member => member.userId)],
                Time.RealNow + RejoinWindowSeconds
            );
        ResetPartyState();
    }

    private void ResetPartyState()
    {
        CloseIncoming();
        EndMembership();
    }

    /// <summary>Whoever else has invited this player is still waiting for the answer.</summary>
    private void EndMembership()
    {
        EndHandshakes();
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
        if (player.IsLocal && changes.TryGetValue(MultiplayerProps.Party, out var party))
            IsConfirmed = (party as string ?? "") == PartyId;
        var showsInList = changes.ContainsKey(MultiplayerProps.Character) || changes.ContainsKey(MultiplayerProps.Level);
        if (changes.ContainsKey(MultiplayerProps.Party) || (HasParty && showsInList))
            RebuildMembers();
    }

    /// <summary>The party from which this player was cut off.</summary>
    /// <param name="Companions">The others' user ids.</param>
    private sealed record Lost(string PartyId, string RoomName, string[] Companions, double Until);
}
