/*
 * Reports vehicles, trailers and garage slots bought or sold, and explains those sums along with
 * fuel, canisters and repairs. ListenToVehicles ties the events to the handlers.
 * LogVehicleAcquired is public, so a vehicle can be reported from outside too; the dealer's
 * handler goes through it as well. Purchases are mostly matched by SpendPending, while sales and
 * refuelling bring their amount with the event.
 */
using static Quarnby.AnalyticsParam;
using static Quarnby.EconomyAnalytics;

namespace Quarnby;

// Vehicles, trailers and fuel.
public sealed partial class GameplayAnalytics
{
    public static void LogVehicleAcquired(VehicleData data, string source)
    {
        // Comes first, as both the currency and the price in the event are taken from it.
        var paid = SpendPending("vehicle", data.vehicleId);
        // "real" needs two things: no payment in the game was found, and the vehicle is one sold
        // for real money. If a payment was found, its own currency is sent.
        var currency = !paid.Any && data.IsRealMoney ? Of("virtual_currency_name", "real") : CurrencyParam(paid);
        Track("vehicle_purchased", Of("vehicle_id", data.vehicleId), Of("source", source), currency, PriceParam(paid));
    }

    private void ListenToVehicles()
    {
        WhileActive.Listen(CarDealershipTerminal.OnVehiclePurchased, HandleVehiclePurchased);
        WhileActive.Listen(GarageManager.Instance?.OnSlotPurchased, HandleGarageSlotPurchased);
        WhileActive.Listen(GarageManager.Instance?.OnVehicleSold, HandleVehicleSold);
        // Adding and removing share one handler, which reads the whole count again, so the order
        // of the two doesn't matter.
        WhileActive.Listen(GarageManager.Instance?.OnVehicleAdded, HandleGarageChanged);
        WhileActive.Listen(GarageManager.Instance?.OnVehicleRemoved, HandleGarageChanged);
        WhileActive.Listen(VehicleConditionManager.OnConditionReset, HandleVehicleRepaired);
        WhileActive.Listen(FuelStationPanelUI.OnRefueled, HandleCarRefueled);
        WhileActive.Listen(FuelStationPanelUI.OnCanisterBought, HandleCanisterBought);
        WhileActive.Listen(TrailerManager.OnTrailerPurchased, HandleTrailerPurchased);
        WhileActive.Listen(TrailerManager.OnTrailerSold, HandleTrailerSold);
    }

    private static void HandleVehiclePurchased(VehicleData data, Node? vehicle) => LogVehicleAcquired(data, "dealer");

    private static void HandleVehicleSold(string instanceId, int refund)
    {
        // Booked by model, not by single vehicle, so the sales of one model add up under the same
        // id as its purchases.
        Earn("vehicle_sale", ModelId(instanceId), Money, refund);
        Track("vehicle_sold", Of("vehicle_id", ModelId(instanceId)), Of("refund", refund));
    }

    private static void HandleGarageChanged(Node vehicle, int spot) => RefreshVehicleCount();

    private static void HandleGarageSlotPurchased(int slots) =>
        TrackPaid("garage_slot_buy", SpendPending("garage_slot", null), Of("slots", slots));

    // This frame only: a sale resets the condition too, and pays nothing.
    private static void HandleVehicleRepaired(string vehicleId) => SpendPending("vehicle_repair", null, thisFrameOnly: true);

    private static void HandleCarRefueled(Veltra_FuelTank tank, float litres, int cost) => Spend("car_fuel", null, Money, cost);

    private static void HandleCanisterBought(FuelCanister canister) => SpendPending("canister", null);

    private static void HandleTrailerPurchased(TrailerData data, GameTrailer trailer)
    {
        var paid = SpendPending("trailer", data.trailerId);
        // A trailer for which no payment was found is reported as well, with "paid" false.
        TrackPaid("trailer_acquired", paid, Of("trailer_id", data.trailerId), Of("paid", paid.Any));
    }

    private static void HandleTrailerSold(TrailerData data, int refund) => Earn("trailer_sale", data.trailerId, Money, refund);

    private static void RefreshVehicleCount() => SetProperty("vehicles", GarageManager.Instance?.VehicleCount);

    /// <summary>
    /// Cuts at the first '#': "truck#12" gives "truck". An id without the mark, or with it at the
    /// very start as in "#12", comes back whole, so the result is not cut down to nothing.
    /// </summary>
    private static string ModelId(string instanceId) => instanceId.IndexOf('#') is > 0 and var mark ? instanceId[..mark] : instanceId;
}
