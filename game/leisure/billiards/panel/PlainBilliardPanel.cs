using static Quarnby.PartyUiBuild;

namespace Quarnby;

/// <summary>The pool panel built in code, for a game without its layout.</summary>
public static class PlainBilliardPanel
{
    internal static BilliardPanelUI Build(Node parent)
    {
        var ui = CreateRect("BilliardPanel", parent).Spanning(0, 0, 1, 1).Hidden().Add<BilliardPanelUI>();
        var frame = CreateRect("Root", ui.Node).Spanning(0, 0, 1, 1).Add<WindowFrame>();
        var root = frame.Node;
        ui.window = frame;
        ui.touchArea = CreateImage("TouchArea", root, Color.Clear, raycast: true).Spanning(0, 0, 1, 1).Add<BilliardTouchArea>();
        ui.plates = [BuildPlate(root, 0, 0.012f, 0.3f), BuildPlate(root, 1, 0.61f, 0.905f)];
        frame.title = Text("Status", root, 26, TextMain).Spanning(0.31f, 0.91f, 0.6f, 0.99f);
        ui.timerText = Text("Timer", root, 30, Gold).Spanning(0.42f, 0.84f, 0.49f, 0.91f);
        frame.closeButton = Plain.Button("Close", root, ButtonDanger, 30, out _, "✕").Spanning(0.925f, 0.905f, 0.988f, 0.99f);
        frame.modal = root.Add<Modal>(modal => modal.CloseButton = frame.closeButton);
        (frame.group, frame.card) = (root.Add<AlphaGroup>(), root.Rect);
        BuildControls(ui, root);
        BuildStakeLayout(ui, root);
        BuildResultLayout(ui, root);
        ui.Node.IsActive = true;
        return ui;
    }

    /// <summary>Slider, spin and fine aim in their places; the finished layout dresses the same ones.</summary>
    public static void BuildControls(BilliardPanelUI ui, Node root)
    {
        ui.controlsRoot = CreateRect("Controls", root).Spanning(0, 0, 1, 1).Hidden().Node;
        ui.powerSlider = BilliardPowerSlider.Build(ui.controlsRoot, null, "").Spanning(0.93f, 0.16f, 0.985f, 0.84f);
        ui.spinWidget = BilliardSpinWidget.Build(ui.controlsRoot, null, "", size: 150, zoomSize: 360);
        ui.spinWidget.Node.Parent!.Rect.Standing(new(0.015f, 0.03f), 0, 150, 180).Pivot = default;
        ui.fineTuneWheel = BilliardFineTuneWheel.Build(ui.controlsRoot, tickCount: 40).Spanning(0.33f, 0.03f, 0.67f, 0.11f);
    }

    private static BilliardPlate BuildPlate(Node root, int index, float xMin, float xMax)
    {
        var ground = BilliardShapes.Shape($"Plate{index}", root, HudRowColor).Spanning(xMin, 0.88f, xMax, 0.99f);
        var plate = ground.Add<BilliardPlate>();
        plate.background = ground;
        plate.nameText = Plain.Text("Name", ground.Node, 24, TextMain).Spanning(0.03f, 0.56f, 0.62f, 0.97f);
        plate.groupText = Plain.Text("Group", ground.Node, 18, TextSub, Anchor.Right).Spanning(0.62f, 0.56f, 0.97f, 0.97f);
        var row = CreateRect("Balls", ground.Node)
            .Spanning(0.03f, 0.03f, 0.97f, 0.55f)
            .Add<Row>(static r => (r.Spacing, r.Align) = (6, Anchor.Left));
        plate.ballDots = [.. Enumerable.Range(0, BilliardGameState.BallsInGroup).Select(i => BuildBallSlot(row, $"Ball{i}"))];
        plate.eightBallSlot = BuildBallSlot(row, "Ball8");
        return plate;
    }

    private static Image BuildBallSlot(Row row, string name) =>
        BilliardShapes.Shape(name, row.Node, Color.White).Size(BilliardPlate.BallSlotSize, BilliardPlate.BallSlotSize).Hidden();

    private static void BuildStakeLayout(BilliardPanelUI ui, Node root)
    {
        var card = ui.stakeRoot = CreateImage("Stake", root, PanelColor, raycast: true).Spanning(0.24f, 0.2f, 0.76f, 0.8f).Hidden().Node;
        ui.stakeTitle = Text("Title", card, 36, Gold).Spanning(0.05f, 0.82f, 0.95f, 0.96f);
        ui.stakeInfo = Text("Info", card, 26, TextMain).Wrapping().Spanning(0.06f, 0.48f, 0.94f, 0.81f);
        var stake = Plain
            .Button("StakeTemplate", MakeButtonRow("Stakes", card, 0.27f, 0.45f), ButtonNeutral, 26, out var amount, "$0")
            .Grow();
        ui.stakeButtons = new(stake.Add<BilliardStakeButton>(b => (b.button, b.label) = (stake, amount)));
        var buttons = MakeButtonRow("Buttons", card, 0.05f, 0.22f);
        ui.stakeBackButton = Plain.Button("Back", buttons, ButtonNeutral, 26, out var back).Grow();
        ui.stakePlayButton = Plain.Button("Play", buttons, ButtonAccent, 30, out var play).Grow(2);
        back.Saying("billiards_leave");
        play.Saying("billiards_play");
    }

    private static void BuildResultLayout(BilliardPanelUI ui, Node root)
    {
        var card = ui.resultRoot = CreateImage("Result", root, PanelColor, raycast: true)
            .Spanning(0.28f, 0.28f, 0.72f, 0.72f)
            .Hidden()
            .Node;
        ui.resultText = Text("ResultText", card, 48, ui.winColor).Wrapping().Spanning(0.05f, 0.34f, 0.95f, 0.95f);
        var buttons = MakeButtonRow("Buttons", card, 0.06f, 0.28f);
        ui.againButton = Plain.Button("Again", buttons, ButtonAccent, 26, out ui.againLabel).Grow();
        ui.leaveButton = Plain.Button("Leave", buttons, ButtonNeutral, 26, out var leave).Grow();
        leave.Saying("billiards_leave");
    }

    private static Label Text(string name, Node parent, float size, Color color) =>
        Plain.Text(name, parent, size, color, Anchor.Centre).But(static text => text.Shadow = Theme.TextShadow);

    private static Node MakeButtonRow(string name, Node card, float yMin, float yMax) =>
        CreateRect(name, card)
            .Spanning(0.05f, yMin, 0.95f, yMax)
            .Add<Row>(static row => (row.Spacing, row.ExpandsHeight) = (14, true))
            .Node;
}
