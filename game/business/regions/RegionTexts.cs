/*
 * Builds the localized lines about tiers and rewards from plain figures and the tier's own name,
 * so that the places which show them word them alike.
 */
namespace Quarnby;

/// <summary>Wordings that the region's windows, its HUD and its news share.</summary>
public static class RegionTexts
{
    public static string RewardWaits => Loc.GetOr("region_reward_to_inbox", "Награда ждёт в окне «Награды»");
    public static string MinimumMissed => Loc.GetOr("region_tier_toast_no_contrib", "Минимальный вклад не набран");

    public static string TierOutcome(RegionTierConfig tier, bool qualified) =>
        qualified
            ? Loc.GetOr("region_tier_toast_got", "{0} получен!", tier.LocalizedName())
            : Loc.GetOr("region_tier_toast_missed", "{0} пропущен", tier.LocalizedName());

    /// <summary>"$216,000 • 5 gems • 250 XP", without what is 0; none when all is.</summary>
    public static string? Reward(int money, int gems, int xp)
    {
        // Amounts below 1 are skipped: 0 money, 5 gems and 250 XP give two parts with one dot
        // between them.
        var parts = new List<string>();
        if (money > 0)
            parts.Add(Dollars.Of(money));
        if (gems > 0)
            parts.Add(Loc.Line($"{gems}{Loc.GetOr("region_gems_suffix", " слитков")}"));
        if (xp > 0)
            parts.Add($"{xp} XP");
        // The count is checked first because Aggregate without a seed throws on an empty list;
        // null lets the caller choose another text.
        return parts.Count > 0 ? parts.Aggregate(static (line, part) => Loc.Line($"{line} • {part}")) : null;
    }
}
