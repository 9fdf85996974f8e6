using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The talent window: the board at the left, two sheets of paper at the right.</summary>
internal static class TalentTreeLayout
{
    private const float SideWidth = 470;

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("TalentTreePanel").Add<TalentTreePanelUI>();
        ui.message = ToastMessage();
        var left = Column(12, TalentBoard.Make().Into(ref ui.treeView).Grow(), Retraining(ui)).Width(0).Grow();
        var right = Column(12, Detail().Into(ref ui.detail).Grow(), Points(ui)).Width(SideWidth);
        var body = Row(16, left, right).Padded(16).But(static row => row.ExpandsHeight = true);
        var window = Window(
            "star",
            "talent_title",
            body,
            1800,
            980,
            Row(0, Text("", 24, Theme.Text2OverWorld, FontWeight.SemiBold).Into(ref ui.levelText)).Padded(new(12, 0)),
            BalanceChip("money", out ui.moneyText),
            BalanceChip("ingot", out ui.gemsText),
            IconButton("question").Named("TalentHelp").Into(ref ui.helpButton)
        );
        return ui.Around(window.Holding(ui.message));
    }

    private static TalentPurchasesUI Retraining(TalentTreePanelUI panel)
    {
        var ui = panel.purchases = Row(12).Add<TalentPurchasesUI>();
        return ui.Holding(
            Wide("undo", Text("").Into(ref ui.respecMoneyLabel)).Named("RespecMoney").Into(ref ui.respecMoneyButton),
            Wide("ingot", Text("").Into(ref ui.respecGemsLabel)).Named("RespecGems").Into(ref ui.respecGemsButton),
            Wide("layers", Text("").Into(ref ui.setLabel)).Named("TalentSet").Into(ref ui.setButton),
            Wide("research", Words("research_tree_open_btn")).Named("ToResearch").Into(ref panel.researchButton)
        );
    }

    private static Button Wide(string icon, Label label) =>
        Button(ButtonStyle.Neutral, 56, Icon(icon, 24), label.But(static l => (l.Wraps, l.MaxLines, l.LineHeight) = (true, 2, 1.1f)))
            .Width(0)
            .Grow();

    private static Column Points(TalentTreePanelUI ui)
    {
        ui.pendingText = Paragraph(18, Theme.InkWarning, FontWeight.SemiBold).MinHeight(26);
        ui.vipLineButton = ui.pendingText.Add<Button>();
        ui.confirmLabel = Text("", 24, Theme.Ink, FontWeight.SemiBold);
        ui.confirmButton = Button(ButtonStyle.Go, 64, ui.confirmLabel).Named("ConfirmTalents").Keyed(Key.C, Key.GamepadWest);
        ui.resetButton = PaperButton(Icon("undo", 28, Theme.Ink), 64).Named("DropStaged").Keyed(Key.X, Key.GamepadSelect);
        return Column(
                4,
                Amount("", 24, Theme.Ink).Into(ref ui.freeText),
                Text("", 18, Theme.Ink2).Into(ref ui.pointsText),
                ui.pendingText,
                Row(12, ui.resetButton.Width(80), ui.confirmButton.Grow()).Padded(new(0, 10, 0, 0))
            )
            .Padded(20)
            .OnPaper();
    }

    private static TalentTreeDetailUI Detail()
    {
        var sheet = Column(12).Padded(20).OnPaper().Named("Detail");
        var ui = sheet.Add<TalentTreeDetailUI>();
        ui.gotoTint = Theme.Go;
        var names = Column(
            2,
            Paragraph(28, Theme.Ink, FontWeight.Bold).Into(ref ui.titleText),
            Paragraph(18, Theme.Ink2).Into(ref ui.branchText)
        );
        ui.titleText.LineHeight = 1.1f;
        ui.actionButtonText = Text("", 22, Theme.Ink, FontWeight.SemiBold);
        ui.actionButton = Button(ButtonStyle.Go, 56, ui.actionButtonText).Named("TalentAction").Keyed(Key.Space, Key.GamepadNorth);
        sheet.Holding(
            Row(16, Picture(88, 88).Into(ref ui.iconImage), names.Width(0).Grow()),
            Row(8, PaperChip(Theme.Ink, out ui.kindChip, out ui.kindText), PaperChip(Theme.Text, out ui.stateChip, out ui.stateText)),
            Paragraph(20, Theme.Ink).Into(ref ui.descText),
            Paragraph(18, Theme.Ink2).But(static text => text.UsesTags = true).Into(ref ui.extraText),
            Gauge(out ui.barARoot, out ui.barALabel, out ui.barAFill),
            Gauge(out ui.barBRoot, out ui.barBLabel, out ui.barBFill),
            Space(),
            Paragraph(18, Theme.Ink2).Into(ref ui.hintText),
            Stepper(ui),
            ui.actionButton
        );
        return ui;
    }

    private static Column Stepper(TalentTreeDetailUI ui)
    {
        ui.minusButton = PaperButton(Icon("minus", 26, Theme.Ink), 64).Named("LessPoints").Keyed(Key.Q, Key.GamepadLeftShoulder);
        ui.plusButton = Button(ButtonStyle.Go, 64, Icon("plus", 26, Theme.Ink)).Named("MorePoints").Keyed(Key.E, Key.GamepadRightShoulder);
        ui.plusFiveButton = Button(ButtonStyle.Go, 64, Amount("+5", 24, Theme.Ink)).Named("FivePoints");
        ui.maxButton = Button(ButtonStyle.Go, 64, Words("talent_tree_btn_max", 22, Theme.Ink, FontWeight.Bold)).Named("AllPoints");
        var buttons = Row(10, ui.minusButton.Grow(), ui.plusButton.Grow(), ui.plusFiveButton.Grow(), ui.maxButton.Grow());
        var stepper = Column(14, Text("", 20, Theme.InkWarning, FontWeight.SemiBold).Height(28).Into(ref ui.pendingText), buttons);
        ui.stepperRoot = stepper.Node;
        return stepper;
    }

    private static Button PaperButton(Image face, float height) => Button(ButtonStyle.Go, height, face).Quiet();

    private static Label Paragraph(float size, Color color, FontWeight weight = FontWeight.Medium) =>
        Text("", size, color, weight).But(static text => text.Wraps = true);

    private static Label MinHeight(this Label label, float height) => label.But(l => l.Node.GetOrAdd<LayoutItem>().MinHeight = height);

    private static Column Gauge(out Node root, out Label label, out Image fill)
    {
        var gauge = Column(
            4,
            Text("", 18, Theme.Ink, FontWeight.SemiBold).Out(out label),
            Bar(10, Theme.Progress, out fill, Theme.Ink.WithAlpha(0.3f))
        );
        root = gauge.Node;
        return gauge;
    }
}
