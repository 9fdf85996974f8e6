/*
 * Lays out title, status, progress bar and counters on one glass plate and sets it on a canvas in
 * the world, below the machine's node. The texts start empty, and the elements are handed to
 * WorkstationWorldStatusUI, which keeps hold of them.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The board that hangs in the air before a machine.</summary>
internal static class MachineLabel
{
    /// <summary>
    /// In layout units; the board's scale turns them into metres, so 460 times 0.0065 makes a plate
    /// 2.99 metres wide.
    /// </summary>
    private const float Width = 460,
        MetresPerUnit = 0.0065f;

    public static void AddTo(Node machine, Vector3 at)
    {
        var title = Text("", 32, weight: FontWeight.Bold).Centred();
        var status = Text("", 26, weight: FontWeight.SemiBold).Centred().But(static text => text.Wraps = true);
        var counters = Text("", 24, Theme.Text2OverWorld).Centred();
        var bar = Bar(12, Theme.Gold, out var fill, Theme.BarTrackOverWorld);
        var plate = Column(8, title, status, bar, counters)
            .Padded(new(20, 16))
            .Width(Width)
            .At(Anchor.Centre)
            .OnGlass(Theme.Corners.Card, Theme.Panel.WithAlpha(0.85f));

        var board = new Node("Status", machine) { LocalPosition = at, LocalScale = new(MetresPerUnit) };
        board.Add<Canvas>(static canvas => canvas.IsInWorld = true);
        board.Rect.Holding(plate);
        board.Add<ClearOfHud>();
        board.Add<WorkstationWorldStatusUI>(ui =>
        {
            (ui.titleText, ui.statusText, ui.countersText) = (title, status, counters);
            (ui.progressRoot, ui.progressFill) = (bar.Node, fill);
        });
    }
}
