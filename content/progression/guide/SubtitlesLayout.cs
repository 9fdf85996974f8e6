using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>
/// The mentor's bar, as low as the buttons of the HUD and the toast let it be, so that it covers little of the player. Before a
/// window, and in a camera shot, it moves to the lower edge.
/// </summary>
internal sealed class SubtitlesLayout : Component
{
    private const float AboveButtons = 124,
        AboveRadio = 180,
        AboveToast = 8;
    private const float UnitsInSecond = 500;

    private bool _isNew;

    private static float LowestPlace =>
        Input.IsHeldBack ? Theme.ScreenEdge
        : CarEnterExit.CurrentDrivenCar is null ? AboveButtons
        : AboveRadio;

    /// <summary>Before some windows the toast is in their header, far above.</summary>
    private static float TopOfToast =>
        HudHintToastUI.Instance?.panelRoot is { IsActive: true, Rect: { Position.Y: <= HudLayout.ToastCentre } toast }
            ? toast.Position.Y + (toast.Height * toast.Scale.Y / 2) + AboveToast
            : 0;

    [JoinsScreen(ScreenLayer.Notices)]
    private static Rectangle Bar()
    {
        var ui = new Node("Subtitles").Add<FtueSubtitles>();
        ui.portrait = Mentor.Portrait;
        ui.lineText = Text("", 24).Wrapping(3).Width(756).Named("Line");
        var bar = Row(16, Mentor.Face(88, out ui.avatar), Column(2, Mentor.Name(18), ui.lineText))
            .Padded(new(12, 8, 24, 8))
            .Width(900)
            .At(Anchor.Bottom)
            .Named("SubtitleBar")
            .On(Theme.Panel.WithAlpha(0.9f), Theme.Corners.Card, static ground => ground.Shadow = Theme.ToastShadow)
            .With(static (SubtitlesLayout _) => { })
            .Hidden();
        (ui.panel, ui.canvasGroup) = (bar.Node.Rect, bar.Add<AlphaGroup>());
        return ui.Node.Rect.Fill().Holding(Area(bar).Size(0, 0).At(Anchor.Bottom, 0, AboveButtons));
    }

    protected override void Activated() => _isNew = true;

    protected override void LateFrame()
    {
        var (place, goal) = (Node.Rect.Parent!, Math.Max(LowestPlace, TopOfToast));
        place.Position = new(0, _isNew ? goal : Maths.MoveTowards(place.Position.Y, goal, UnitsInSecond * Time.RealDelta));
        _isNew = false;
    }
}
