namespace Quarnby;

/// <summary>A share of the regional goal, and what it pays those who delivered the minimum by then.</summary>
/// <param name="topTenBonusGems">For the places 4 to 10.</param>
public readonly record struct RegionTierConfig(
    int percent,
    long minContributionBarrels,
    int baseRewardMoney,
    int baseRewardXp,
    int baseRewardGems,
    int topTenBonusGems,
    int topThreeBonusGems,
    string displayName,
    string rewardShortLabel
)
{
    public static readonly RegionTierConfig None = new(0, 0, 0, 0, 0, 0, 0, "", "");

    public string LocalizedName() =>
        Loc.GetOr($"region_tier_name_{percent}", string.IsNullOrEmpty(displayName) ? NameByPercent(percent) : displayName);

    public string LocalizedRewardLabel() => Loc.GetOr($"region_tier_reward_{percent}", rewardShortLabel);

    public static string NameByPercent(int percent) => Loc.GetOr("region_tier_fmt", "Тир {0}%", percent);
}
