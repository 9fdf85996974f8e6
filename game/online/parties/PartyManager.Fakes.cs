/*
 * Fills the party with invented members, whose classes are kept in _fakeClasses. Each change goes
 * through RebuildMembers, which names the party DebugPartyId if there is no real one and then
 * calls AddFakes. In a real party the fakes take only the places left over.
 */
namespace Quarnby;

// Made-up members, with which a developer tries parties alone.
public sealed partial class PartyManager
{
    /// <summary>It is never published.</summary>
    public const string DebugPartyId = "DEBUG";
    /// <summary>
    /// A fake's number is this plus its index in _fakeClasses, and Kick subtracts it to find the
    /// index again.
    /// </summary>
    public const int FakeActorBase = 100_000;

    private readonly List<string> _fakeClasses = new(MaxMembers);

    public bool HasFakes => _fakeClasses.Count > 0;

    public void DebugAddFake(string? characterId)
    {
        if (string.IsNullOrEmpty(characterId))
            return;
        // One place is the player's own, so three fakes fill a party of four.
        if (_fakeClasses.Count >= MaxMembers - 1)
        {
            Toast(Loc.GetOr("party_err_full", "Пати полна"));
            return;
        }
        _fakeClasses.Add(characterId);
        RebuildMembers();
    }

    public void DebugClearFakes()
    {
        if (!HasFakes)
            return;
        _fakeClasses.Clear();
        RebuildMembers();
    }

    public string DebugStatus() =>
        HasParty ? $"{PartyId}: {MemberCount}/{MaxMembers}, лидер {LeaderActor}{(IsLeader ? " (вы)" : "")}" : "нет пати";

    private void RemoveFake(int index)
    {
        _fakeClasses.RemoveAt(index);
        RebuildMembers();
    }

    private void AddFakes()
    {
        // A debug party arrives here with an empty list, and the player must come first in it to
        // be its leader.
        if (!_members.Exists(static member => member.isSelf))
            _members.Add(Rooms.InRoom ? MemberOf(Rooms.LocalPlayer!) : OfflineSelf());
        for (var i = 0; i < _fakeClasses.Count && MemberCount < MaxMembers; i++)
            _members.Add(new(FakeActorBase + i, $"Fake_{_fakeClasses[i]}", _fakeClasses[i], 10 + (7 * i), isSelf: false) { isFake = true });
    }

    /// <summary>
    /// Number 0 equals LocalActor outside a room, so that IsLeader holds there too.
    /// </summary>
    private static Member OfflineSelf()
    {
        var name = SaveManager.Instance?.CurrentData?.playerName?.Trim();
        var nick = string.IsNullOrEmpty(name) ? Loc.GetOr("party_panel_you", "вы") : SanitizeNick(name);
        return new(0, nick, LocalCharacterId, PlayerLevelSystem.Instance?.Level ?? 0, isSelf: true);
    }
}
