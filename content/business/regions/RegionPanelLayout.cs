/*
 * Builds the window of the regional goal from top to bottom: the progress card, one card for each
 * tier, and a last row with the player's figures and the feed. Panel makes the RegionPanelUI and
 * passes it to helpers, which store the labels, images and nodes they make in its fields. Tier
 * cards, bar marks and ticks are made from one list of tiers in the same order, so an index means
 * the same tier in each of these arrays.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The window of the regional goal: the bar above; tiers, the player's figures and the feed below.</summary>
internal static class RegionPanelLayout
{
    /// <summary>
    /// Four cards of 326 and three gaps of 16 make 1,352, which is the width of 1,400 less the
    /// padding of 24 at both sides. A fifth tier, or another gap, needs a new CardWidth.
    /// </summary>
    private const float Width = 1400,
        Height = 860,
        BarHeight = 32,
        CardWidth = 326;

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("RegionPanel").Add<RegionPanelUI>();
        // Data builds a new object at each call, so this is not the one the manager holds; both
        // get their tiers from the same table.
        var tiers = QuarnbyBasin.Data().Tiers;
        ui.tierCards = [.. tiers.Select(static _ => TierCard())];
        var below = Row(16, Figures(ui), Feed(ui).Grow()).But(static row => row.ExpandsHeight = true);
        var body = Column(16, Progress(ui, tiers), Row(16, ui.tierCards), below.Grow()).Padded(24);

        ui.onlineCountText = Text("", 22, Theme.Text2OverWorld).But(static label => label.UsesTags = true);
        var online = Row(8, RegionHudLayout.LiveDot(out ui.headerLiveDot), ui.onlineCountText).Padded(new(0, 0, 16, 0));
        var rewards = RegionInboxLayout.HeaderButton();
        var window = Window(QuarnbyBasin.IconName, "region_name_texas", body, Width, Height, online, rewards).StartingAt(rewards);
        // Reaches into the finished window for the node named Icon beside the title; if that name
        // or its image were missing, this would throw.
        ui.regionIcon = window.title.Node.Parent!.Find("Icon")!.Get<Image>()!.Size(56, 56);
        ui.regionIcon.Color = Color.White;
        return ui.Around(window);
    }

    private static Column Progress(RegionPanelUI ui, IReadOnlyList<RegionTierConfig> tiers)
    {
        var total = Amount("", 42);
        // The counter sits on the label it is given as its target, and the panel gets the counter,
        // not the label.
        ui.mainBarCurrentText = total.Add<UICounterTick>(counter => counter.targetText = total);
        ui.mainBarGoalText = Text("", 24, Theme.Text2);
        var hint = Words("region_how_it_works", 18, Theme.Text2).But(static label => label.Align = TextAlign.Right).Wrapping(2).Grow();
        var numbers = Row(12, Icon("barrel_full", 40), total, ui.mainBarGoalText, hint).Height(56);
        return Column(8, numbers, Area(MainBar(ui, tiers), Veil(ui)).Height(80)).Padded(new(24, 12, 24, 8)).OnCard();
    }

    private static Image MainBar(RegionPanelUI ui, IReadOnlyList<RegionTierConfig> tiers)
    {
        var bar = RegionHudLayout.TwoLayerBar(BarHeight, out ui.mainBarOthersFill, out ui.mainBarPlayerFill);
        var shine = Picture(6, BarHeight, Color.White, Theme.Corners.Round).Named("Shine").At(Anchor.Left);
        var glow = Picture(0, 0, Color.White, Theme.Corners.Round).Named("Glow").Fill();
        // The area around the bar is 80 high: 6 above and 42 below leave the 32 of BarHeight, and
        // the lower strip holds the percents.
        bar.Holding(shine, glow).Fill(new(0, 6, 0, 42));
        ui.deliveryFlash = bar.Add<UIBarFlash>(flash => flash.flashRect = shine.Rect);
        ui.tierFlash = bar.Add<UITierFlash>(flash => flash.flashImage = glow);
        var marks = tiers.Select(tier => Mark(bar, tier.percent)).ToArray();
        ui.tierMarkerImages = [.. marks.Select(static mark => mark.Line)];
        ui.tierScaleCheckmarks = [.. marks.Select(static mark => mark.Check)];
        return bar;
    }

    /// <summary>A line across the bar, with its percent below at the left.</summary>
    private static (Image Line, Node Check) Mark(Image bar, int percent)
    {
        var check = Icon("check", 20, RegionColors.Reached);
        var share = Text("", 18, Theme.Text2, FontWeight.SemiBold).With((PercentText text) => text.percent = percent);
        var caption = Row(4, check, share).At(Anchor.BottomRight, 0, -30);
        // 12 higher than the bar, so that it stands out by 6 above and below.
        var line = Picture(4, BarHeight + 12, corners: Theme.Corners.Round).Named("Mark").At(Anchor.Centre).Holding(caption);
        // Both anchors on one point move the line from the centre to its share of the bar's width:
        // 25 percent gives 0.25, however wide the bar is.
        line.Rect.AnchorMin = line.Rect.AnchorMax = new(percent / 100f, 0.5f);
        bar.Holding(line);
        return (line, check.Node);
    }

    private static Row Veil(RegionPanelUI ui)
    {
        ui.phaseOverlayLabelText = Text("", 24, weight: FontWeight.SemiBold);
        ui.phaseOverlayTimerText = Amount("", 30, Theme.Gold);
        // Negative edges reach 8 past the area at the sides and 4 above it. The veil runs from -4
        // to 48 and so covers the bar, which lies from 6 to 38, while the 32 at the bottom stay
        // open for the percents.
        var veil = Row(16, Icon("timer", 30, Theme.Gold), ui.phaseOverlayLabelText, ui.phaseOverlayTimerText)
            .Aligned(Anchor.Centre)
            .Fill(new(-8, -4, -8, 32))
            .Named("PhaseOverlay")
            .On(Theme.Panel.WithAlpha(0.88f), Theme.Corners.Button);
        ui.phaseOverlayRoot = veil.Node;
        return veil;
    }

    private static RegionTierCardUI TierCard()
    {
        var (check, clock, padlock) = (
            Icon("check_circle", 24, RegionColors.Reached),
            Icon("clock", 24, RegionColors.Gold),
            Icon("lock", 24, Theme.Text2)
        );
        var head = Row(
            8,
            Amount("", 30).Grow().Out(out var percent),
            check,
            clock,
            padlock,
            Text("", 18, Theme.Text2OverWorld).Out(out var status)
        );
        var face = Column(6, head, Amount("", 22, Theme.Gold).Out(out var reward), Text("", 18, Theme.Text2).Out(out var minimum))
            .Padded(new(20, 16))
            .Width(CardWidth)
            .Named("TierCard")
            .On(Theme.Card, Theme.Corners.Card, static ground => ground.BorderWidth = 2);
        var card = face.Add<RegionTierCardUI>();
        (card.percentText, card.statusText) = (percent, status);
        (card.rewardLabelText, card.minimumText) = (reward, minimum);
        (card.iconCheckObj, card.iconClockObj, card.iconLockObj) = (check.Node, clock.Node, padlock.Node);
        card.borderImage = face.Get<Image>()!;
        return card;
    }

    /// <summary>
    /// As wide as two tier cards and the gap between them, 668, so its right edge meets that of the
    /// second card.
    /// </summary>
    private static Column Figures(RegionPanelUI ui) =>
        Column(
                16,
                Figure("rig", "region_your_contribution", out ui.playerContributionValueText, out ui.playerContributionPercentText),
                Figure("trophy", "region_your_rank", out ui.playerRankText, out ui.playerRankOfText)
            )
            .Width((2 * CardWidth) + 16);

    private static Row Figure(string icon, string key, out Label value, out Label detail)
    {
        (value, detail) = (Amount("", 42), Text("", 20, Theme.Text2));
        var tile = Area(Icon(icon, 52, Theme.Gold).At(Anchor.Centre)).Size(88, 88).On(Theme.Neutral, Theme.Corners.Button);
        return Row(24, tile, Column(0, Words(key, 20, Theme.Text2OverWorld), value, detail).Grow()).Padded(new(28, 0)).Grow().OnCard();
    }

    private static Column Feed(RegionPanelUI ui)
    {
        // The name is limited to 280, so that a long one leaves room for the action, and its tags
        // are off, so that brackets in it are shown as typed.
        var line = Row(
                8,
                Text("", 20, weight: FontWeight.SemiBold).MaxWidth(280).But(static label => label.UsesTags = false).Out(out var name),
                Text("", 20, Theme.Text2).Grow().Out(out var action),
                Amount("", 20).Out(out var amount)
            )
            .Padded(new(12, 0))
            .Height(46)
            .On(Color.Clear, Theme.Corners.Tile);
        var row = line.Add<RegionActivityFeedItemUI>();
        (row.playerNameText, row.actionText, row.amountText) = (name, action, amount);
        // The ground is clear, but On still gives the line an image for the component to colour.
        row.backgroundImage = line.Get<Image>()!;
        ui.feedRows = new(row);
        var head = Row(8, RegionHudLayout.LiveDot(out ui.feedLiveDot), Words("region_feed_title", 22, weight: FontWeight.SemiBold));
        return Column(4, head.Padded(new(8, 0)).Height(44), row).Padded(12).Named("Feed").OnCard();
    }
}
