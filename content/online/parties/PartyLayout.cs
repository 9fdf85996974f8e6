/*
 * Builds the node trees of the party UI in code: the HUD column, the party window and the
 * invitation card. Each builder puts its UI component on a node first, then creates labels,
 * buttons and pictures and stores them in that component's fields, so that the component can fill
 * what is laid out here. Rows that repeat are handed over as one template, made by Member or Aura.
 * Avatar, Heading, Name and Notice are shared pieces, which PartyOrderLayout uses as well.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The party's column on the HUD, its window, and the card of an invitation.</summary>
internal static class PartyLayout
{
    private static readonly Color Teal = PartyManager.PartyColor;

    /// <summary>A round portrait in a frame, which is what comes back.</summary>
    public static Image Avatar(float size, out Image portrait)
    {
        // The portrait lies in a round mask, and the mask lies 3 inside the teal picture, so the
        // teal shows as a ring. Callers place the frame and fill the inner picture, which they get
        // through the out parameter.
        portrait = Picture(0, 0).Named("Portrait").Fill().But(static image => image.KeepsAspect = true);
        var disc = Picture(0, 0, Theme.TabOff, Theme.Corners.Round).Fill(3).With(static (Mask mask) => mask.ShowsImage = true);
        return Picture(size, size, Teal, Theme.Corners.Round).Named("Avatar").Holding(disc.Holding(portrait));
    }

    public static Label Heading(string key) => Words(key, 18, Theme.Text2, FontWeight.Bold).InCapitals();

    public static Label InCapitals(this Label text) => text.But(static label => label.IsUpperCase = true);

    /// <summary>Digits in a name are no amount.</summary>
    public static Label Name(float size) => Text("", size, weight: FontWeight.SemiBold).But(static label => label.GroupsDigits = false);

    public static Column InviteCard()
    {
        // The component must exist before the rest of the card, since Auras, Avatar and Bar write
        // straight into its fields through out parameters.
        var ui = Column(0).Named("PartyInvite").Add<PartyInvitePopupUI>();
        ui.membersText = Text("", 18, Theme.Text2);
        ui.bodyText = Name(22).Wrapping(3);
        var title = Words("party_invite_title", 18, Teal, FontWeight.Bold).InCapitals();
        var auras = Column(8, Auras("party_invite_you_get", out ui.youGetText), Auras("party_invite_you_give", out ui.youGiveText));
        return ui.InCard(
            Column(
                12,
                Row(10, Icon("party", 24, Teal), title.Grow(), ui.membersText),
                Row(14, Avatar(64, out ui.inviterPortrait), ui.bodyText.Grow()),
                auras.Padded(new(14, 10)).On(Theme.Card, Theme.Corners.Tile),
                Bar(6, Theme.Progress, out ui.timeFill),
                ui.Answers("Party", "party_decline")
            )
        );

        // Lowers the shared heading from 18 to 16 and leaves the text below it empty, for the
        // component to fill.
        static Column Auras(string key, out Label lines) =>
            Column(0, Heading(key).But(static h => h.FontSize = 16), Text("", 18, Theme.Good).Wrapping(4).Out(out lines));
    }

    [JoinsStrip(StripPlace.Answer)]
    private static StripEntry AcceptInStrip() => StripEntry.ForHudButton("party", "party_invite_join", "AcceptParty");

    /// <summary>
    /// The condition holds in a room even without a party, and outside a room just while there is
    /// one. The pattern is false when Instance is null, so no separate null check is needed.
    /// </summary>
    [JoinsStrip(StripPlace.Party)]
    private static StripEntry InStrip() =>
        new("party", "party_hud_title", PartyPanelUI.Toggle, static () => Rooms.InRoom || PartyManager.Instance is { HasParty: true });

    [JoinsScreen(ScreenLayer.Hud)]
    private static Rectangle HudColumn()
    {
        var ui = new Node("PartyHudColumn").Add<PartyHudColumnUI>();
        ui.titleText = Text("", 20, Teal, FontWeight.Bold).InCapitals();
        ui.leaderText = Text("", 16, Theme.Text2OverWorld).But(static t => (t.Align, t.GroupsDigits) = (TextAlign.Right, false));
        // Zero width plus Grow gives the leader's name what the icon and the title leave over, so
        // a long name does not widen the header.
        var header = Row(8, Icon("party", 20, Teal), ui.titleText, ui.leaderText.Width(0).Grow()).Padded(new(12, 0));
        ui.openButton = Pressable(header.Height(PartyHudColumnUI.HeaderHeight), ButtonStyle.Glass, Theme.Corners.Tile).Named("PartyHeader");
        // Row height, spacing and column width come from constants of PartyHudColumnUI. Change
        // them there, so that the layout and the component keep the same numbers.
        var member = Row(10).Padded(new(6, 0, 10, 0)).Height(PartyHudColumnUI.RowHeight).OnGlass();
        ui.rows = new(Member(member, avatar: 52, nameSize: 20, infoSize: 16));
        var slot = Row(0, Words("party_hud_invite_slot", 20, Teal, FontWeight.SemiBold)).Aligned(Anchor.Centre);
        ui.emptySlotButton = Pressable(slot.Height(PartyHudColumnUI.RowHeight), ButtonStyle.Glass).Named("PartyInviteSlot");
        ui.orderText = Text("", 16, Teal, FontWeight.Bold);
        ui.orderCountText = Amount("", 16);
        var order = Column(2, Row(6, ui.orderText.Grow(), ui.orderCountText), Bar(6, Teal, out ui.orderFill, Theme.BarTrackOverWorld));
        ui.orderRoot = order.Padded(new(12, 5)).Height(PartyHudColumnUI.OrderLineHeight).OnGlass(Theme.Corners.Tile).Node;
        var column = Column(PartyHudColumnUI.RowSpacing, ui.openButton, ui.rows.Template, ui.emptySlotButton, order).Named("Party");
        // The empty lambda matters for its parameter type: it adds a Mask and leaves its settings
        // alone. visualRoot is the column itself, while the component sits on the outer rectangle
        // returned below.
        ui.visualRoot = column.Width(PartyHudColumnUI.ColumnWidth).With(static (Mask _) => { }).Node.Rect;
        return ui.Node.Rect.Fill().Holding(column);
    }

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Panel()
    {
        var ui = new Node("PartyPanel").Add<PartyPanelUI>();
        ui.subtitleText = Text("", 22, Theme.Text2).But(static label => label.GroupsDigits = false);
        var member = Row(14).Padded(new(12, 0, 16, 0)).Height(104).OnCard();
        ui.memberRows = new(Member(member, avatar: 80, nameSize: 24, infoSize: 20));
        // Member leaves kickButton unset, so this template gets its own and the HUD rows have
        // none. It is added after Member has filled the line and therefore stands behind the
        // microphone.
        ui.memberRows.Template.kickButton = Button(ButtonStyle.Danger, "party_panel_kick", height: 56).Named("Kick");
        member.Holding(ui.memberRows.Template.kickButton);
        ui.auraRows = new(Aura());
        var members = Column(8, Heading("party_panel_members"), ui.memberRows.Template).Width(720);
        var hint = Words("party_panel_auras_hint", 18, Theme.Text2).Wrapping(2);
        // The widths must add up: 720 and 648 with a gap of 24 make 1392, which is the window's
        // 1440 less the padding of 24 on both sides.
        var auras = Column(8, Heading("party_panel_auras"), Column(8, ui.auraRows.Template), hint).Width(648);
        // The lists and the notice are two pages for the same space. Both go into the body and
        // both grow, and their nodes are handed over as partyRoot and emptyRoot.
        var (lists, empty) = (Row(24, members, auras).Aligned(Anchor.TopLeft).Grow(), Notice("party", Words("party_panel_empty", 24)));
        (ui.partyRoot, ui.emptyRoot) = (lists.Node, empty.Node);
        ui.inviteButton = Button(ButtonStyle.Accent, "party_panel_invite", "invite").Named("InviteFromRoom");
        ui.leaveButton = Button(ButtonStyle.Danger, "party_panel_leave", "exit").Named("LeaveParty");
        var body = Column(16, lists, empty, Row(16, ui.inviteButton, Space(), ui.leaveButton)).Padded(24);
        return ui.Around(Window("party", "party_hud_title", body, 1440, 730, ui.subtitleText));
    }

    /// <summary>Fills a page that has only one thing to say.</summary>
    public static Rectangle Notice(string icon, Label text)
    {
        var sign = Row(0, Icon(icon, 96, Teal)).Aligned(Anchor.Centre);
        // The caller's own label goes into the page, so a text set on it later shows here, as with
        // elsewhereText in PartyOrderLayout.
        return Area(Column(20, sign, text.Centred().Wrapping(4)).Width(760).At(Anchor.Centre)).Height(200).Grow();
    }

    /// <summary>
    /// Fills a line that the caller has already padded and sized. Icon sizes follow the text: with
    /// nameSize 20 and infoSize 16 the microphone is 22 and the arrow 18.
    /// </summary>
    private static PartyMemberRowUI Member(Row line, float avatar, float nameSize, float infoSize)
    {
        var row = line.Add<PartyMemberRowUI>();
        row.frame = Avatar(avatar, out row.portrait);
        row.nameText = Name(nameSize);
        row.arrow = Icon("arrow_up", infoSize + 2, Teal);
        row.infoText = Text("", infoSize, Theme.Text2OverWorld);
        row.micIcon = Icon("microphone", nameSize + 2);
        // The name column takes the leftover width, which keeps the microphone in its place
        // however long the name is.
        line.Holding(row.frame, Column(0, row.nameText, Row(6, row.arrow, row.infoText.Grow())).Width(0).Grow(), row.micIcon);
        return row;
    }

    private static PartyAuraRowUI Aura()
    {
        var line = Row(14).Padded(new(12, 0, 20, 0)).Height(90).OnCard();
        var row = line.Add<PartyAuraRowUI>();
        row.group = line.Add<AlphaGroup>();
        row.frame = Avatar(66, out row.portrait);
        row.titleText = Name(24);
        row.descText = Text("", 18, Theme.Good);
        row.stateText = Text("", 18, weight: FontWeight.SemiBold);
        line.Holding(row.frame, Column(0, row.titleText, row.descText).Grow(), row.stateText);
        return row;
    }
}
