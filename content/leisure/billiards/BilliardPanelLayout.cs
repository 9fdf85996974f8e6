/*
 * Builds the screen shown over a pool table: two player plates, a status line, a timer, the
 * controls, and the cards for the stake and the result. Panel makes the parts and stores them in
 * the fields of BilliardPanelUI, which works them from there. The aiming controls come from
 * PlainBilliardPanel and are only restyled here. Both cards go in last and start hidden, so the
 * table is what shows first.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The screen of a pool table. Its middle stays free for the table itself.</summary>
internal static class BilliardPanelLayout
{
    private const int Stars = 5;

    [Resource(BilliardPanelUI.LayoutResource)]
    private static Node Panel()
    {
        var ui = new Node("BilliardPanel").Add<BilliardPanelUI>();
        // A clear area over the whole screen that takes the touches meant for the table. Things
        // laid over it that are only for reading must let taps through.
        ui.touchArea = Area().Named("TouchArea").Fill().On(Color.Clear).Add<BilliardTouchArea>();
        // The numbers are fractions of the screen. The plates leave 0.31 to 0.62 free for the
        // status line, and the second ends at 0.918 to keep clear of the close button in the
        // corner.
        ui.plates = [Plate(0).Spanning(0.012f, 0.885f, 0.31f, 0.985f), Plate(1).Spanning(0.62f, 0.885f, 0.918f, 0.985f)];
        var status = OverTable("Status", 26, Theme.Text).Wrapping(2).Spanning(0.32f, 0.9f, 0.61f, 0.985f);
        ui.timerText = OverTable("Timer", 30, Theme.Gold).Spanning(0.43f, 0.85f, 0.5f, 0.9f);
        var close = IconButton("cross", 72, ButtonStyle.Glass).Named("Close").At(Anchor.TopRight, 46, 34);
        var screen = Area(ui.touchArea).Holding(ui.plates).Holding(status, ui.timerText, close).Named("Table").Fill();
        AddControls(ui, screen);
        screen.Holding(Stake(ui), Result(ui));
        // The status line is passed where other windows pass their title.
        return ui.Around(Framed(screen, status, close)).Node;
    }

    /// <summary>
    /// Words laid straight on the table: the shadow keeps them readable on any ground, and taps go
    /// through them to the touch area.
    /// </summary>
    private static Label OverTable(string name, float size, Color color) =>
        Text("", size, color, FontWeight.SemiBold)
            .Named(name)
            .Centred()
            .But(static text => (text.Shadow, text.HeightAlign, text.CatchesTaps) = (Theme.TextShadow, TextHeightAlign.Middle, false));

    /// <summary>
    /// Makes one player's plate, with a slot for each ball of a group and a separate one for the
    /// eight ball. The ground lets taps through, so the plate doesn't block the table.
    /// </summary>
    private static BilliardPlate Plate(int player)
    {
        var plate = Area().Named($"Plate{player}").Add<BilliardPlate>();
        plate.background = plate.Add<Image>(static ground => (ground.Corners, ground.CatchesTaps) = (Theme.Corners.Card, false));
        (plate.idleColor, plate.activeColor) = (Theme.HudButton, Color.Hex("#3A2F12").WithAlpha(0.92f));
        plate.noPortrait = Icons.Get("person");
        plate.nameText = Text("", 24, weight: FontWeight.SemiBold).Named("Name").Grow();
        plate.groupText = Text("", 18, Theme.Text2OverWorld).Named("Group");
        // The slots are made once and start hidden, so the plate has to show the ones it needs.
        // Their number follows BallsInGroup.
        plate.ballDots = [.. Enumerable.Range(0, BilliardGameState.BallsInGroup).Select(static i => BallSlot($"Ball{i}"))];
        plate.eightBallSlot = BallSlot("Ball8");
        var balls = Row(6).Holding(plate.ballDots).Holding(plate.eightBallSlot).Height(BilliardPlate.BallSlotSize).Named("Balls");
        var words = Column(6, Row(12, plate.nameText, plate.groupText), balls).Grow();
        // A clear picture with just a gold border, as large as the plate. Its node becomes
        // activeMark, so the mark can be switched without touching the plate's contents.
        var frame = Picture(0, 0, Color.Clear, Theme.Corners.Card).Fill().But(static f => (f.BorderWidth, f.BorderColor) = (3, Theme.Gold));
        plate.activeMark = frame.Named("ToMove").Node;
        return plate.Holding(Row(14, Portrait(84, out plate.portrait), words).Padded(new(12, 0, 18, 0)).Fill(), frame);
    }

    private static Image BallSlot(string name) => Picture(BilliardPlate.BallSlotSize, BilliardPlate.BallSlotSize).Named(name).Hidden();

    /// <summary>
    /// The face is inset by 4 on three sides and by nothing on the fourth, so the ground shows as a
    /// frame around it.
    /// </summary>
    private static Image Portrait(float size, out Image face) =>
        Picture(size, size, Theme.Neutral, Theme.Corners.Button)
            .Holding(Picture(0, 0).Named("Portrait").Fill(new(4, 4, 4, 0)).Out(out face));

    private static void AddControls(BilliardPanelUI ui, Rectangle screen)
    {
        // Must come first: it makes the slider, the wheel, the spin widget and controlsRoot that
        // the lines below restyle.
        PlainBilliardPanel.BuildControls(ui, screen.Node);
        foreach (var ground in (Image[])[ui.powerSlider.Get<Image>()!, ui.fineTuneWheel.Get<Image>()!])
        {
            (ground.Color, ground.Corners) = (Theme.HudButton, Theme.Corners.Button);
            (ground.BorderWidth, ground.BorderColor) = (1, Theme.FineLine);
        }
        foreach (var caption in (Label[])[ui.powerSlider.label!, ui.spinWidget.label!])
            (caption.Color, caption.Shadow, caption.Weight) = (Theme.Text, Theme.TextShadow, FontWeight.SemiBold);
        // Both height fractions are 0.015, so the fill begins with no height, as for a shot
        // without power.
        ui.powerSlider.fill!.Spanning(0.1f, 0.015f, 0.2f, 0.015f).Corners = Theme.Corners.Round;
        ui.fineTuneWheel.Spanning(0.33f, 0.05f, 0.67f, 0.11f);
        ui.keyHintsText = OverTable("KeyHints", 18, Theme.Text).Spanning(0.1f, 0.005f, 0.9f, 0.045f);
        // Held by the root of the controls, so the hints come and go with them.
        ui.controlsRoot.Rect.Holding(ui.keyHintsText);
    }

    /// <summary>
    /// Makes the card where a stake is chosen before the game. Its texts are empty here and are
    /// filled through the fields of the panel.
    /// </summary>
    private static Column Stake(BilliardPanelUI ui)
    {
        ui.stakeTitle = Text("", 36, Theme.Gold, FontWeight.Bold).Named("Title");
        ui.stakeStars = [.. Enumerable.Range(0, Stars).Select(static _ => Icon("star", 26))];
        ui.stakeInfo = Text("", 26).Named("Info").Wrapping(3);
        ui.stakeRewardsText = Text("", 22, Theme.Good).Named("Rewards").Wrapping(3).Grow();
        // The single button is a template; the row below holds it, and the buttons for the stakes
        // are made from it.
        ui.stakeButtons = new(StakeButton());
        ui.stakeBackButton = Button(ButtonStyle.Neutral, "billiards_leave").Named("Back").Grow();
        // Takes two shares of the spare width to the back button's one.
        ui.stakePlayButton = Button(ButtonStyle.Accent, "billiards_play", "play").Named("Play").Grow(2);
        // What is left beside the portrait: 920 less the padding of 2 × 32, the portrait's 168 and
        // the gap of 28 is 660.
        var who = Column(10, ui.stakeTitle, Row(4).Holding(ui.stakeStars), ui.stakeInfo).Width(660);
        var card = Card(
            920,
            Row(28, Portrait(168, out ui.stakePortrait), who),
            Row(16, ui.stakeRewardsText, BalanceChip("money", out ui.stakeBalanceText)).Padded(new(20, 14)).OnCard(),
            Row(14, ui.stakeButtons.Template).Named("Stakes"),
            Row(14, ui.stakeBackButton, ui.stakePlayButton)
        );
        ui.stakeRoot = card.Named("Stake").Node;
        return card;
    }

    private static BilliardStakeButton StakeButton()
    {
        var (amount, padlock) = (Amount("", 26).Named("Label"), Icon("lock", 26, Theme.Text2).Named("Locked"));
        // Three buttons of 270 with two gaps of 14 need 838 and fit into the card's inner 856; a
        // fourth would not.
        var button = Button(ButtonStyle.Neutral, 84, padlock, amount).Named("StakeOption").MinWidth(270).Grow();
        return button.Add<BilliardStakeButton>(stake => (stake.button, stake.label, stake.lockedMark) = (button, amount, padlock.Node));
    }

    /// <summary>
    /// Makes the card shown when a game ends. The marks for winning and losing stand in one row and
    /// hand over a node each, so the panel can show the one that applies.
    /// </summary>
    private static Column Result(BilliardPanelUI ui)
    {
        var (won, lost) = (Icon("trophy", 96, Theme.Gold), Icon("flag", 96, ui.loseColor));
        (ui.resultWinMark, ui.resultLoseMark) = (won.Node, lost.Node);
        ui.resultText = Text("", 48, weight: FontWeight.Bold).Named("ResultText").Centred();
        ui.resultReasonText = Text("", 24, Theme.Text2).Named("Reason").Centred();
        ui.resultRewardText = Text("", 28, weight: FontWeight.SemiBold).Named("Reward").Centred().Wrapping(3);
        // The label is kept in a field, unlike the fixed caption of the leave button, so its words
        // can change with the outcome.
        ui.againLabel = Text("", 24, weight: FontWeight.SemiBold).Named("Label");
        ui.againButton = Button(ButtonStyle.Accent, 72, ui.againLabel).Named("Again").Grow();
        ui.leaveButton = Button(ButtonStyle.Neutral, "billiards_leave").Named("Leave").Grow();
        var card = Card(
            760,
            Row(0, won, lost).Aligned(Anchor.Centre),
            Column(4, ui.resultText, ui.resultReasonText),
            ui.resultRewardText,
            Row(14, ui.leaveButton, ui.againButton)
        );
        ui.resultRoot = card.Named("Result").Node;
        return card;
    }

    /// <summary>
    /// The common frame of both cards, centred and hidden from the start. The nodes kept as
    /// stakeRoot and resultRoot are the handles by which each is shown.
    /// </summary>
    private static Column Card(float width, params ReadOnlySpan<Component?> parts) =>
        Column(22, parts).Padded(32).Width(width).At(Anchor.Centre).OnWindow().Softly().Hidden();
}
