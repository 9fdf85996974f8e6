namespace Quarnby;

[Pending]
public static class VipPerks
{
    public const string KeyTalentCap = "vip_talent_cap_on";

    public static bool Active => false;
    public static int BaseTalentCap => Math.Max(1, GameBalanceConfig.Instance.talentTotalCap);
    public static int TalentTotalCap =>
        Active && LiveOps.IsOn(KeyTalentCap, true) ? Math.Max(BaseTalentCap, GameBalanceConfig.Instance.vipTalentTotalCap) : BaseTalentCap;

    /// <summary>The reward comes without its video.</summary>
    public static bool AdSkipFor(string? placement) => false;
}
