/*
 * Builds the window that lists the region's rewards, and two buttons that work with
 * RegionUnclaimedBadgeUI. Panel binds the list, the button that claims everything and the text for
 * an empty list; its rows come from the template made by Reward. In the header only the badge on
 * the button comes and goes, while the widget's button is itself the badge, and this decides where
 * each one's component lives.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The window of the region's rewards, and the two buttons that lead there.</summary>
internal static class RegionInboxLayout
{
    private const float Width = 920,
        Height = 760;

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("RegionInbox").Add<RegionRewardsInboxPanelUI>();
        // The row made here serves as the template and is itself placed in the column below, so it
        // already lies inside the list.
        ui.rows = new(Reward());
        var list = Scrolling(Column(8, ui.rows.Template));
        ui.listContainer = list.Node;
        ui.claimAllButtonLabel = Text("", 24, weight: FontWeight.SemiBold);
        ui.claimAllButton = Button(ButtonStyle.Accent, 72, Icon("gift", 30), ui.claimAllButtonLabel).Named("ClaimAllRegionRewards");
        var sign = Area(Icon("gift", 96, Theme.TextOff).At(Anchor.Centre)).Height(96);
        var empty = Column(20, sign, Words("region_inbox_empty", 24, Theme.Text2).Centred().Wrapping(4)).Width(680).At(Anchor.Centre);
        ui.emptyStateRoot = empty.Node;
        var body = Column(16, list.Grow(), ui.claimAllButton, empty).Padded(24);
        return ui.Around(Window("gift", "region_inbox_title", body, Width, Height));
    }

    /// <summary>Always there, with a count while rewards wait.</summary>
    public static Button HeaderButton()
    {
        var badge = CountBadge(out var count);
        var button = Button(ButtonStyle.Neutral, "region_inbox_title", "gift", 56).Holding(badge).Named("RegionRewards");
        // The component can sit on the button, since badgeRoot is only the badge and hiding that
        // leaves the button in view.
        return button.With((RegionUnclaimedBadgeUI ui) => (ui.badgeRoot, ui.countText, ui.clickButton) = (badge.Node, count, button));
    }

    /// <summary>There only while rewards wait; the holder tells when.</summary>
    public static Button WidgetButton(Node holder)
    {
        var button = Button(ButtonStyle.Gold, 40, Icon("gift", 22, Theme.Ink), Amount("", 18, Theme.Ink).Out(out var count))
            .Named("RegionRewardsBadge")
            .Hidden();
        button.Get<Row>()!.Padded(new(8, 0)).Spacing = 4;
        // badgeRoot is the button itself, which starts hidden, so the component goes on the
        // holder, a node that is not hidden with it.
        holder.Add<RegionUnclaimedBadgeUI>(ui => (ui.badgeRoot, ui.countText, ui.clickButton) = (button.Node, count, button));
        return button;
    }

    private static RegionRewardInboxItemUI Reward()
    {
        // The line is made empty so that the row's component can be added first; the parts are
        // then bound one by one and put in at the end.
        var line = Row(16).Padded(new(16, 0)).Height(96).Named("Reward").OnCard();
        var row = line.Add<RegionRewardInboxItemUI>();
        row.group = line.Add<AlphaGroup>();
        row.tierLabelText = Text("", 22, weight: FontWeight.SemiBold);
        row.cycleLabelText = Text("", 18, Theme.Text2);
        row.rewardSummaryText = Amount("", 22, Theme.Gold);
        row.rankBadgeText = Amount("", 16);
        row.claimButton = Button(ButtonStyle.Neutral, "region_inbox_claim", height: 56).Named("ClaimRegionReward");
        var rank = Row(0, row.rankBadgeText).Padded(new(8, 0)).Height(26).On(Theme.Neutral, Theme.Corners.KeyCap);
        // claimedOverlay gets this tick, which stands in the line after the claim button and
        // covers nothing.
        var done = Icon("check_circle", 40, RegionColors.Reached);
        (row.rankBadgeRoot, row.claimedOverlay) = (rank.Node, done.Node);
        var tile = Area(Icon("money", 34).At(Anchor.TopLeft, 6, 4), Icon("ingot", 34).At(Anchor.BottomRight, 6, 4))
            .Size(64, 64)
            .On(Theme.Neutral, Theme.Corners.Tile);
        var texts = Column(4, Row(12, row.tierLabelText, rank, row.cycleLabelText), row.rewardSummaryText);
        line.Holding(tile, texts.Grow(), row.claimButton, done);
        return row;
    }
}
