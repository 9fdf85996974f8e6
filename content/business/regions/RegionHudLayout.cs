/*
 * Builds the region's HUD row and the toast of a reached tier, and lends its two-layer bar and
 * live dot to the region's window. Widget and Toast follow one pattern: the component sits on an
 * outer node that fills the screen, its fields are bound to the parts, and the visible part is
 * held inside. That part can then be hidden without hiding the component's own node.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The regional goal over the world: its row beside the minimap, and the toast of a tier.</summary>
internal static class RegionHudLayout
{
    /// <summary>Below the profession's pill and the stock.</summary>
    private const float Top = 156;

    /// <summary>Ends before the news toast begins. The left column has no room for one more row.</summary>
    private const float WidgetWidth = 284;

    [JoinsScreen(ScreenLayer.Hud)]
    public static Rectangle Widget()
    {
        var ui = new Node("RegionHud").Add<RegionMiniWidgetUI>();
        ui.regionIcon = Icon(QuarnbyBasin.IconName, 34);
        ui.regionShortNameText = Text("", 18, weight: FontWeight.SemiBold);
        ui.percentText = Amount("", 18);
        (ui.timerLabelText, ui.timerValueText) = (Text("", 16, Theme.Text2OverWorld), Amount("", 18, Theme.Gold));
        // Both fills are images, so swapping them would still compile: barOthersFill takes the
        // layer of the total and barPlayerFill the gold one over it.
        var bar = TwoLayerBar(6, out ui.barOthersFill, out ui.barPlayerFill);
        var progress = Column(3, Row(8, ui.regionShortNameText.Grow(), ui.percentText), bar).Grow();
        // Grows into the same stretch of the row as the progress; it starts hidden, so the two do
        // not begin by sharing the width.
        var timer = Column(-2, ui.timerLabelText, ui.timerValueText).Grow();
        (ui.barRoot, ui.timerRoot) = (progress.Node, timer.Hidden().Node);
        ui.regionIcon.Holding(LiveDot(out ui.liveDot).PaintedApart().At(Anchor.TopRight, -6, -4));
        var row = Row(8, ui.regionIcon, progress, timer, RegionInboxLayout.WidgetButton(ui.Node))
            .Padded(new(8, 0))
            .Size(WidgetWidth, 52)
            .At(Anchor.TopLeft, HudLayout.BesideMinimap, Top)
            .With(static (TakesMinimapsPlace _) => { })
            .Named("RegionWidget")
            .With(static (HudNewcomer part) => part.id = FtueNeedHints.HudRegion);
        ui.clickButton = Pressable(row, ButtonStyle.Glass).Hidden();
        ui.widgetRoot = row.Node;
        return ui.Node.Rect.Fill().Holding(row);
    }

    [JoinsScreen(ScreenLayer.Notices)]
    public static Rectangle Toast()
    {
        var ui = new Node("RegionToaster").Add<RegionTierAchievedToastUI>().With(static (GivesWayToWindows _) => { });
        ui.accentBar = Picture(6, 60, corners: Theme.Corners.Round);
        (ui.titleText, ui.descriptionText) = (Amount(""), Text("", 20, Theme.Text2OverWorld));
        var toast = Row(14, ui.accentBar, Icon(QuarnbyBasin.IconName, 52), Column(0, ui.titleText, ui.descriptionText))
            .Padded(new(12, 12, 28, 12))
            .At(Anchor.Top, 0, Top)
            .Named("RegionToast")
            .On(Theme.Panel, Theme.Corners.Card, static ground => ground.Shadow = Theme.ToastShadow)
            .With(static (KeepsBelow below) => below.FindOther = NoticeAbove);
        (ui.toastRoot, ui.canvasGroup) = (toast.Node, toast.Add<AlphaGroup>());
        return ui.Node.Rect.Fill().Holding(toast.Hidden());
    }

    /// <summary>The player's share in gold over the region's total.</summary>
    public static Image TwoLayerBar(float height, out Image total, out Image own)
    {
        // With an amount of 0 no gold shows until the holder of this image raises it.
        own = Picture(0, 0, Theme.Gold, Theme.Corners.Round).Named("Own").Fill();
        (own.FillKind, own.FillAmount) = (ImageFill.Bar, 0);
        return Bar(height, Theme.Progress, out total, Theme.BarTrackOverWorld).Holding(own);
    }

    public static Rectangle LiveDot(out UILivePulse pulse)
    {
        // A dot of 10 in a square of 18 leaves 4 free on each side.
        var dot = Picture(10, 10, RegionColors.Online, Theme.Corners.Round).Named("LiveDot").At(Anchor.Centre);
        pulse = dot.Add<UILivePulse>();
        return Area(dot).Size(18, 18);
    }

    /// <summary>
    /// Looks both up at each call, as either may be absent. News wins while it is on view; the
    /// scanner is returned only when it is on view and news is not. With neither on view the result
    /// is the news node, or null if there is none.
    /// </summary>
    private static Node? NoticeAbove()
    {
        var (news, scanner) = (Scenes.Find<NewsFeedToasterUI>()?.root, Scenes.Find<ScannerHUD>()?.panelRoot);
        return scanner is { IsActiveInTree: true } && news is not { IsActiveInTree: true } ? scanner : news;
    }
}
