/*
 * Builds the HUD parts that show experience and hands each controller the labels, bars and groups
 * that it fills; no value is computed here, and the number labels start empty. Level, Pill and
 * TalentsButton join the HUD through their attributes, while Gains is called by Level and sits
 * inside its chip. Parts that come and go are made hidden or given an AlphaGroup for their
 * controller.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>What the HUD shows of experience: the level, the floating gains, the profession's pill and the talents' button.</summary>
internal static class ExperienceHud
{
    /// <summary>Below the row of buttons, and clear of the stock beside the minimap.</summary>
    private const float PillTop = 90,
        PillShift = 50;

    /// <summary>Below the minimap, with the clock; the gains float up beside it.</summary>
    [JoinsScreen(ScreenLayer.Hud)]
    private static Column Level()
    {
        var (level, exp) = (Amount("", 20), Text("", 16, Theme.Text2OverWorld));
        var head = Row(8, Icon("star", 20, Theme.Gold), level.Grow(), HudLayout.Clock()).Height(26);
        var progress = Row(10, Bar(6, Theme.Progress, out var fill, Theme.BarTrackOverWorld).Grow(), exp).Height(20);
        // The height of 52 is the head's 26, the progress row's 20 and the padding of 3 above and
        // below; Gains has no size and adds nothing. A higher row needs a higher chip.
        return Column(0, head, progress, Gains())
            .Padded(new(16, 3))
            .Size(HudLayout.DockWidth, 52)
            .OnGlass()
            .At(Anchor.TopLeft, Theme.ScreenEdge, HudLayout.BelowMinimap)
            .Named("LevelChip")
            .With((LevelUIController ui) => (ui.levelText, ui.expSlider, ui.expValueText) = (level, fill, exp));
    }

    [JoinsScreen(ScreenLayer.Hud)]
    private static Rectangle Pill()
    {
        var ui = new Node("ProfessionExpHud").Add<ProfessionExpHudUI>();
        ui.icon = Picture(52, 52);
        ui.titleText = Amount("", 24).Grow();
        ui.gainText = Amount("", 24, Theme.Gold);
        ui.expText = Text("", 18, Theme.Text2OverWorld);
        var banner = Row(0, Words("prof_hud_level_up", 18, Theme.Ink, FontWeight.Bold).Wrapping(3).Centred().MaxWidth(188))
            .Padded(new(12, 6))
            .On(Theme.Gold, Theme.Corners.Tile, static ground => ground.CatchesTaps = false)
            .At(Anchor.Right, -8);
        // With its pivot at the middle of its left edge, the banner hangs outwards from the pill's
        // right side instead of lying over the bar.
        banner.Node.Rect.Pivot = new(0, 0.5f);
        var progress = Row(12, Bar(12, Theme.Gold, out ui.barFill, Theme.BarTrackOverWorld).Grow(), ui.expText);
        var pill = Row(14, ui.icon, Column(2, Row(12, ui.titleText, ui.gainText), progress).Grow(), banner)
            .Padded(new(14, 0, 18, 0))
            .Size(500, 64)
            .OnGlass(Theme.Corners.Card)
            .At(Anchor.Top, PillShift, PillTop);
        (ui.pill, ui.levelUpRoot) = (pill.Node.Rect, banner.Node);
        // The pill lies over the world near the top of the screen, so neither its group nor the
        // banner's ground takes taps.
        ui.group = pill.Add<AlphaGroup>(static group => group.CatchesTaps = false);
        return ui.Node.Rect.Fill().Holding(pill);
    }

    [JoinsButtonRow(100)]
    private static Rectangle TalentsButton()
    {
        var ui = new Node("Professions").Add<ProfessionsTopBarButton>();
        var badge = CountBadge(out ui.badgeText).Hidden();
        ui.badgeRoot = badge.Node;
        ui.button = IconButton("upgrade", style: ButtonStyle.Glass).Holding(badge).Named("TalentsButton").At(Anchor.Centre);
        ui.toastText = Amount("", 22);
        ui.hintText = Text("", 18, Theme.Gold);
        // The toast is placed from the top of the button's square of 56, so 132 puts it 76 below
        // that square.
        var toast = Column(0, ui.toastText, ui.hintText)
            .Padded(new(16, 10))
            .On(Theme.Panel, Theme.Corners.Button, static ground => ground.Shadow = Theme.ToastShadow)
            .At(Anchor.TopLeft, 0, 132);
        ui.toastRoot = toast.Node.Rect;
        ui.toastGroup = toast.Add<AlphaGroup>(static group => group.CatchesTaps = false);
        return ui.Node.Rect.Size(56, 56).Holding(ui.button, toast).With(static (HudNewcomer part) => part.id = FtueNeedHints.HudTalents);
    }

    /// <summary>
    /// The one hidden label is the template, and the controller gets the field as the parent of the
    /// popups. The field has no size, so it takes no room in the chip's column.
    /// </summary>
    private static Rectangle Gains()
    {
        var text = Amount("", 24, Theme.Gold).But(static label => (label.Shadow, label.CatchesTaps) = (Theme.TextShadow, false));
        var group = text.At(Anchor.Centre).Hidden().Add<AlphaGroup>();
        var popup = text.Add<ExpGainPopup>(p => (p.text, p.canvasGroup) = (text, group));
        var field = Area(popup).Size(0, 0).At(Anchor.Right, -90).Named("ExpGains");
        return field.With((ExpGainUIController ui) => (ui.popupParent, ui.popupTemplate) = (field, popup));
    }
}
