using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>What floats in the air at a rig, and the ground on which it answers.</summary>
internal static class RigBoards
{
    private const float MetresPerUnit = 0.009f;

    private static readonly Vector3 OverJack = new(0, 7.1f, 0),
        OverTank = new(-5.4f, 5.7f, -2.8f);

    public static void AddTo(Node rig, OilRigController controller)
    {
        AddProgress(rig, controller);
        Zone(rig, "Zone", new(1.6f, 1.5f, 1.2f), new(9.4f, 3, 14)).Add<OilRigZone>(z => z.rig = controller);
        // Left of the tank, where the way in from the road ends.
        var pumpZone = Zone(rig, "PumpZone", new(-8.6f, 2, 1), new(6.4f, 4, 15));
        var text = Text("", 22, weight: FontWeight.SemiBold).Centred();
        var button = Button(ButtonStyle.Accent, 64, Icon("tank", 30), Text("", 24, weight: FontWeight.SemiBold).Out(out var caption))
            .Named("Pump");
        var board = Board(rig, "PumpBoard", OverTank, Column(12, text, button).Padded(16).OnGlass(Theme.Corners.Card, Theme.HudButton));
        board.IsActive = false;
        pumpZone.Add<RigTankPumpZone>(z =>
        {
            z.rig = controller;
            z.buttonRoot = board;
            z.pumpButton = button;
            z.pumpButtonText = caption;
            z.statusText = text;
        });
    }

    private static void AddProgress(Node rig, OilRigController controller)
    {
        var bar = Bar(18, Theme.Good, out var fill, Theme.HudButton).Size(260, 18);
        fill.FillAmount = 1;
        var slider = bar.Node.Add<Slider>(s => (s.FillArea, s.Tints, s.IsInteractable) = (fill.Rect, Tints.None, false));
        var board = Board(rig, "Progress", OverJack, bar);
        var group = board.Add<AlphaGroup>(static g => (g.Alpha, g.CatchesTaps) = (0, false));
        board.Add<OilRigWorldProgressUI>(ui =>
        {
            ui.rig = controller;
            ui.progressSlider = slider;
            ui.fillImage = fill;
            ui.canvasGroup = group;
            (ui.lowConditionColor, ui.highConditionColor) = (Theme.Attention, Theme.Good);
        });
    }

    private static Node Board(Node rig, string name, Vector3 at, Component face)
    {
        var board = new Node(name, rig) { LocalPosition = at, LocalScale = new(MetresPerUnit) };
        board.Add<Canvas>(static canvas => canvas.IsInWorld = true);
        board.Rect.Holding(face.At(Anchor.Centre));
        board.Add<ClearOfHud>();
        return board;
    }

    private static Node Zone(Node rig, string name, Vector3 centre, Vector3 size)
    {
        var zone = new Node(name, rig) { Layer = Layers.IgnoreRaycast };
        zone.AddBoxTrigger(size, centre);
        return zone;
    }
}
