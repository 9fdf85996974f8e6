/*
 * Reports trade on the market, with the trader, at the fuel station, in the port and with the
 * city, and explains the money behind it. ListenToTrade ties the events to the handlers. Amounts
 * known from the event are booked with Earn, the others matched by SpendPending and EarnPending.
 * Some handlers check _live before they report, and the market still settles its money before that
 * check.
 */
using static Quarnby.AnalyticsParam;
using static Quarnby.EconomyAnalytics;

namespace Quarnby;

// The market, the own fuel station, the port and the city.
public sealed partial class GameplayAnalytics
{
    private void ListenToTrade()
    {
        WhileActive.Listen(MarketDealManager.Instance?.OnDealCompleted, HandleMarketDeal);
        WhileActive.Listen(MarketDealManager.Instance?.OnProductUnlocked, HandleMarketProductUnlocked);
        WhileActive.Listen(MarketDealManager.Instance?.OnStateChanged, HandleMarketStateChanged);
        WhileActive.Listen(ResourceTraderManager.Instance?.OnLotPurchased, HandleTraderLot);
        WhileActive.Listen(GasStationBusinessManager.OnPurchased, HandleGasStationPurchased);
        WhileActive.Listen(GasStationBusinessManager.Instance?.OnFuelSold, HandleGasStationFuelSold);
        WhileActive.Listen(PortTradeManager.Instance?.OnShipSent, HandlePortShipSent);
        WhileActive.Listen(PortTradeManager.Instance?.OnShipReturned, HandlePortShipReturned);
        WhileActive.Listen(PortTradeManager.Instance?.OnImportOrdered, HandlePortImportOrdered);
        WhileActive.Listen(CityDevelopmentManager.Instance?.OnOrderAccepted, HandleCityOrderAccepted);
        WhileActive.Listen(CityDevelopmentManager.Instance?.OnOrderCompleted, HandleCityOrderCompleted);
        WhileActive.Listen(CityDevelopmentManager.Instance?.OnCityLevelUp, HandleCityLevelUp);
    }

    private void HandleMarketDeal(ResourceType type, int units, int money, bool isSell, bool success)
    {
        // Comes before the check for live play, so the money is explained even when the deal
        // itself isn't reported. A sale brings its amount along; a purchase has to be matched with
        // a payment.
        if (isSell)
            Earn("market", $"{type}", Money, money);
        else if (success)
            SpendPending("market_buy", $"{type}");
        if (!_live)
            return;
        // Failed deals count too; the event tells them apart by its success parameter.
        _summary.MarketDeals++;
        Track("market_deal", Of("resource", $"{type}"), Of("units", units), Of("money", money), Of("sell", isSell), Of("success", success));
    }

    // A purchase is paid when its deal begins, and only the change of state tells of that.
    private static void HandleMarketStateChanged() => SpendPending("market_buy", null, Money, thisFrameOnly: true);

    private static void HandleMarketProductUnlocked(ResourceType type) => SpendPending("market_unlock", $"{type}");

    /// <summary>
    /// Goods are swapped for barrels, so there is no payment to explain.
    /// </summary>
    private static void HandleTraderLot(ResourceType type, int units, int barrels) =>
        Track("trader_barter", Of("resource", $"{type}"), Of("units", units), Of("barrels", barrels));

    private static void HandleGasStationPurchased() => TrackPaid("gas_station_buy", SpendPending("gas_station", null));

    /// <summary>
    /// Sales at the player's own station are booked as income without an event for each.
    /// </summary>
    private static void HandleGasStationFuelSold(int litres, int money) => Earn("gas_station", null, Money, money);

    /// <summary>
    /// The payout is reported here but not booked as income; HandlePortShipReturned does that when
    /// the ship is back.
    /// </summary>
    private void HandlePortShipSent(ExportGoodData good, int units, int payout)
    {
        var trips = PortTradeManager.Instance?.ExportTrips ?? 0;
        if (_live)
            Track("port_ship_sent", Of("good", $"{good.resourceType}"), Of("units", units), Of("payout", payout), Of("trips", trips));
    }

    /// <summary>
    /// Income is matched by EarnPending under the kind of good, so the payout in the event is not
    /// needed.
    /// </summary>
    private static void HandlePortShipReturned(ResourceType good, int payout) => EarnPending("port_export", $"{good}");

    private void HandlePortImportOrdered(TradeGoodData good, int cost, bool forStock)
    {
        // The cost is sent as "orders", and no payment is matched in this handler.
        if (_live)
            Track("port_import_ordered", Of("good", good.goodId), Of("orders", cost), Of("stock", forStock));
    }

    private void HandleCityOrderAccepted(CityDevelopmentManager.CityOrder order)
    {
        if (!_live)
            return;
        // Just the first position describes the order. One without positions is still reported,
        // with a null good and 0 units.
        var first = order.Positions.FirstOrDefault();
        Track(
            "city_order_accept",
            Of("order_id", order.OrderId),
            Of("good", first?.GoodId),
            Of("units", first?.Required ?? 0),
            Of("points", order.PointsReward)
        );
    }

    private static void HandleCityOrderCompleted(CityDevelopmentManager.CityOrder order)
    {
        // Completed orders and city levels book their income under the same name, "city", so the
        // money reports don't tell the two apart.
        EarnPending("city", null);
        Track("city_order_complete", Of("order_id", order.OrderId), Of("points", order.PointsReward));
    }

    private static void HandleCityLevelUp(int level)
    {
        EarnPending("city", null);
        Track("city_level_up", Of("level", level));
    }
}
