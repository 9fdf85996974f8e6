/*
 * Shows the party window and keeps it current while it is open. Open and OnPartyChanged lead to
 * ShowParty, which rebuilds the lists and sets the buttons, then ends in Refresh. Frame calls
 * Refresh alone every quarter of a second, for what changes without a party event: each member's
 * distance, cargo and voice, and the number of players in the room. Both share _room, which
 * decides whether the subtitle is written again.
 */
namespace Quarnby;

/// <summary>The party's window: its members, the auras of all classes, inviting and leaving.</summary>
public sealed partial class PartyPanelUI : WindowPanel<PartyPanelUI>
{
    private const float RefreshPeriod = 0.25f;

    public Label subtitleText = null!;

    /// <summary>Both lists with their labels and the hint.</summary>
    public Node partyRoot = null!;
    public Node emptyRoot = null!;
    public RowList<PartyMemberRowUI> memberRows = null!;
    public RowList<PartyAuraRowUI> auraRows = null!;
    public Button inviteButton = null!;
    public Button leaveButton = null!;

    private readonly List<string> _activeClasses = new(PartyManager.MaxMembers);
    private RefreshTimer _refresh;
    private Shown<(int Count, int Limit)> _room;

    public Label titleText => window.title;

    protected override void Prepare()
    {
        Listen(inviteButton.Clicked, OnInviteClicked);
        Listen(leaveButton.Clicked, OnLeaveClicked);
    }

    /// <summary>
    /// Heard only while the window is open; Open calls ShowParty itself to catch up on what
    /// happened before.
    /// </summary>
    protected override void ListenWhileOpen(Subscriptions events) => events.Listen(PartyManager.Instance?.OnPartyChanged, ShowParty);

    protected override void Frame()
    {
        if (IsOpen && _refresh.IsDue(RefreshPeriod))
            Refresh();
    }

    public static void Toggle()
    {
        if (Ensure() is { } panel)
            panel.Toggle(panel.Open);
    }

    public void Open()
    {
        ShowWindow();
        ShowParty();
        // Comes after ShowParty, which decides whether the invite button can be used.
        StartKeysAt(inviteButton.IsInteractable ? inviteButton : closeButton);
    }

    private void ShowParty()
    {
        var party = PartyManager.Instance;
        var isInParty = party is { IsAtWork: true };
        (partyRoot.IsActive, emptyRoot.IsActive) = (isInParty, !isInParty);
        // Also for one who is left alone with an order, and doesn't want to wait for the others.
        leaveButton.Node.IsActive = party is { HasParty: true };
        // Inviting is open to one who has no party yet and to a leader, as long as a place is
        // free. A missing PartyManager matches neither and disables the button.
        inviteButton.IsInteractable = party is ({ HasParty: false } or { IsLeader: true }) and { MemberCount: < PartyManager.MaxMembers };
        titleText.Text = isInParty
            ? Loc.GetOr("party_panel_title", "Пати {0}/{1}", party!.MemberCount, PartyManager.MaxMembers)
            : Loc.GetOr("party_hud_title", "Пати");
        // Sets the number of rows and makes them forget what they showed; Refresh at the end fills
        // them in.
        memberRows.Show(isInParty ? party!.Members : [], static (row, _) => row.ResetState());
        // Has to run before the aura rows, which look up their class in this list to tell whether
        // it is active.
        party?.GetAuraClasses(_activeClasses);
        var classes = isInParty ? CharacterBonusManager.Instance?.allCharacters : null;
        auraRows.Show(
            classes?.Where(static character => character.HasPartyAura) ?? [],
            (row, character) => row.Show(character, _activeClasses.Contains(character.characterId))
        );
        // The leader may have changed while the room's numbers stayed the same, so the comparison
        // is cleared to have the subtitle written anew.
        _room = default;
        Refresh();
    }

    private void Refresh()
    {
        var (party, connector) = (PartyManager.Instance, MultiplayerConnector.Instance);
        // The rows and the party can differ in number between two events, so both bound the loop.
        // Without a party the comparison with null is false and no row is touched.
        for (var i = 0; i < memberRows.Count && i < party?.MemberCount; i++)
            memberRows[i].Show(party.Members[i], party, nameWithClass: true);
        var (count, limit) = (connector?.RoomPlayerCount ?? 0, connector?.RoomMaxPlayers ?? 0);
        if (!_room.Changes((count, limit)))
            return;
        // A limit of 0 means that no room is known, and the subtitle then has the leader's line at
        // most.
        var room = limit > 0 ? Loc.GetOr("party_panel_room", "комната {0}/{1}", count, limit) : null;
        var leader = party is { IsAtWork: true } ? PartyHudColumnUI.LeaderLine(party) : null;
        subtitleText.Text = Loc.Join(" · ", new[] { room, leader }.OfType<string>());
    }

    private void OnInviteClicked()
    {
        Close();
        RoomPlayersPanelUI.Toggle(PartyUiBuild.ResolveFrontCanvas());
    }

    private void OnLeaveClicked()
    {
        PartyManager.Instance?.Leave();
        Close();
    }
}
