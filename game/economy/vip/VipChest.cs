namespace Quarnby;

/// <summary>Gems and orders for a VIP, once a day, in the game only.</summary>
public static class VipChest
{
    public const string Source = "vip_chest";

    private static readonly DailyGift Gift = new("Vip_ChestDay");

    public static int Gems => LiveOps.GetInt("vip_daily_gems", GameBalanceConfig.Instance.vipDailyGems, 0, 100);
    public static int Orders => LiveOps.GetInt("vip_daily_orders", GameBalanceConfig.Instance.vipDailyOrders, 0, 50);
    public static bool IsOffered => LiveOps.IsOn("vip_daily_chest_on", true) && Gems + Orders > 0;
    public static bool WaitsForClock => LiveOps.IsOn("vip_daily_chest_verify_on", false) && !GameClock.IsVerified;
    public static bool IsInGame => PlayerWallet.Instance is not null && ContractManager.Instance is not null;
    public static bool CanClaim => VipManager.IsActive && IsOffered && IsInGame && !WaitsForClock && Gift.IsDue;
    public static long SecondsToNext => Gift.SecondsToNext;

    public static bool TryClaim()
    {
        var (gems, orders) = (Gems, Orders);
        if (!CanClaim || !Gift.TryGive(gems, orders))
            return false;
        EconomyAnalytics.Earn(Source, "", EconomyAnalytics.Gems, gems);
        EconomyAnalytics.Earn(Source, "", EconomyAnalytics.Orders, orders);
        return true;
    }
}
