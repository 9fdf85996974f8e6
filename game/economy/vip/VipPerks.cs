namespace Quarnby;

/// <summary>What VIP gives. Each perk has a live switch, and is asked for by the one whose rule it changes.</summary>
public static class VipPerks
{
    public const string KeySales = "vip_on",
        KeyAdSkip = "vip_ad_skip_on",
        KeyBadge = "vip_badge_on",
        KeyOfflineBonus = "vip_offline_bonus_on",
        KeyTalentCap = "vip_talent_cap_on";

    /// <summary>Crates are a game of chance: waiting for them is never for sale.</summary>
    private const string NeverSkipped = "point_loot_crate_skip";

    public static bool Active => VipManager.IsActive;

    /// <summary>The crown at the player's own name.</summary>
    public static bool ShowBadge => Has(KeyBadge);

    /// <summary>Others see the crown too.</summary>
    public static bool PublishBadge => ShowBadge;

    public static int BaseTalentCap => Math.Max(1, GameBalanceConfig.Instance.talentTotalCap);
    public static int TalentTotalCap => Active ? OfferedTalentCap : BaseTalentCap;
    public static long OfflineBonusSeconds => Active ? (long)(OfferedOfflineHours * 3600) : 0;

    internal static int OfferedTalentCap =>
        LiveOps.IsOn(KeyTalentCap, true) ? Math.Max(BaseTalentCap, GameBalanceConfig.Instance.vipTalentTotalCap) : BaseTalentCap;

    internal static float OfferedOfflineHours =>
        LiveOps.IsOn(KeyOfflineBonus, true)
            ? LiveOps.GetFloat("vip_offline_bonus_hours", GameBalanceConfig.Instance.vipOfflineBonusHours, 0, 12)
            : 0;

    /// <summary>The reward comes without its video.</summary>
    public static bool AdSkipFor(string? placement) => Has(KeyAdSkip) && placement != NeverSkipped;

    private static bool Has(string perkSwitch) => Active && LiveOps.IsOn(perkSwitch, true);
}
