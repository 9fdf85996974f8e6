using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>Below the task card: what works on the player at the moment.</summary>
internal static class EffectsLayout
{
    private const float Top = MissionCardLayout.Below,
        Width = 400,
        HeaderHeight = 42,
        RowHeight = 60;
    private const float RingRadius = 21,
        RingWidth = 4;

    [JoinsScreen(ScreenLayer.Hud)]
    public static Rectangle Effects()
    {
        var rows = Column(0).Named("Rows");
        var more = Row(0, Text("", 18, Theme.Text2OverWorld, FontWeight.SemiBold).Out(out var moreText))
            .Aligned(Anchor.Centre)
            .Height(36)
            .Named("More");
        var block = Column(0, Header(out var count, out var chevron).Out(out var header), rows, more)
            .Padded(new(0, 4, 0, 8))
            .Width(Width)
            .At(Anchor.TopRight, Theme.ScreenEdge, Top)
            .Named("Block")
            .OnGlass(Theme.Corners.Card, Theme.HudCard)
            .With(static (AlphaGroup _) => { })
            .Hidden();
        var info = Explanation(out var title, out var description);
        return Area(block, info)
            .Named("Effects")
            .Fill()
            .With(static (AlphaGroup _) => { })
            .With(
                (ActiveBuffsHudUI ui) =>
                {
                    ui.iconsContainer = rows.Node.Rect;
                    ui.iconPrefab = EffectRow();
                    ui.highDemandIcon = Icons.Get("trend_up");
                    ui.highDemandRingColor = Theme.Warning;
                    ui.blockRoot = block.Node;
                    ui.blockCanvasGroup = block.Get<AlphaGroup>();
                    ui.blockAnimTarget = block.Node.Rect;
                    ui.rowsRoot = rows.Node;
                    (ui.headerButton, ui.countText, ui.chevron) = (header, count, chevron.Node.Rect);
                    (ui.moreRoot, ui.moreText) = (more.Node, moreText);
                    ui.infoRoot = info.Node;
                    ui.infoCanvasGroup = info.Get<AlphaGroup>();
                    ui.infoTitleText = title;
                    ui.infoDescText = description;
                }
            );
    }

    private static Button Header(out Label count, out Image chevron)
    {
        var badge = Row(0, Text("", 18, weight: FontWeight.Bold).Out(out count))
            .Padded(new(7, 0))
            .Aligned(Anchor.Centre)
            .Height(24)
            .MinWidth(24)
            .On(Theme.Neutral, Theme.Corners.KeyCap, LetTapsThrough);
        var row = Row(
                8,
                Words("hud_effects", 20, Theme.Text2OverWorld, FontWeight.SemiBold),
                badge,
                Space(),
                Icon("down", 20).Out(out chevron)
            )
            .Padded(new(16, 0))
            .Height(HeaderHeight)
            .On(Color.Clear)
            .Named("Header");
        return row.Node.Add<Button>(static button => button.Tints = Tints.None);
    }

    private static BuffHudIconUI EffectRow()
    {
        var ring = TimeRing(RingRadius, RingWidth, Theme.Progress).Fill();
        var icon = Icon("star", 22).At(Anchor.Centre);
        var disc = Area(icon, ring).Size(2 * RingRadius, 2 * RingRadius).On(Theme.Neutral, Theme.Corners.Round, LetTapsThrough);
        var texts = Column(
                0,
                Text("", 19, weight: FontWeight.SemiBold).But(static t => t.LineHeight = 1.15f).Out(out var title),
                Text("", 16, Theme.Text2OverWorld).Wrapping(2).But(static t => (t.LineHeight, t.MinFontSize) = (1, 14)).Out(out var effect)
            )
            .Grow();
        var time = Text("", 22, weight: FontWeight.Bold).But(static t => t.Align = TextAlign.Right).MinWidth(60);
        // In a row of its own the time doesn't give way to a long text.
        var row = Row(12, disc, texts, Row(0, time)).Padded(new(16, 0)).On(Color.Clear).Named("Effect").With(static (AlphaGroup _) => { });
        // On small screens, where letters are larger, two lines take more.
        row.Node.GetOrAdd<LayoutItem>().MinHeight = RowHeight;
        var button = row.Node.Add<Button>(static b => b.Tints = Tints.None);
        return row.Node.Add<BuffHudIconUI>(ui =>
        {
            ui.iconImage = icon;
            ui.ringFill = ring;
            ui.accentImage = disc.Get<Image>();
            ui.timerText = time;
            ui.timerWarningColor = Theme.Ending;
            (ui.titleText, ui.effectText, ui.button) = (title, effect, button);
            (ui.appearTarget, ui.appearGroup, ui.pulseTarget) = (row.Node.Rect, row.Get<AlphaGroup>(), disc);
        });
    }

    private static Column Explanation(out Label title, out Label description)
    {
        var info = Column(
                6,
                Text("", 20, weight: FontWeight.Bold).Out(out title),
                Text("", 18, Theme.Text2OverWorld).But(static t => t.Wraps = true).Out(out description)
            )
            .Padded(16)
            .Width(360)
            .At(Anchor.TopRight, Theme.ScreenEdge + Width + 12, Top)
            .Named("Explanation")
            .On(Theme.Panel, Theme.Corners.Button, static ground => ground.Shadow = Theme.ToastShadow)
            .With(static (AlphaGroup _) => { })
            .Hidden();
        info.Node.Add<Button>(static button => button.Tints = Tints.None);
        return info;
    }

    private static void LetTapsThrough(Image image) => image.CatchesTaps = false;
}
