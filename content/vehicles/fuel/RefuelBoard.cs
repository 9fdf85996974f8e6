using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The board above a vehicle that is being refuelled.</summary>
internal static class RefuelBoard
{
    private const float Width = 420,
        MetresPerUnit = 0.006f;

    [JoinsGame]
    public static void AddTo(Scene scene)
    {
        var status = Text("", 24, weight: FontWeight.SemiBold);
        var litres = Text("", 24, weight: FontWeight.Bold);
        var plate = Column(12, Row(10, Icon("fuel", 28), status.Grow(), litres), Bar(12, Theme.Good, out var fill, Theme.BarTrackOverWorld))
            .Padded(new(20, 16))
            .Width(Width)
            .At(Anchor.Centre)
            .OnGlass(Theme.Corners.Card, Theme.HudButton)
            .Named("Root");
        var board = scene.Add("RefuelProgress");
        board.Add<Canvas>(static canvas => canvas.IsInWorld = true);
        board.Rect.Holding(plate);
        board.Add<ClearOfHud>();
        board.LocalScale = new(MetresPerUnit);
        board.Add<RefuelProgressWorldUI>(ui =>
        {
            ui.uiRoot = plate.Node;
            ui.progressBar = fill;
            ui.litersText = litres;
            ui.statusText = status;
        });
    }
}
