/*
 * Fills one row of the reward inbox and passes a press of its claim button back to whoever filled
 * it. SetData stores the index and the callback, then repaints the labels, the badge and the
 * claimed look, so a row can be filled again for another item. The click listener is set up once
 * in Prepare and reads the stored index at the moment of the click.
 */
namespace Quarnby;

public sealed class RegionRewardInboxItemUI : Widget
{
    private const float ClaimedAlpha = 0.45f;

    public Label tierLabelText = null!,
        cycleLabelText = null!,
        rewardSummaryText = null!,
        rankBadgeText = null!;
    public Node rankBadgeRoot = null!,
        claimedOverlay = null!;
    public Button claimButton = null!;
    public AlphaGroup group = null!;
    public Color topThreeColor = RegionColors.Gold,
        topTenColor = RegionColors.Blue;

    private int _inboxIndex;
    private Action<int>? _onClaim;

    protected override void Prepare() => Listen(claimButton.Clicked, () => _onClaim?.Invoke(_inboxIndex));

    public static string BuildRewardSummary(RegionRewardInboxItem item) =>
        RegionTexts.Reward(item.rewardMoney, item.rewardGems, item.rewardXp) ?? "—";

    public void SetData(RegionRewardInboxItem item, int inboxIndex, RegionData? region, Action<int> onClaim)
    {
        (_inboxIndex, _onClaim) = (inboxIndex, onClaim);
        // Without a region there is no tier to ask, so the name comes from the percent kept in the
        // item.
        var tierName = region?.GetTier(item.tierIndex).LocalizedName() ?? RegionTierConfig.NameByPercent(item.tierPercent);
        tierLabelText.Text = Loc.Line($"{tierName} • {Percents.Of(item.tierPercent)}");
        cycleLabelText.Text = Loc.GetOr("region_inbox_cycle_fmt", "Цикл #{0}", item.cycleId);
        rewardSummaryText.Text = BuildRewardSummary(item);
        // The top-three text wins if both flags are set. With neither, the top-ten text is still
        // written, but the badge root is inactive.
        rankBadgeRoot.IsActive = item.isTopThree || item.isTopTen;
        (rankBadgeText.Text, rankBadgeText.Color) = item.isTopThree
            ? (Loc.GetOr("region_inbox_top3", "ТОП-3"), topThreeColor)
            : (Loc.GetOr("region_inbox_top10", "ТОП-10"), topTenColor);
        claimButton.Node.IsActive = !item.claimed;
        claimedOverlay.IsActive = item.claimed;
        group.Alpha = item.claimed ? ClaimedAlpha : 1;
    }
}
