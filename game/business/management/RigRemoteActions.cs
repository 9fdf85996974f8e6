/*
 * Carries out a landman's orders at a single rig and returns whether they succeeded. The actions
 * pass through CanServe first, which turns away a missing or destroyed rig silently and a missing
 * landman with a toast. Refuelling and repair then work out the price, try to pay, and request a
 * save through SaveIf once the payment went through. RefuelToFullCost and RefuelToFull share the
 * same litre threshold and the same lowest price, so the cost shown matches the one charged
 * against.
 */
using System.Diagnostics.CodeAnalysis;
using static Quarnby.ManagementFeedback;

namespace Quarnby;

/// <summary>What a landman does at a rig for a player who isn't there. Each action tells by a toast why it is refused.</summary>
public static class RigRemoteActions
{
    /// <summary>
    /// Less than this missing counts as a full tank: at 99.6 of 100 litres the cost is 0 and
    /// RefuelToFull buys nothing.
    /// </summary>
    private const float LeastLiters = 0.5f;

    /// <summary>
    /// At least 1, since the price is also a divisor when money is turned into litres.
    /// </summary>
    public static int FuelPricePerLiter => Math.Max(1, GameBalanceConfig.Instance.rigFuelPricePerLiter);
    public static bool HasLandman => StaffManager.Instance is { HasLandman: true };

    /// <summary>With what a run costs.</summary>
    public static string SendLabel =>
        StaffManager.Instance?.GetDeliveryOrdersCost() is > 0 and var vouchers
            ? Loc.Get("mgmt_rig_send_cost", vouchers)
            : Loc.GetOr("mgmt_rig_send", "Отправить");

    public static string? RigId(OilRigController? rig) => rig.Live is { } live ? live.Get<OilRigIdentity>()?.RigId ?? live.Node.Name : null;

    /// <summary>
    /// Zero means nothing to buy, be it for a rig that is gone or a tank that is full. Otherwise it
    /// is rounded up: 10.2 litres at 3 cost 31.
    /// </summary>
    public static int RefuelToFullCost(OilRigController? rig, int pricePerLiter) =>
        rig.Live is { } live && LitersMissing(live) is >= LeastLiters and var liters
            ? (int)MathF.Ceiling(liters * Math.Max(1, pricePerLiter))
            : 0;

    public static bool CheckLandman()
    {
        if (!HasLandman)
            Toast(Loc.GetOr("mgmt_need_landman_short", "Нужен лендмен"));
        return HasLandman;
    }

    public static bool Start(OilRigController? rig)
    {
        if (!CanServe(rig))
            return false;
        // A rig that already runs counts as success, so pressing twice does no harm.
        if (rig.IsRunning || rig.TryStartProductionRemote())
            return true;
        // Wear is looked at before fuel, so a rig that is both broken and dry is told to be
        // repaired first.
        if (rig.ConditionNormalized <= 0)
            Toast(Loc.GetOr("mgmt_rig_err_broken", "Вышка сломана — сначала почините"));
        else if (!rig.HasFuelForCycle)
            Toast(Loc.GetOr("mgmt_rig_err_no_fuel", "Нет топлива — сначала заправьте вышку"));
        return false;
    }

    public static bool Stop(OilRigController? rig) => CanServe(rig) && rig.TryStopProductionRemote();

    /// <summary>Or with as many whole litres as the money buys.</summary>
    public static bool RefuelToFull(OilRigController? rig, int pricePerLiter)
    {
        if (!CanServe(rig))
            return false;
        var need = RefuelToFullCost(rig, pricePerLiter);
        if (need <= 0)
            return false;
        var (price, have) = (Math.Max(1, pricePerLiter), Money);
        if (have >= need)
            return SaveIf(rig.TryBuyFuelRemote(LitersMissing(rig), price));
        TrackMoneyShortfall("rig_remote_refuel", need);
        // The money doesn't reach for a full tank, so it is divided into whole litres: 25 at a
        // price of 10 buys 2. With less than the price of one litre, the toast names the full sum
        // instead.
        if (have / price is > 0 and var liters && SaveIf(rig.TryBuyFuelRemote(liters, price)))
        {
            Toast(Loc.GetOr("mgmt_rig_refuel_partial", "Залито {0} л — на полный бак не хватило денег", liters));
            return true;
        }
        ToastNeedMoney(need);
        return false;
    }

    public static bool Repair(OilRigController? rig)
    {
        if (!CanServe(rig))
            return false;
        // Read before the repair, because it is still needed afterwards to tell whether money was
        // the reason for a refusal.
        var cost = rig.GetRepairCostPreview();
        if (cost <= 0)
            return false;
        if (SaveIf(rig.TryRepairRemote()))
            return true;
        if (Money < cost)
        {
            ToastNeedMoney(cost);
            TrackMoneyShortfall("rig_remote_repair", cost);
        }
        return false;
    }

    public static bool SendToWarehouse(OilRigController? rig)
    {
        if (!CanServe(rig))
            return false;
        // Can't be null here: CanServe has just found a landman through this same instance.
        var staff = StaffManager.Instance!;
        // Asked before: another driver may be on his way from the same rig.
        var driver = staff.GetFreeAssignedDriver();
        if (!staff.TryStartDelivery(rig, out var error))
        {
            Toast(error);
            return false;
        }
        // The driver was picked before the start, but his load and remaining time are read after
        // it, when they belong to this run.
        Toast(
            Loc.GetOr(
                "mgmt_rig_sent",
                "Рейс на склад — бочек: {0}, водитель {1}, в пути {2}",
                driver!.deliveryBarrels,
                driver.staffName,
                StaffUiText.FormatTimer(driver.DeliverySecondsLeft)
            )
        );
        return true;
    }

    /// <summary>
    /// The rig is tested first, so no toast about a landman appears for a rig that is gone. The
    /// attribute lets callers use the rig without a null check after a true result.
    /// </summary>
    private static bool CanServe([NotNullWhen(true)] OilRigController? rig) => rig is { IsDestroyed: false } && CheckLandman();

    private static float LitersMissing(OilRigController rig) => Math.Max(0, rig.MaxFuel - rig.CurrentFuel);

    /// <summary>
    /// Hands its argument back, so a purchase can be wrapped in it inside a condition.
    /// </summary>
    private static bool SaveIf(bool isPaid)
    {
        if (isPaid)
            RequestSave();
        return isPaid;
    }
}
