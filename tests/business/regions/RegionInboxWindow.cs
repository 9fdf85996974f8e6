using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class RegionInboxWindow : WindowSample<RegionRewardsInboxPanelUI>
{
    public override void Fill(Stage stage)
    {
        CompleteCycle();
        CompleteCycle();
        RegionProgressManager.Instance!.TryClaimReward(1);
    }

    public override void Open(Stage stage) => Panel.Open();

    /// <summary>Unheard: toasts would lie over the windows of the samples that follow.</summary>
    public static void CompleteCycle()
    {
        var goal = RegionProgressManager.Instance!;
        Scenes.Find<RegionTierAchievedToastUI>()!.IsEnabled = false;
        Scenes.Find<RegionNews>()?.Destroy();
        goal.Debug_ResetCycle();
        for (var i = 0; i < 5; i++)
            goal.AddPlayerBarrels(100_000);
        goal.Debug_ForceTier(3);
    }
}
