/*
 * Holds the list of members and answers questions about them. RebuildMembers makes the list anew
 * from the players who publish this PartyId, adds fakes, cuts it to MaxMembers and puts the leader
 * in front, then refreshes the auras and raises OnPartyChanged. Entries aren't kept up to date
 * between rebuilds, so a Member held from earlier may be stale. Position, cargo and voice are
 * looked up at the time of the call instead.
 */
namespace Quarnby;

// Who is in the party, and what is known of them.
public sealed partial class PartyManager
{
    /// <param name="nick">Safe to show.</param>
    /// <param name="characterId">As their game sent it; may be empty.</param>
    public readonly record struct Member(int actorNumber, string nick, string characterId, int level, bool isSelf)
    {
        /// <summary>Empty for one who isn't signed in.</summary>
        public string userId { get; init; } = "";
        public bool isLeader { get; init; }
        public bool isFake { get; init; }
    }

    private readonly List<Member> _members = new(MaxMembers);

    /// <summary>The leader first, then by rising actor number: who comes back after a cut has the old place.</summary>
    public IReadOnlyList<Member> Members => _members;
    public int MemberCount => _members.Count;

    /// <summary>The party's creator, or without them who has been in the room longest.</summary>
    public int LeaderActor => MemberCount > 0 ? _members[0].actorNumber : 0;
    public string LeaderNick => MemberCount > 0 ? _members[0].nick : "";

    public static CharacterData? GetCharacter(string? characterId) =>
        string.IsNullOrEmpty(characterId) ? null : CharacterBonusManager.Instance?.GetCharacterById(characterId);

    /// <summary>A class that this game doesn't know goes by its id.</summary>
    public static string ClassNameOf(string characterId) =>
        GetCharacter(characterId)?.LocalizedName ?? MultiplayerConnector.SanitizeText(characterId);

    public bool IsMember(int actorNumber) => TryGetMember(actorNumber, out _);

    public bool TryGetMember(int actorNumber, out Member member)
    {
        foreach (var one in _members)
        {
            member = one;
            if (one.actorNumber == actorNumber)
                return true;
        }
        member = default;
        return false;
    }

    public bool TryGetMemberPosition(Member member, out Vector3 position)
    {
        // A fake stands nowhere, and the player's own place is that of the car while they drive
        // one. Another member without an avatar here gives false.
        var node =
            member.isFake ? null
            : member.isSelf ? CarEnterExit.CurrentDrivenCar?.Node ?? LocalPlayerRig.PlayerTransform
            : RemoteAvatarView.FindByActor(member.actorNumber)?.Node;
        position = node?.Position ?? default;
        return node is not null;
    }

    /// <summary>Of the vehicle that they drove last.</summary>
    public bool TryGetMemberCargo(Member member, out int packs, out int capacity)
    {
        if (member.isFake)
        {
            // Invented, but steady for each number: 100000 gets a capacity of 1 × 4 + 6 = 10 and
            // 700000 % 11 = 4 packs.
            capacity = (member.actorNumber % 3 * 4) + 6;
            packs = member.actorNumber * 7 % (capacity + 1);
            return true;
        }
        if (!member.isSelf)
            return TryGetActorCargo(member.actorNumber, out packs, out capacity);
        (packs, capacity) = LocalPlayerRig.GetLastCarCargo() is { } cargo ? (cargo.CurrentCount, cargo.Capacity) : (0, 0);
        // False also when there is no last car, which gives a capacity of 0.
        return capacity > 0;
    }

    /// <summary>For any player of the room, from what they publish.</summary>
    public bool TryGetActorCargo(int actorNumber, out int packs, out int capacity)
    {
        (packs, capacity) = (0, 0);
        // Ends here for a player who is gone, or who publishes neither a driven nor a parked
        // vehicle.
        if (Rooms.GetPlayer(actorNumber)?.Properties is not { } told || VehicleIn(told) is not { Length: > 0 } vehicleId)
            return false;
        var trailerId = told[MultiplayerProps.Trailer] as string;
        // A vehicle or trailer that is missing from this game's catalogue adds 0.
        var inVehicle = GarageManager.Instance?.vehicleCatalog.FirstOrDefault(v => v.vehicleId == vehicleId)?.cargoCapacity ?? 0;
        var inTrailer = TrailerManager.Instance?.trailerCatalog.FirstOrDefault(t => t.trailerId == trailerId)?.cargoSlots ?? 0;
        capacity = Math.Max(0, inVehicle) + Math.Max(0, inTrailer);
        // The list by type goes before the plain count. Summing as long keeps large counts from
        // overflowing ahead of the clamp.
        var loaded = told[MultiplayerProps.CargoTypes] is int[] pairs
            ? PackPairs.Read(pairs).Sum(static pair => (long)pair.Count)
            : told[MultiplayerProps.Cargo] as int? ?? 0;
        // The count is the other game's word and the capacity this game's: 12 packs on 10 places
        // show as 10, and a negative count as 0.
        packs = (int)Math.Clamp(loaded, 0, capacity);
        return capacity > 0;
    }

