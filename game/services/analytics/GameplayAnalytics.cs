namespace Quarnby;

/// <summary>Turns what happens in the world into events. So far it only hands on how the currencies move, not why.</summary>
[Pending]
public sealed class GameplayAnalytics : Component
{
    private int _ordersLast;

    protected override void Created() =>
        Listen(PlayerWallet.Instance, w => w.OnCurrencyFlow += HandleCurrencyFlow, w => w.OnCurrencyFlow -= HandleCurrencyFlow);

    // Orders tell only their total, so they are counted from what the save brought.
    protected override void Started()
    {
        _ordersLast = ContractManager.Instance?.Orders ?? 0;
        Listen(ContractManager.Instance, c => c.OnOrdersChanged += HandleOrdersChanged, c => c.OnOrdersChanged -= HandleOrdersChanged);
        Listen(() => ItemShopPanelUI.OnItemPurchased += HandleItemPurchased, () => ItemShopPanelUI.OnItemPurchased -= HandleItemPurchased);
        Listen(RegionProgressManager.Instance, r => r.OnRewardClaimed += HandleRegionReward, r => r.OnRewardClaimed -= HandleRegionReward);
        Listen(() => MotelManager.OnBooked += HandleMotelBooked, () => MotelManager.OnBooked -= HandleMotelBooked);
    }

    public static void LogVehicleAcquired(VehicleData data, string source)
    {
        var paid = EconomyAnalytics.SpendPending("vehicle", data.vehicleId);
        var currency =
            paid.Any ? EconomyAnalytics.CurrencyName(paid.PrimaryCurrency)
            : data.IsRealMoney ? "real"
            : "";
        AnalyticsManager.Track(
            "vehicle_purchased",
            AnalyticsParam.Of("vehicle_id", data.vehicleId),
            AnalyticsParam.Of("source", source),
            AnalyticsParam.Of("virtual_currency_name", currency),
            AnalyticsParam.Of("price", paid.PrimaryAmount)
        );
    }

    private static void HandleCurrencyFlow(CurrencyType currency, int delta) =>
        EconomyAnalytics.RecordFlow(EconomyAnalytics.FromCurrencyType(currency), delta);

    private static void HandleItemPurchased(ItemData item, int count, int paid) =>
        EconomyAnalytics.Spend("item_shop", item.itemId, EconomyAnalytics.Money, paid);

    private static void HandleRegionReward(RegionRewardInboxItem item) => EconomyAnalytics.EarnPending("region_reward", null);

    private static void HandleMotelBooked(int room) => EconomyAnalytics.SpendPending("motel", null);

    private void HandleOrdersChanged(int total)
    {
        EconomyAnalytics.RecordFlow(EconomyAnalytics.Orders, total - _ordersLast);
        _ordersLast = total;
    }
}
