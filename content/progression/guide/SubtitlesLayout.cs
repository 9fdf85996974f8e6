using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The mentor's bar. Nothing covers it; before a window, and in a camera shot, it moves to the lower edge.</summary>
internal sealed class SubtitlesLayout : Component
{
    private const float AboveToast = 230;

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
        return ui.Node.Rect.Fill().Holding(Area(bar).Size(0, 0).At(Anchor.Bottom, 0, AboveToast));
    }

    protected override void LateFrame()
    {
        var place = Node.Rect.Parent!;
        place.Position = new(0, Input.IsHeldBack ? Theme.ScreenEdge : AboveToast);
    }
}
