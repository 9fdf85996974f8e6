/*
 * Builds the talent window in code and fills in the fields TalentPanelUI works with. AddWindow
 * comes first, since the card it returns holds the tabs, the list, the side column and the hint.
 * Each step places its widgets by fixed sizes and stores them on the panel; BuildLayout attaches
 * the result to its parent at the end. Nothing here reads the player's talents: the texts and
 * states that depend on them come from the panel's own refresh.
 */
namespace Quarnby;

/// <summary>The list of talents, for a scene that has no layout for it.</summary>
internal static class PlainTalentPanel
{
    /// <summary>
    /// The sizes depend on each other: the list ends at 36 + 760 = 796 and the side column starts
    /// at 1180 - 36 - 328 = 816, leaving a gap of 20. The body ends at 176 + 519 = 695, just above
    /// the hint at 699.
    /// </summary>
    private const float CardW = 1180,
        CardH = 745,
        Margin = 36,
        ListW = 760,
        BodyTop = 176,
        BodyHeight = 519,
        SideW = 328;

    public static TalentPanelUI BuildLayout(Node parent)
    {
        var ui = new Node("TalentPanel").Add<TalentPanelUI>();
        var card = AddWindow(ui);
        AddTabs(ui, card);
        AddList(ui, card);
        AddSide(ui, card);
        AddHint(ui, card);
        // Attached last, so the panel joins its parent with its widget references already
        // assigned.
        parent.Rect.Holding(ui.Fill());
        return ui;
    }

    private static Node AddWindow(TalentPanelUI ui)
    {
        // The backdrop starts hidden and holds the card, so showing or hiding it takes the whole
        // window along.
        var backdrop = PartyUiBuild.CreateImage("Backdrop", ui.Node, Theme.Dim, raycast: true).Fill().Hidden().Node;
        var card = PartyUiBuild.CreateImage("Card", backdrop, Theme.Panel, raycast: true).At(Anchor.Centre).Size(CardW, CardH).Node;
        card.Add<PanelWidthFitter>();
        card.Add<OpensSoftly>();
        var header = Plain.Plate("Header", card, Theme.Header).Place(0, 0, CardW, 84).Node;
        ui.pointsText = Plain.Text("Points", header, 22, Theme.Gold).Place(416, 24, 520, 36);
        ui.helpButton = Plain.Button("Help", header, Theme.Neutral, 28, out _, "?").Place(1022, 14, 56, 56);

        var window = ui.window = backdrop.Add<WindowFrame>();
        window.card = card.Rect;
        window.title = Plain.Text("Title", header, 34, Theme.Text).AsHeading().Saying("talent_title").Place(96, 18, 300, 48);
        window.closeButton = Plain.Button("Close", header, PartyUiBuild.ButtonDanger, 30, out _, "×").Place(1088, 14, 56, 56);
        window.group = backdrop.Add<AlphaGroup>();
        // The modal needs the close button, and the tap handler below needs the modal, so these
        // have to be created in this order.
        window.modal = backdrop.Add<Modal>(modal => modal.CloseButton = window.closeButton);
        backdrop.Add<ClosesOnTap>(tap => tap.Window = window.modal);
        return card;
    }

    private static void AddTabs(TalentPanelUI ui, Node card)
    {
        ui.tabs = card.Add<TabBar>();
        ui.tabLabels = new Label[TalentManager.ProfessionCount];
        foreach (var profession in Enum.GetValues<ProfessionType>())
        {
            var tab = Plain.Button("Tab_" + ProfessionUtil.Id(profession), card, Theme.Card, 18, out var label);
            // A step of 279.5 with a width of 269.5 leaves 10 between tabs, and the fourth ends at
            // 874.5 + 269.5 = 1144, level with the right margin. Tabs are added in enum order
            // because the panel casts the selected position to a profession.
            ui.tabs.tabs.Add(tab.Place(Margin + (279.5f * (int)profession), 96, 269.5f, 64));
            ui.tabLabels[(int)profession] = label.AsHeading().Wrapping();
            Plain.Icon(tab.Node).Place(14, 14, 36, 36).ShowOrHide(TalentIcons.For(profession));
            Plain.Plate("Accent", tab.Node, ProfessionUtil.ColorOf(profession)).Place(0, 59, 269.5f, 5);
        }
    }

