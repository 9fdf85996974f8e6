/*
 * Explains money, gems and chips from rewards, loot, shops and bookings, without sending an event
 * for them from here. ListenToRewards ties the events to the handlers. Where the event tells the
 * amount, the handler books it with Earn or Spend; otherwise SpendPending or EarnPending looks for
 * the matching change.
 */
using static Quarnby.EconomyAnalytics;

namespace Quarnby;

// Rewards and purchases that have no event of their own: only their money is explained.
public sealed partial class GameplayAnalytics
{
    private void ListenToRewards()
    {
        WhileActive.Listen(RegionProgressManager.Instance?.OnRewardClaimed, HandleRegionReward);
        WhileActive.Listen(DailyRewardManager.Instance?.OnRewardClaimed, HandleDailyReward);
        WhileActive.Listen(OfflineIncomeManager.OnOfflineIncomeCollected, HandleOfflineIncome);
        WhileActive.Listen(ItemShopPanelUI.OnItemPurchased, HandleItemPurchased);
        WhileActive.Listen(MotelManager.OnBooked, HandleMotelBooked);
        WhileActive.Listen(ApartmentManager.Instance?.OnSellResult, HandleApartmentSold);
        WhileActive.Listen(LootManager.Instance?.OnOpened, HandleLootOpened);
        WhileActive.Listen(LootManager.Instance?.OnStateChanged, HandleLootStateChanged);
        WhileActive.Listen(CasinoManager.OnDailyChipsGranted, HandleCasinoDailyChips);
        WhileActive.Listen(IAPManager.Instance?.OnIAPPurchaseSuccess, HandleIapSuccess);
    }

    private static void HandleRegionReward(RegionRewardInboxItem item) => EarnPending("region_reward", null);

    private static void HandleDailyReward(int day, int money, int gems)
    {
        // Each booking holds one currency, so a day that gives both needs two.
        Earn("daily_reward", null, Money, money);
        Earn("daily_reward", null, Gems, gems);
    }

    private static void HandleOfflineIncome(int money) => Earn("offline_income", null, Money, money);

    private static void HandleItemPurchased(ItemData item, int count, int paid) => Spend("item_shop", item.itemId, Money, paid);

    private static void HandleMotelBooked(int room) => SpendPending("motel", null);

    private static void HandleApartmentSold(bool ok, int refund)
    {
        // A refused sale also raises the event, and its refund must not be booked as income.
        if (ok)
            Earn("apartment_sale", null, Money, refund);
    }

    private static void HandleLootOpened(LootOpenResult result)
    {
        // One opening can have two sides: the gems it cost and what came out of it. The cost is
        // sought among gems alone, so a money payment is left for its own handler.
        SpendPending("loot", null, Gems);
        EarnPending("loot", null);
    }

    // Buying a key and skipping a crate's wait show only as a change of state.
    private static void HandleLootStateChanged() => SpendPending("loot", null, Gems, thisFrameOnly: true);

    private static void HandleCasinoDailyChips(int amount) => Earn("casino_daily", null, Chips, amount);

    /// <summary>
    /// The amount in the event is not used; the income is found by EarnPending and booked under the
    /// product's id.
    /// </summary>
    private static void HandleIapSuccess(string productId, int amount) => EarnPending("iap", productId);
}
