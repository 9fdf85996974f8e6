/*
 * Builds the talent window: a row of profession tabs, a scrolling list, a side panel for points
 * and purchases, and a hint line at the foot. Panel creates the main script and passes it to List
 * and Side, which fill its fields as they build. Each kind of row has its own method that makes a
 * card, puts a script on it, sets that script's fields and only then holds the elements in display
 * order. Texts and fills are left for the scripts to set.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The talents as a list: tabs on top, the rows at the left, points and purchases at the right.</summary>
internal static class TalentListLayout
{
    /// <summary>
    /// Used twice: Side takes it as its width and List keeps clear of it. Both must read the same
    /// number or the list runs under the panel.
    /// </summary>
    private const float SideWidth = 440;

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Panel()
    {
        var ui = new Node("TalentPanel").Add<TalentPanelUI>();
        ui.pointsText = Amount("", 24, Theme.Gold);
        ui.helpButton = IconButton("question").Named("Help");
        // Allocated before the tabs are made, as each Tab call writes its label into the slot of
        // its profession. The enum values must therefore run from 0 to ProfessionCount - 1, or the
        // index falls outside the array.
        ui.tabLabels = new Label[TalentManager.ProfessionCount];
        ui.tabs = Tabs(Row(12, [.. Enum.GetValues<ProfessionType>().Select(p => Tab(p, out ui.tabLabels[(int)p]))]));
        ui.hintText = Paragraph(Theme.Text2).Grow();
        ui.vipLineButton = IconButton("crown", style: ButtonStyle.Accent).Named("Vip");
        // List and side panel lie in one area rather than in a row. The list fills it but for 440
        // + 8 at the right, the panel and a gap of 8.
        var middle = Area(List(ui).Fill(new(0, 0, SideWidth + 8, 0)), Side(ui)).Grow();
        var body = Column(16, ui.tabs, middle, Row(12, ui.hintText, ui.vipLineButton).Height(56)).Padded(24);
        return ui.Around(Window("upgrade", "talent_title", body, header: [ui.pointsText, ui.helpButton]));
    }

    private static Button Tab(ProfessionType profession, out Label label)
    {
        label = Text("", 22, weight: FontWeight.SemiBold).Grow();
        var icon = Picture(52, 52).But(picture => picture.Sprite = TalentIcons.For(profession));
        return Pressable(Row(12, icon, label).Padded(new(12, 0)).Size(200, 76).Grow(), ButtonStyle.Neutral)
            .Named("Tab_" + ProfessionUtil.Id(profession));
    }

    private static ScrollView List(TalentPanelUI ui)
    {
        // Each list gets one built row as its template, and only that is placed here. Every
        // template has a column of its own, so rows of one kind stay together and in order above
        // or below the hybrids heading.
        ui.levelRow = LevelRow();
        ui.rows = new(SkillRow());
        ui.milestones = new(Milestone());
        ui.hybrids = new(HybridRow());
        var heading = Words("talent_hybrids_title", 24, Theme.Gold, FontWeight.Bold);
        return Scrolling(
            Column(8, ui.levelRow, Column(8, ui.rows.Template), Column(8, ui.milestones.Template), heading, Column(8, ui.hybrids.Template))
        );
    }

    private static Column Side(TalentPanelUI ui)
    {
        // The fixed height and the top alignment keep the confirm button in place as the summary
        // grows or shrinks.
        ui.summaryText = Text("", 20).But(static text => text.HeightAlign = TextHeightAlign.Top).Height(192);
        ui.confirmButton = Button(ButtonStyle.Accent, 72, Text("", 24, weight: FontWeight.SemiBold).Out(out ui.confirmLabel))
            .Named("Confirm");
        ui.purchases = Purchases();
        ui.bookButton = Button(ButtonStyle.Neutral, "research_tree_open_btn", "research", 56).Named("Book");
        var side = Column(8, Heading("talent_block_points"), ui.summaryText, ui.confirmButton, Space(), Heading("talent_respec_title"))
            .Holding(ui.purchases, ui.bookButton)
            .Padded(16)
            .OnCard()
            .Fill();
        // Must come after Fill, which stretches the panel over the whole area. Moving the left
        // anchor to the right edge makes the width come from ExtraSize alone, and the pivot on
        // that edge makes it reach inwards: 440 wide and still full height.
        var rect = side.Node.Rect;
        (rect.AnchorMin, rect.Pivot, rect.ExtraSize) = (new(1, 0), new(1, 0.5f), new(SideWidth, 0));
        return side;
    }

    /// <summary>
    /// The three offers are alike but for their names, and Offer gives each label back by out so
    /// that the script can write price and terms into it.
    /// </summary>
    private static TalentPurchasesUI Purchases()
    {
        var ui = Column(8).Add<TalentPurchasesUI>();
        ui.respecMoneyButton = Offer(out ui.respecMoneyLabel).Named("RespecMoney");
        ui.respecGemsButton = Offer(out ui.respecGemsLabel).Named("RespecGems");
        ui.setButton = Offer(out ui.setLabel).Named("TalentSet");
        return ui.Holding(ui.respecMoneyButton, ui.respecGemsButton, ui.setButton);
    }

    private static Label Heading(string key) => Words(key, 24, weight: FontWeight.Bold);

    private static Label Paragraph(Color color) => Text("", 18, color).But(static text => text.Wraps = true);

    private static Button Offer(out Label label) =>
        Button(ButtonStyle.Neutral, 56, Text("", 20, weight: FontWeight.SemiBold).Out(out label));

    private static TalentLevelRowUI LevelRow()
    {
        var ui = Row(16).Padded(16).OnCard().Named("LevelRow").Add<TalentLevelRowUI>();
        ui.iconImage = Picture(72, 72);
        ui.titleText = Amount().Grow();
        ui.expText = Amount("", 20);
        ui.hintText = Paragraph(Theme.Text2);
        // The column starts from a width of 200 and grows, so long hints wrap beside the icon
        // instead of widening the card.
        return ui.Holding(
            ui.iconImage,
            Column(6, Row(12, ui.titleText, ui.expText), Bar(10, Theme.Gold, out ui.fillImage), ui.hintText).Width(200).Grow()
        );
    }

    private static TalentNodeRowUI SkillRow()
    {
        var ui = Row(16).Padded(new(16, 0)).Height(96).OnCard().Named("NodeRow").Add<TalentNodeRowUI>();
        ui.iconImage = Picture(72, 72);
        ui.nameText = Amount("", 22);
        ui.badgeText = Text("", 18, Theme.Gold);
        ui.effectText = Text("", 18, Theme.Text2);
        ui.countText = Amount().Centred().Width(84);
        ui.minusButton = IconButton("minus", 64).Named("Minus");
        ui.plusButton = IconButton("plus", 64, ButtonStyle.Accent).Named("Plus");
        // Two bars on top of each other. The gold one lies inside the pending one and has a clear
        // track, so what is behind shows through. With gold at 0.3 and pending at 0.5, the pending
        // colour is seen only from 0.3 to 0.5.
        var bars = Bar(8, Theme.Line, out ui.pendingFillImage).Holding(Bar(8, Theme.Gold, out ui.fillImage, Color.Clear).Fill());
        var about = Column(4, Row(10, ui.nameText, ui.badgeText), ui.effectText, bars).Grow();
        return ui.Holding(ui.iconImage, about, ui.minusButton, ui.countText, ui.plusButton);
    }

    private static TalentMilestoneUI Milestone()
    {
        var ui = Column(10).Padded(16).OnCard().Named("Milestone").Add<TalentMilestoneUI>();
        ui.titleText = Amount("", 24, Theme.Gold).Grow();
        ui.stateText = Text("", 18, Theme.Text2);
        ui.optionA = Option().Named("OptionA");
        ui.optionB = Option().Named("OptionB");
        // The group sits on the card's own node, so one alpha value covers the title and both
        // options.
        ui.group = ui.Add<AlphaGroup>();
        return ui.Holding(Row(12, ui.titleText, ui.stateText), Row(12, ui.optionA, ui.optionB));
    }

    private static TalentOptionUI Option()
    {
        var ui = Row(12).Padded(new(12, 0)).Size(400, 144).Grow().Add<TalentOptionUI>();
        // Behind the words, which stay readable when it can't be pressed.
        ui.button = Pressable(Area().At(Anchor.Centre).Fill(), ButtonStyle.Neutral).Named("Choose");
        // Has no colour until the script gives it one. Like the button it is stretched over the
        // whole card and takes no place in the row.
        ui.chosenTint = Picture(0, 0, Color.Clear, Theme.Corners.Button).At(Anchor.Centre).Fill();
        ui.iconImage = Picture(56, 56);
        ui.nameText = Amount("", 22);
        ui.descText = Paragraph(Theme.Text2OverWorld);
        // The order is also the drawing order: button at the back, then the tint over it, then
        // icon and words. With the tint after the words, it would colour them as well.
        return ui.Holding(ui.button, ui.chosenTint, ui.iconImage, Column(2, ui.nameText, ui.descText).Width(200).Grow());
    }

    private static TalentHybridRowUI HybridRow()
    {
        var ui = Row(16).Padded(new(12, 12, 16, 12)).OnCard().Named("HybridRow").Add<TalentHybridRowUI>();
        // A narrow strip at the left edge that starts in the neutral track colour until the script
        // tints it.
        ui.accentImage = Picture(6, 56, Theme.BarTrack, Theme.Corners.Round);
        ui.iconImage = Picture(56, 56);
        ui.nameText = Amount("", 22);
        ui.descText = Paragraph(Theme.Text2);
        // A fixed width makes the states line up from row to row, whatever the length of the name
        // and description.
        ui.stateText = Paragraph(Theme.Text2).Centred().Width(300);
        ui.group = ui.Add<AlphaGroup>();
        return ui.Holding(ui.accentImage, ui.iconImage, Column(2, ui.nameText, ui.descText).Width(200).Grow(), ui.stateText);
    }
}
