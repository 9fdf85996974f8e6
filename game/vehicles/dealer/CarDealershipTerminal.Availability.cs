/*
 * Answers whether a model can be bought now and, if not, which words to show. CanPurchase and
 * GetUnavailabilityReason go through the same obstacles side by side: gate, release, rig tank,
 * level, room and means of payment. A new condition must go into both, or a card would be locked
 * without a reason or give a reason while open. Nothing is stored, so the answers follow the
 * managers' state at the moment of the call. The cards ask both on each refresh, and
 * OnVehicleSelected asks again when a purchase starts.
 */
namespace Quarnby;

// Who may buy what, and the words for those who may not.
public sealed partial class CarDealershipTerminal
{
    private static string StoreUnavailable => Loc.GetOr("econ_shop_retrying", "Магазин недоступен. Повторяем подключение…");

    public bool CanPurchase(VehicleData? vehicle)
    {
        // A null model fails the pattern and is refused here, so the checks below can count on
        // having one.
        if (vehicle is not { IsReleased: true } || !SystemUnlockManager.IsGateOpen(vehicle.requiredUnlockId))
            return false;
        if (LacksRigTank(vehicle) || LacksLevel(vehicle) || !HasRoomFor(vehicle))
            return false;
        // A paid model doesn't look at the wallet. It needs a store that is initialized, a product
        // id that isn't empty and that product on offer.
        if (vehicle.IsRealMoney)
            return IAPManager.Instance is { IsInitialized: true } store
                && vehicle.iapProductId.Length > 0
                && store.IsProductAvailable(vehicle.iapProductId);
        // Without a wallet nothing can be paid, so the answer is no.
        return PlayerWallet.Instance?.CanAfford(vehicle.currencyType, vehicle.EffectivePrice) ?? false;
    }

    public string GetUnavailabilityReason(VehicleData? vehicle)
    {
        if (vehicle is null)
            return Loc.Get("dealer_vehicle_not_found");
        // The order decides which obstacle is named when several apply: a model that is both gated
        // and unreleased gives the gate's reason. An empty result means that no reason was found.
        if (!SystemUnlockManager.IsGateOpen(vehicle.requiredUnlockId))
            return SystemUnlockManager.GetLockReason(vehicle.requiredUnlockId);
        if (!vehicle.IsReleased)
            return Loc.Get("dealer_coming_soon");
        if (LacksRigTank(vehicle))
            return Loc.GetOr("dealer_need_rig_tank", "Нужна цистерна на вышке (уровень вышки 3)");
        if (LacksLevel(vehicle))
            return Loc.Get("dealer_level_required", vehicle.requiredLevel);
        if (!HasRoomFor(vehicle))
            return vehicle.IsRealMoney ? GarageBlockedReason() : Loc.Get("dealer_garage_full");
        return vehicle.IsRealMoney ? WhyStoreRefuses(vehicle) : WhyWalletRefuses(vehicle);
    }

    /// <summary>A paid vehicle could neither be parked nor wait for a sale to make room.</summary>
    public static bool IsGarageBlockedForPaidVehicle() =>
        GarageManager.Instance is { HasFreePhysicalSpot: false, CanFreeSpotBySelling: false };

    public static string GarageBlockedReason() => Loc.GetOr("dealer_iap_garage_blocked", "Места заняты машинами, которые нельзя продать");

    /// <summary>
    /// Concerns only tankers. Without an unlock manager nothing is held back, and the same goes for
    /// the level check below.
    /// </summary>
    internal static bool LacksRigTank(VehicleData vehicle) =>
        vehicle.IsTanker && SystemUnlockManager.Instance is { } unlocks && !unlocks.IsUnlocked(SystemUnlockManager.RigTank);

    /// <summary>
    /// A required level of 5 stops a player at 4 and lets one at 5 through. A requirement of 0
    /// means none.
    /// </summary>
    internal static bool LacksLevel(VehicleData vehicle) =>
        vehicle.requiredLevel > 0 && PlayerLevelSystem.Instance is { } levels && levels.Level < vehicle.requiredLevel;

    private static bool HasRoomFor(VehicleData vehicle)
    {
        // A paid model may be bought into a full garage as long as a sale could free a spot, since
        // it can wait for one. Only when no spot is free and none can be freed is it refused.
        if (vehicle.IsRealMoney)
            return !IsGarageBlockedForPaidVehicle();
        // Without a garage there is no limit to run into.
        if (GarageManager.Instance is not { } garage || garage.HasFreeSpot)
            return true;
        // The guide's truck must never fail for want of a slot: vehicles from the menu may have taken them all.
        return FtueGates.RestrictedDealerVehicleId == vehicle.vehicleId && garage.HasFreePhysicalSpot;
    }

    /// <summary>
    /// Unavailability is tested first, so it wins over the general "not ready". A store that is
    /// initialized but doesn't offer the product falls to the last case.
    /// </summary>
    private static string WhyStoreRefuses(VehicleData vehicle) =>
        IAPManager.Instance switch
        {
            { IsStoreUnavailable: true } => StoreUnavailable,
            { IsInitialized: true } store when store.IsProductAvailable(vehicle.iapProductId) => "",
            _ => Loc.Get("dealer_iap_not_ready"),
        };

    private static string WhyWalletRefuses(VehicleData vehicle)
    {
        var price = vehicle.EffectivePrice;
        if (PlayerWallet.Instance is not { } wallet || wallet.CanAfford(vehicle.currencyType, price))
            return "";
        // Each currency names the price, so the player sees how much is needed; for chips the
        // present balance is told as well.
        if (vehicle.IsPremium)
            return Loc.Get("dealer_not_enough_gems_need", price);
        return vehicle.IsChips
            ? Loc.GetOr(
                "dealer_not_enough_chips_need",
                "Не хватает фишек казино: нужно {0}, у вас {1}",
                $"{price:N0}",
                $"{wallet.Chips:N0}"
            )
            : Loc.Get("dealer_not_enough_money_need", $"{price:N0}");
    }
}