    private static void AddList(TalentPanelUI ui, Node card)
    {
        // Invisible but still hit by raycasts, so the list's area takes pointer input between the
        // rows as well.
        var list = PartyUiBuild.CreateImage("List", card, Color.Clear, raycast: true).Place(Margin, BodyTop, ListW, BodyHeight).Node;
        var content = Stack("Content", list);
        PartyUiBuild.TopStrip(content.Rect, 0);
        // The content grows with its rows, which gives the scroll view its range; the mask cuts
        // off what lies outside the list.
        content.Rect.FitsHeight = true;
        list.Add<Mask>();
        list.Add<ScrollView>(view => view.Content = content.Rect);

        var font = PartyUiBuild.Font;
        // Each list gets a stack of its own, and the order of these calls is the order on screen:
        // skills, milestones, the header, hybrids.
        ui.rows = new(TalentNodeRowUI.Build(Stack("Skills", content), font, ListW));
        ui.milestones = new(TalentMilestoneUI.Build(Stack("Milestones", content), font, ListW));
        Plain.Text("HybridsHeader", content, 20, Theme.Gold).AsHeading().Saying("talent_hybrids_title").Height(44);
        ui.hybrids = new(TalentHybridRowUI.Build(Stack("Hybrids", content), font, ListW));
        // Built from the skill row's template, so it has to come after rows; the next line then
        // moves it to the top of the content.
        ui.levelRow = TalentLevelRowUI.Build(content, ui.rows.Template, font);
        ui.levelRow.Node.SiblingIndex = 0;

        static Node Stack(string name, Node parent) => PartyUiBuild.MakeVerticalList(PartyUiBuild.CreateRect(name, parent), 10, 0).Node;
    }

    private static void AddSide(TalentPanelUI ui, Node card)
    {
        // Tops and heights below are set by hand, without a layout to push things apart: the last
        // button ends at 454 + 44 = 498 of 519, so a taller element means moving those under it.
        var side = Plain.Plate("Side", card, Theme.Card).Place(CardW - Margin - SideW, BodyTop, SideW, BodyHeight).Node;
        Across(Plain.Text("PointsTitle", side, 18, Theme.Text).AsHeading().Saying("talent_block_points"), 10, 26);
        ui.summaryText = Across(Plain.Text("Summary", side, 15, Theme.Text, Anchor.TopLeft).Wrapping(), 40, 150);
        ui.confirmButton = Across(Plain.Button("Confirm", side, Theme.Gold, 19, out ui.confirmLabel), 196, 56);
        ui.confirmLabel.AsHeading().Color = Theme.Ink;
        Across(Plain.Text("RespecTitle", side, 18, Theme.Text).AsHeading().Saying("talent_respec_title"), 262, 26);

        var buys = ui.purchases = side.Add<TalentPurchasesUI>();
        buys.respecMoneyButton = Across(Plain.Button("RespecMoney", side, Theme.Neutral, 15, out buys.respecMoneyLabel), 292, 44);
        buys.respecGemsButton = Across(Plain.Button("RespecGems", side, Theme.Neutral, 15, out buys.respecGemsLabel), 342, 44);
        buys.setButton = Across(Plain.Button("Set", side, Theme.Neutral, 15, out buys.setLabel), 398, 44);
        ui.bookButton = Across(Plain.Button("Book", side, PartyUiBuild.ButtonAccent, 14, out var book), 454, 44);
        book.Saying("research_tree_open_btn");

        // Leaves 16 on both sides, which makes each element 328 - 32 = 296 wide, and returns the
        // element so that it can be stored in the same statement.
        static T Across<T>(T element, float top, float height)
            where T : Component => element.Place(16, top, SideW - 32, height);
    }

    private static void AddHint(TalentPanelUI ui, Node card)
    {
        ui.hintText = Plain.Text("Hint", card, 13, Theme.Text2).Wrapping().Place(66, 699, 1078, 38);
        // A clear button laid over the whole hint makes the text itself pressable; RefreshHint
        // shows it only when there is a source to open.
        ui.vipLineButton = Plain.Button("Vip", ui.hintText.Node, Color.Clear, 13, out _).Fill();
    }
}
