/*
 * Builds the research window as a tree of elements and wires its scripts to the parts they drive.
 * Panel makes the window's own script first, then sets the status column, the board and the detail
 * column side by side. Status and Detail each put a further script on their column. Their helpers
 * take that script and fill its fields through ref and out arguments while the elements are made.
 * The layout decides no state: it builds every block and hands over the handles.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The lab's window: the board between two sheets of paper, the lab's state at the left and the entry at the right.</summary>
internal static class ResearchLabLayout
{
    /// <summary>
    /// The side columns are fixed and the board takes the rest. At a window width of 1800, two
    /// paddings and two gaps of 16 leave 1800 - 64 - 340 - 440 = 956 for it, less any inset of the
    /// window itself.
    /// </summary>
    private const float StatusWidth = 340,
        DetailWidth = 440;
    /// <summary>
    /// These counts fix the lengths of the arrays handed to the scripts, and the layout adds no
    /// rows later. The columns don't scroll, so a higher count takes its room from the blocks
    /// around it.
    /// </summary>
    private const int QueueRows = 2,
        RequirementRows = 3,
        OpensIcons = 8;

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        // The script must exist before the row below, whose parts are stored in its fields as they
        // are made. The message is set early too, as the last line reads it back.
        var ui = new Node("ResearchLabPanel").Add<ResearchLabPanelUI>();
        ui.message = ToastMessage();
        var body = Row(
                16,
                Status().Into(ref ui.labStatus).Width(StatusWidth),
                ResearchBoard.Make().Into(ref ui.treeView).Width(0).Grow(),
                Detail().Into(ref ui.detail).Width(DetailWidth)
            )
            .Padded(16)
            .But(static row => row.ExpandsHeight = true);
        var window = Window(
            "research",
            "research_tree_open_btn",
            body,
            1800,
            980,
            Row(0, Text("", 24, Theme.Text2OverWorld, FontWeight.SemiBold).Into(ref ui.progressText)).Padded(new(12, 0)),
            BalanceChip("money", out ui.moneyText),
            BalanceChip("ingot", out ui.gemsText)
        );
        // The message is held by the window and not by the body row, so it takes no width from the
        // three columns.
        return ui.Around(window.Holding(ui.message));
    }

    private static ResearchLabStatusUI Status()
    {
        // Add returns the script and not the column, so what follows sets fields on it, and the
        // children go in at the end through ui.Holding.
        var ui = Column(14).Padded(20).OnPaper().Named("Status").Add<ResearchLabStatusUI>();
        ui.permitTint = Theme.Go;
        // A delegate, so the portrait is asked for when the script calls it and not while the
        // window is being built.
        ui.scientistPicture = static () => Pictures.Of(FigureKinds.Human, ResearchLabPlot.Scientist, Photo.Portrait);
        ui.portrait = Picture(190, 190).At(Anchor.Bottom);
        // The blocks for permit, idle and running all go into the one column, and nothing is
        // hidden here. Kept gives the script the node of each, a handle on the block as a whole.
        return ui.Holding(
            Area(ui.portrait).Height(196).On(Color.Hex("#C9DBE3"), Theme.Corners.Button),
            Words("research3_lab_title", 28, Theme.Ink, FontWeight.Bold),
            Row(0, PaperChip(Theme.Text, out ui.stateChip, out ui.stateText)),
            Permit(ui).Kept(out ui.permitRoot),
            Idle(ui).Kept(out ui.idleRoot),
            Running(ui).Kept(out ui.activeRoot)
        );
    }

    private static Column Permit(ResearchLabStatusUI ui)
    {
        // G and the left shoulder also belong to the speed-up button in Running, so a press is
        // clear only while one of the two blocks is in use.
        ui.permitButton = Button(ButtonStyle.Go, 80, ButtonText().Into(ref ui.permitButtonText))
            .Named("BuyResearchPermit")
            .Keyed(Key.G, Key.GamepadLeftShoulder);
        return Column(20, Words("research_permit_hint", 20, Theme.Ink).Wrapping(7), ui.permitButton);
    }

    private static Column Idle(ResearchLabStatusUI ui) =>
        Column(
            10,
            Count("research_idle_available", out ui.availableText),
            Count("research_idle_affordable", out ui.affordableText),
            Words("research_idle_hint", 18, Theme.Ink2).Wrapping(5)
        );

    /// <summary>
    /// Width(0) drops the words' own length before Grow gives them what the number leaves. A long
    /// translation then wraps to a second line instead of pushing the number out of the row.
    /// </summary>
    private static Row Count(string key, out Label number) =>
        Row(12, Words(key, 20, Theme.Ink).Wrapping(2).Width(0).Grow(), Amount("", 36, Theme.Ink).Out(out number))
            .Padded(new(16, 0))
            .Height(72)
            .On(Theme.Page, Theme.Corners.Tile);

    private static Column Running(ResearchLabStatusUI ui)
    {
        var words = Column(
            2,
            Text("", 19, Theme.Ink, FontWeight.SemiBold).Wrapping(2).But(static t => t.LineHeight = 1.1f).Into(ref ui.activeNameText),
            Amount("", 26, Theme.Ink).Into(ref ui.activeTimeText)
        );
        var face = Row(10, Picture(64, 64).Into(ref ui.activeIcon), words.Width(0).Grow()).Padded(new(8, 0)).Height(96);
        // The whole face, icon and both texts, becomes the button, so the fields inside it are
        // filled before it is wrapped.
        ui.activeSelectButton = OnPage(face).Named("ActiveResearch");
        var price = Row(
            8,
            Words("research_speedup_btn", 20, Theme.Ink, FontWeight.SemiBold).Wrapping(2).Width(0).Grow(),
            Icon("ingot", 28, Theme.Ink),
            Amount("", 24, Theme.Ink).Into(ref ui.speedUpCostText)
        );
        ui.speedUpButton = Pressable(price.Padded(new(20, 0)).Height(64), ButtonStyle.Gold)
            .Named("SpeedUpResearch")
            .Keyed(Key.G, Key.GamepadLeftShoulder);
        ui.adSkipButton = VideoLayout.VideoButton(RewardedPointId.TimerSkip, "research_ad_skip");
        var bar = Bar(10, Theme.Progress, out ui.activeFill, Theme.Ink.WithAlpha(0.2f));
        return Column(14, ui.activeSelectButton, bar, ui.speedUpButton, ui.adSkipButton, Queue(ui).Kept(out ui.queueRoot));
    }

    private static Column Queue(ResearchLabStatusUI ui)
    {
        var queue = Column(8, Caption("").Into(ref ui.queueCaptionText));
        // The three arrays run in parallel: index i is the same queued entry in each. They are
        // allocated before the loop because it writes straight into them. Node names count from
        // one, so index 0 is "Queued1".
        ui.queueSlotButtons = new Button[QueueRows];
        ui.queueCancelButtons = new Button[QueueRows];
        ui.queueSlotNames = new Label[QueueRows];
        for (var i = 0; i < QueueRows; i++)
        {
            var name = ui.queueSlotNames[i] = Text("", 18, Theme.Ink).Wrapping(2).But(static t => t.LineHeight = 1.1f);
            var slot = ui.queueSlotButtons[i] = OnPage(Row(0, name.Width(0).Grow()).Padded(new(12, 0)).Height(52)).Named($"Queued{i + 1}");
            var cancel = ui.queueCancelButtons[i] = IconButton("cross", 52, ButtonStyle.Danger).Named($"Unqueue{i + 1}");
            queue.Holding(Row(8, slot.Width(0).Grow(), cancel));
        }
        return queue;
    }

    private static ResearchDetailUI Detail()
    {
        var ui = Column(10).Padded(20).OnPaper().Named("Detail").Add<ResearchDetailUI>();
        ui.queueTint = ui.gotoTint = Theme.Go;
        var names = Column(
            2,
            Text("", 26, Theme.Ink, FontWeight.Bold).Wrapping(3).But(static t => t.LineHeight = 1.1f).Into(ref ui.titleText),
            Text("", 18, Theme.Ink2).Into(ref ui.industryText)
        );
        // Both pictures are centred in the same 96 by 96 square and overlap. The permit icon is
        // handed out as a node, so it can be switched apart from the entry's own picture, which
        // leaves a margin of (96 - 88) / 2 = 4.
        var picture = Area(
            Picture(88, 88).At(Anchor.Centre).Into(ref ui.iconImage),
            Icon("research", 60, Theme.Ink).At(Anchor.Centre).Kept(out ui.permitIcon)
        );
        ui.actionButton = Button(ButtonStyle.Go, 72, ButtonText().Into(ref ui.actionButtonText))
            .Named("ResearchAction")
            .Keyed(Key.Space, Key.GamepadNorth);
        // Space takes up the slack, which keeps price and button at the foot of the column. The
        // hint has a fixed height of 70 and starts at the top, so the button stays put whether the
        // hint has one line or three.
        return ui.Holding(
            Row(14, picture.Size(96, 96).On(Theme.Page, Theme.Corners.Button), names.Width(0).Grow()),
            Row(8, PaperChip(Theme.Ink, out ui.kindChip, out ui.kindText), PaperChip(Theme.Text, out ui.stateChip, out ui.stateText)),
            Text("", 19, Theme.Ink).Wrapping(5).Into(ref ui.descText),
            Opens(ui),
            Requirements(ui),
            Space(),
            Terms(ui),
            ui.actionButton,
            Text("", 17, Theme.Ink2)
                .Wrapping(3)
                .Centred()
                .Height(70)
                .But(static t => t.HeightAlign = TextHeightAlign.Top)
                .Into(ref ui.hintText)
        );
    }

    private static Column Opens(ResearchDetailUI ui)
    {
        // Eight pictures of 44 with eight gaps of 1, the last before the "more" label, take 360.
        // The column is 440 - 2 * 20 = 400 wide inside, so 40 is left for that label. More or
        // wider icons would squeeze it out.
        ui.opensIcons = [.. Enumerable.Range(0, OpensIcons).Select(static _ => Picture(44, 44))];
        var pictures = Row(1).Holding(ui.opensIcons).Holding(Amount("", 18, Theme.Ink2).Into(ref ui.opensMoreText));
        return Column(2, Caption("research_opens_caption"), Text("", 17, Theme.Ink).Wrapping(4).Into(ref ui.opensText), pictures);
    }

    private static Column Requirements(ResearchDetailUI ui)
    {
        var list = Column(5, Caption("research_needs_caption"));
        // Allocated before the loop, since Need writes its mark and label directly into the array
        // elements by out.
        ui.requirementButtons = new Button[RequirementRows];
        (ui.requirementLabels, ui.requirementMarks) = (new Label[RequirementRows], new Image[RequirementRows]);
        for (var i = 0; i < RequirementRows; i++)
        {
            var row = Need(out ui.requirementMarks[i], out ui.requirementLabels[i]).Holding(Icon("right", 18, Theme.Ink2));
            list.Holding(ui.requirementButtons[i] = OnPage(row).Named($"Requirement{i + 1}"));
        }
        // The level line uses the same Need row but is not wrapped in a button and has no arrow,
        // as it leads nowhere. It and the "none" line are kept apart from the arrays, each with
        // its own handle.
        return list.Holding(
            Need(out ui.levelMark, out ui.levelText).Kept(out ui.levelRoot),
            Words("research_needs_none", 18, Theme.Ink).Kept(out ui.requirementsNone)
        );
    }

    private static Row Need(out Image mark, out Label text) =>
        Row(10, Picture(14, 14, corners: Theme.Corners.Round).Out(out mark), Text("", 18, Theme.Ink).Width(0).Grow().Out(out text))
            .Padded(new(12, 0))
            .Height(34);

    /// <summary>
    /// Both currency sprites are looked up once and given to the script, which can then swap the
    /// picture in costIcon. The price grows, so the time keeps its own width at the right.
    /// </summary>
    private static Row Terms(ResearchDetailUI ui)
    {
        (ui.moneyIcon, ui.gemsIcon) = (Icons.Get("money"), Icons.Get("ingot"));
        var cost = Column(
            0,
            Caption("research_price_caption"),
            Row(8, Icon("money", 28).Into(ref ui.costIcon), Amount("", 24).Into(ref ui.costText))
        );
        var time = Column(
            0,
            Caption("").Into(ref ui.timeLabelText),
            Row(8, Icon("timer", 26, Theme.Ink2), Amount("", 24, Theme.Ink).Into(ref ui.timeText))
        );
        return Row(12, cost.Grow().Kept(out ui.costRoot), time.Kept(out ui.timeRoot));
    }

    /// <summary>
    /// Both branches use the same size, colour and weight, so a caption looks alike whether it
    /// comes from a key or is written by a script.
    /// </summary>
    private static Label Caption(string key) =>
        key is "" ? Text("", 16, Theme.Ink2, FontWeight.Bold) : Words(key, 16, Theme.Ink2, FontWeight.Bold);

    private static Label ButtonText() => Text("", 22, Theme.Ink, FontWeight.SemiBold).Wrapping(2).Centred().Width(0).Grow();

    private static Button OnPage(Row face) => Pressable(face, ButtonStyle.Go, Theme.Corners.Tile).Quiet();

    /// <summary>
    /// Hands out the node that carries the element and returns the element in its own type, so it
    /// can end a chain without breaking it.
    /// </summary>
    private static T Kept<T>(this T element, out Node node)
        where T : Component
    {
        node = element.Node;
        return element;
    }
}
