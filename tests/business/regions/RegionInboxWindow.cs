/*
 * Samples the rewards inbox window with eight rewards, some claimed and some open. Fill puts them
 * into the region manager's own save record and loads that back, and Open shows the panel.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class RegionInboxWindow : WindowSample<RegionRewardsInboxPanelUI>
{
    /// <summary>Loaded, not earned: toasts would lie over the windows of the samples that follow.</summary>
    public override void Fill(Stage stage)
    {
        var record = RegionProgressManager.Instance!.GetSaveData();
        record.rewardInbox = [.. Enumerable.Range(0, 8).Select(Reward)];
        RegionProgressManager.Instance.LoadFromSave(record);
    }

    public override void Open(Stage stage) => Panel.Open();

    /// <summary>
    /// Numbers 0 and 1 are claimed and the other six open, one for each cycle from 1 to 8.
    /// </summary>
    private static RegionRewardInboxItem Reward(int number) =>
        new()
        {
            cycleId = number + 1,
            tierIndex = 3,
            tierPercent = 100,
            isTopTen = true,
            rewardMoney = 2_900_000,
            rewardGems = 100,
            rewardXp = 1000,
            claimed = number < 2,
        };
}
