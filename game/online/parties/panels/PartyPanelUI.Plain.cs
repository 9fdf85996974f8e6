/*
 * Builds the party window in code when there is no instance to use. Ensure returns the existing
 * instance or has Plain put a new one on the HUD, with BuildFallback filling the same public
 * fields that the rest of the class works with. ListUnder makes a heading with a list below it,
 * while PlainMember and PlainAura each make the row that a RowList is built from. Positions are
 * fixed numbers that have to add up within the 1460 by 950 card.
 */
using static Quarnby.PartyUiBuild;

namespace Quarnby;

// The plain form, for a scene without the layout.
public sealed partial class PartyPanelUI
{
    /// <summary>
    /// The heights fit their contents: the kick button has 23 + 72 + 23 = 118, the avatar 16 + 72 +
    /// 16 = 104.
    /// </summary>
    private const float MemberRowHeight = 118,
        AuraRowHeight = 104,
        RowSpacing = 10;

    /// <summary>The scene's window, or else a plain one. None without a HUD to put it on.</summary>
    public static PartyPanelUI? Ensure() => Instance ?? Plain.OnHud<PartyPanelUI>("PartyPanel", static ui => ui.BuildFallback());

    private void BuildFallback()
    {
        var card = Plain.Window(this, 1460, 950);
        subtitleText = Plain.Text("Subtitle", card, 24, TextSub).Place(30, 76, 1300, 34);
        // Has to be set before the lists and the hint, which are all placed under it.
        partyRoot = CreateRect("Lists", card).Place(24, 120, 1412, 700).Node;
        // The columns share the root's width of 1412: 756 for the members, a gap of 16, then 640
        // for the auras from 772 on.
        memberRows = new(PlainMember(ListUnder("party_panel_members", 0, 756)));
        auraRows = new(PlainAura(ListUnder("party_panel_auras", 772, 640)));
        Plain.Text("Hint", partyRoot, 20, TextSub, Anchor.TopLeft).Wrapping().Saying("party_panel_auras_hint").Place(772, 644, 640, 56);
        // Hangs on the card and not on partyRoot, since it is shown just when partyRoot is hidden.
        emptyRoot = Plain
            .Text("Empty", card, 28, TextSub, Anchor.Centre)
            .Wrapping()
            .Saying("party_panel_empty")
            .Place(80, 140, 1300, 670)
            .Node;
        inviteButton = Plain.Button("Invite", card, ButtonAccent, 26, out var inviteLabel).Place(24, 842, 420, 84);
        inviteLabel.Saying("party_panel_invite");
        leaveButton = Plain.Button("Leave", card, ButtonDanger, 26, out var leaveLabel).Place(1076, 842, 360, 84);
        leaveLabel.Saying("party_panel_leave");
    }

    private Node ListUnder(string key, float left, float width)
    {
        Plain.Text("Label", partyRoot, 20, TextSub).AsHeading().Saying(key).Place(left, 0, width, 34);
        // The list takes 40 to 640 below its heading, which leaves the hint its place from 644 to
        // the root's end at 700.
        return Plain.List(CreateRect("List", partyRoot).Place(left, 40, width, 600).Node, RowSpacing);
    }

    private static PartyMemberRowUI PlainMember(Node list)
    {
        var line = Plain.Plate("MemberRow", list, CardColor).Height(MemberRowHeight).Node;
        // The HUD column lays out the first 576 of the width, so a change there shows here as
        // well. The kick button follows at 592 and ends at 742, inside the list's 756.
        var row = PartyHudColumnUI.PlainMember(line, MemberRowHeight, 576);
        row.kickButton = Plain.Button("Kick", line, ButtonDanger, 24, out var label).Place(592, 23, 150, 72);
        label.Saying("party_panel_kick");
        return row;
    }

    private static PartyAuraRowUI PlainAura(Node list)
    {
        var line = Plain.Plate("AuraRow", list, CardColor).Height(AuraRowHeight).Node;
        var row = line.Add<PartyAuraRowUI>();
        row.group = line.Add<AlphaGroup>();
        row.frame = CreateAvatar("Avatar", line, 72, PartyManager.PartyColor, out row.portrait).Place(14, 16, 72, 72);
        row.titleText = Plain.Text("Title", line, 28, TextMain).Bold().Place(100, 8, 390, 40);
        row.descText = Plain.Text("Desc", line, 22, TextSub).Place(100, 56, 390, 38);
        row.stateText = Plain.Text("State", line, 22, PartyManager.PartyColor, Anchor.Right).Place(486, 32, 140, 40);
        return row;
    }
}