    /// <summary>
    /// The result tells whether a voice state is known, and speaking what it is.
    /// </summary>
    public bool TryGetMemberVoice(Member member, out bool speaking)
    {
        speaking = false;
        if (member.isFake || VoiceChatManager.Instance is not { } voice)
            return false;
        if (member.isSelf)
        {
            speaking = voice.IsTransmitting;
            return true;
        }
        return Rooms.GetPlayer(member.actorNumber)?.Properties[MultiplayerProps.VoiceId] is string { Length: > 0 } voiceId
            && voice.TryGetParticipantState(voiceId, out speaking, out _);
    }

    /// <summary>
    /// A vehicle being driven goes before the parked one, which is named by the first entry of its
    /// array.
    /// </summary>
    private static string? VehicleIn(PropertyTable told) =>
        told[MultiplayerProps.Vehicle] is string { Length: > 0 } driven ? driven
        : told[MultiplayerProps.Parked] is object?[] and [string parked, ..] ? parked
        : null;

    /// <summary>
    /// Missing properties become an empty class and level 0, so a member is listed before these
    /// arrive; HandleProperties then rebuilds the list.
    /// </summary>
    private static Member MemberOf(RoomPlayer player) =>
        new(
            player.ActorNumber,
            SanitizeNick(player.Nickname),
            player.Properties[MultiplayerProps.Character] as string ?? "",
            player.Properties[MultiplayerProps.Level] as int? ?? 0,
            player.IsLocal
        )
        {
            userId = Settlements.UserOf(player.ActorNumber),
        };

    /// <summary>
    /// Must follow a change to PartyId, to the fakes or to what players publish about themselves.
    /// When five match and the player is the last of them, index 3 is removed instead of the last
    /// one, and four remain.
    /// </summary>
    private void RebuildMembers()
    {
        _members.Clear();
        // Without a room or a real party nobody is looked up, and PartyId itself is set here: to
        // the debug id with fakes, else to empty.
        if (!HasRealParty || !Rooms.InRoom)
            PartyId = HasFakes ? DebugPartyId : "";
        else
            _members.AddRange(Rooms.Players.Where(player => PartyOf(player) == PartyId).Select(MemberOf));
        if (HasFakes)
            AddFakes();
        // Confirms that crossed can let in too many. Each game then keeps itself.
        while (MemberCount > MaxMembers)
            _members.RemoveAt(MemberCount - (_members[^1].isSelf ? 2 : 1));
        PutLeaderFirst();
        // Two who invited each other have nothing left to answer.
        _members.ForEach(member => DropInvitationsOf(member.actorNumber));
        // Needs the final list, and must come before the signal so that listeners read the new
        // multipliers.
        RebuildAuras();
        OnPartyChanged.Raise();
        if (IsInParty)
            PartyHudColumnUI.Ensure();
    }

    /// <summary>
    /// "P12-K7QM" with members 5, 9 and 12 gives the order 12, 5, 9. If the id's creator isn't
    /// among them, FindIndex gives -1, Max makes that 0, and the first in the list leads.
    /// </summary>
    private void PutLeaderFirst()
    {
        if (MemberCount == 0)
            return;
        var creator = PartyIds.CreatorOf(PartyId);
        var place = Math.Max(0, _members.FindIndex(member => member.actorNumber == creator));
        var leader = _members[place];
        // Taken out before the sort, which would otherwise place the leader by number.
        _members.RemoveAt(place);
        _members.Sort(static (one, other) => one.actorNumber.CompareTo(other.actorNumber));
        _members.Insert(0, leader with { isLeader = true });
    }
}
