namespace Quarnby;

/// <summary>Tells the news of tiers and cycles. Tiers have a toast of their own, so only a new cycle pops up.</summary>
public sealed class RegionNews : Component
{
    private static RegionProgressManager Goal => RegionProgressManager.Instance!;

    protected override void Started()
    {
        var goal = RegionProgressManager.Instance;
        Listen(goal?.OnTierAchieved, PostTier);
        Listen(goal?.OnCycleCompleted, PostCompletion);
        Listen(goal?.OnCycleStarted, PostStart);
    }

    private static void PostTier(int tierIndex, bool qualified)
    {
        var region = Goal.Region!;
        var tier = region.GetTier(tierIndex);
        var title = Loc.Pair(region.DisplayName, RegionTexts.TierOutcome(tier, qualified));
        Post(NewsImportance.Normal, title, qualified ? RegionTexts.RewardWaits : RegionTexts.MinimumMissed, "trophy");
    }

    private static void PostCompletion(int cycleId)
    {
        var cycle = Goal.History[^1];
        var body = Loc.Get("region_news_completed_body", cycle.topPlayer1Name, cycle.playerRankInCycle);
        Post(NewsImportance.Normal, Loc.Get("region_news_completed", Goal.Region!.DisplayName), body, "trophy");
    }

    private static void PostStart(int cycleId)
    {
        // The first one comes with the banner of the unlocked app.
        if (cycleId == 1)
            return;
        var body = Loc.Get("region_news_started_body", $"{Goal.GoalBarrels:N0}");
        Post(NewsImportance.High, Loc.Get("region_news_started", Goal.Region!.DisplayName), body, "rig");
    }

    private static void Post(NewsImportance importance, string title, string body, string icon) =>
        NewsFeedManager.Instance?.Post(NewsCategory.World, importance, title, body, icon);
}
