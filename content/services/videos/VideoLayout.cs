using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The button that offers a video, and the card that stands in for it.</summary>
internal static class VideoLayout
{
    private const float Width = 760,
        ScreenHeight = 340,
        RingRadius = 84;

    [JoinsGame]
    public static void AddTo(Scene scene) => scene.Add("RewardedPointsManager").Add<RewardedPointsManager>();

    /// <summary>Gold everywhere, so that the player knows what it asks of him. Without a key its host gives it its words.</summary>
    public static RewardedButtonUI VideoButton(RewardedPointId point, string key = "", float height = 64)
    {
        var text = Text("", 20, Theme.Ink, FontWeight.SemiBold).But(static t => (t.Wraps, t.MaxLines, t.MinFontSize) = (true, 2, 16));
        var face = Row(14, Icon("video", 30, Theme.Ink), text.Grow()).Padded(new(20, 0, 16, 0)).Height(height);
        return Pressable(face, ButtonStyle.Gold)
            .Named(point.ToString())
            .But(button => VideoMark.AddTo(button, point))
            .Add<RewardedButtonUI>(button => (button.pointId, button.label, button.labelLocKey) = (point, text, key));
    }

    // No click beside it closes it, and nothing is selected: the second half of a double click would throw the reward away.
    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Card()
    {
        var ui = new Node("VideoCard").Add<VideoCardUI>();
        ui.secondsText = Amount("", 72).Centred().Fill();
        ui.ring = TimeRing(RingRadius, 10, Theme.Gold).At(Anchor.Centre);
        var track = TimeRing(RingRadius, 10, Color.White.WithAlpha(0.12f)).At(Anchor.Centre);
        var screen = Area(track, ui.ring, ui.secondsText).Height(ScreenHeight).On(Color.Black.WithAlpha(0.55f), Theme.Corners.Card);
        var title = Words("ad_stand_in_title", 24, weight: FontWeight.Bold).But(static t => t.Wraps = true);
        var hint = Words("ad_stand_in_hint", 20, Theme.Text2).Centred().But(static t => t.Wraps = true);
        var close = Button(ButtonStyle.Neutral, "ad_stand_in_close").Named("CloseVideo");
        var card = Column(20, Row(14, Icon("video", 36, Theme.Gold), title.Grow()), screen, hint, close);
        var window = Framed(card.Padded(32).Width(Width).At(Anchor.Centre).OnWindow().Softly(), title, close);
        window.modal.KeepsArrows = true;
        return ui.Around(window.Dimming(closesBeside: false));
    }
}
