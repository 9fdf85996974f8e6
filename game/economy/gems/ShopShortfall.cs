/*
 * Leads a player who is short of money to the gem shop, provided the panel exists, sells money
 * packs and is unlocked.
 */
namespace Quarnby;

/// <summary>The way to the shop for who lacks money.</summary>
public static class ShopShortfall
{
    public static bool IsShopAvailable => GemShopPanelUI.Instance is not null && IsShopUnlocked;
    public static bool CanOfferMoney => IsShopAvailable && GemShopPanelUI.Instance is { SellsMoneyPacks: true };

    /// <summary>The menu has no gates.</summary>
    internal static bool IsShopUnlocked => SystemUnlockManager.Instance?.IsUnlocked(SystemUnlockManager.GemShop) ?? true;

    public static bool TryOpenForMoney(int deficit, string source)
    {
        if (deficit < 1 || !CanOfferMoney)
            return false;
        // Set before the panel opens, so the source is already in place by then.
        MonetizationAnalytics.SetShopSource(source);
        GemShopPanelUI.Instance?.OpenForMoney(deficit);
        return true;
    }
}
