/*
 * Serves a list of rigs in one go for the buttons that refuel, repair, start or empty them all.
 * Refuel, Repair and SendToWarehouse sort the caller's list in place by need, work down it until a
 * purchase or a check fails, then save once and show one toast with the count. Start keeps the
 * given order and tries each rig, since one refusal says nothing about the next. CountRuns sorts
 * as SendToWarehouse does, so that the number on the button follows the same priorities.
 */
using static Quarnby.ManagementFeedback;

namespace Quarnby;

/// <summary>
/// What a landman does at several rigs at one press: from the neediest on, up to the first shortfall of money, vouchers, drivers or
/// room. A toast says how far that was.
/// </summary>
internal static class RigBulkActions
{
    /// <summary>
    /// Negative puts a first, so the two fuel and wear orders rise from the lowest value. The pad
    /// order swaps b and a to fall instead, and as false sorts below true, a PadFull rig with 10
    /// barrels precedes a working one with 12.
    /// </summary>
    private static readonly Comparison<OilRigController> EmptiestFirst = static (a, b) => a.FuelNormalized.CompareTo(b.FuelNormalized),
        MostWornFirst = static (a, b) => a.ConditionNormalized.CompareTo(b.ConditionNormalized),
        // A rig that stands until its pad is cleared comes before fuller pads on which there is still room.
        MostUrgentPadFirst = static (a, b) =>
            (b.Status == RigStatus.PadFull, b.BarrelsAround).CompareTo((a.Status == RigStatus.PadFull, a.BarrelsAround));

    public static float LitersMissing(OilRigController rig) => rig.MaxFuel - rig.CurrentFuel;

    /// <summary>
    /// Rounded up to whole money: 10.5 litres at 3 make 31.5, so 32.
    /// </summary>
    public static int RefuelCost(OilRigController rig, int pricePerLiter) => (int)MathF.Ceiling(LitersMissing(rig) * pricePerLiter);

    /// <summary>The runs that can start now, for which the rigs are put in order.</summary>
    public static int CountRuns(List<OilRigController> rigs)
    {
        if (StaffManager.Instance is not { } staff)
            return 0;
        rigs.Sort(MostUrgentPadFirst);
        var (runs, cost) = (staff.CountRunsThatFit(rigs), staff.GetDeliveryOrdersCost());
        // Whole division drops a run that the vouchers cover in part: with 5 runs that fit, 7
        // orders and a cost of 2, the answer is 3. A cost below 1 skips the division.
        return cost < 1 ? runs : Math.Min(runs, (ContractManager.Instance?.Orders ?? 0) / cost);
    }

    /// <summary>With the vouchers for all of them.</summary>
    public static string SendLabel(int runs) =>
        StaffManager.Instance?.GetDeliveryOrdersCost() is > 0 and var cost && runs > 0
            ? Loc.GetOr("mgmt_bulk_send_orders", "Отправить все ({0}) — {1} орд.", runs, runs * cost)
            : Loc.GetOr("mgmt_bulk_send", "Отправить все ({0})", runs);

    public static void Refuel(List<OilRigController> rigs, int pricePerLiter)
    {
        rigs.Sort(EmptiestFirst);
        var served = 0;
        // The count of rigs served is also the index of the next one, so after the loop
        // rigs[served] is the first that was refused.
        while (served < rigs.Count && rigs[served].TryBuyFuelRemote(LitersMissing(rigs[served]), pricePerLiter))
            served++;
        // Taken before the partial fill, which may raise served to the full count; the toast must
        // still tell of the shortfall then.
        var isShort = served < rigs.Count;
        if (isShort && TryFillPartly(rigs[served], pricePerLiter))
            served++;
        SaveIfAny(served);
        Toast(
            isShort
                ? Loc.GetOr("mgmt_bulk_refuel_partial", "Заправлено {0} из {1} — не хватило денег", served, rigs.Count)
                : Loc.GetOr("mgmt_bulk_refuel_done", "Заправлено вышек: {0}", served)
        );
    }

    public static void Repair(List<OilRigController> rigs)
    {
        rigs.Sort(MostWornFirst);
        var repaired = 0;
        while (repaired < rigs.Count && rigs[repaired].TryRepairRemote())
            repaired++;
        // There is no partial repair, so the refused rig stays uncounted and its whole price is
        // reported as the shortfall.
        var isShort = repaired < rigs.Count;
        if (isShort)
            TrackMoneyShortfall("rig_bulk_repair", rigs[repaired].GetRepairCostPreview());
        SaveIfAny(repaired);
        Toast(
            isShort
                ? Loc.GetOr("mgmt_bulk_repair_partial", "Отремонтировано {0} из {1} — не хватило денег", repaired, rigs.Count)
                : Loc.GetOr("mgmt_bulk_repair_done", "Отремонтировано вышек: {0}", repaired)
        );
    }

    public static void Start(List<OilRigController> rigs)
    {
        var started = 0;
        foreach (var rig in rigs)
            started += rig.TryStartProductionRemote() ? 1 : 0;
        var dry = rigs.Count - started;
        Toast(
            dry > 0 ? Loc.Get("mgmt_bulk_start_partial", started, dry) : Loc.GetOr("mgmt_bulk_start_done", "Запущено вышек: {0}", started)
        );
    }

    public static void SendToWarehouse(List<OilRigController> rigs)
    {
        if (StaffManager.Instance is not { } staff)
            return;
        rigs.Sort(MostUrgentPadFirst);
        var (ordersCost, runs, barrels) = (staff.GetDeliveryOrdersCost(), 0, 0);
        foreach (var rig in rigs)
        {
            // Asked again before each rig, because the run just started has used up a driver,
            // vouchers and room.
            if (!CanSendAnother(staff, ordersCost))
                break;
            // Read before the start, while the barrels are still waiting at the rig. A rig that
            // refuses is passed over without ending the loop.
            var batch = staff.PeekDeliveryBatch(rig);
            // Saving is deferred here so that SaveIfAny can write once for the whole round.
            if (staff.TryStartDelivery(rig, out _, deferSave: true))
                (runs, barrels) = (runs + 1, barrels + batch);
        }
        SaveIfAny(runs);
        Toast(
            runs == 0
                ? Loc.GetOr("mgmt_bulk_send_none", "Нет доступных рейсов")
                : Loc.GetOr("mgmt_bulk_send_done", "Рейсов отправлено: {0} ({1} боч.)", runs, barrels)
        );
    }

    public static void SaveIfAny(int count)
    {
        if (count > 0)
            SaveManager.Instance?.QuickSave();
    }

    private static bool TryFillPartly(OilRigController rig, int pricePerLiter)
    {
        // Reports the price of the full fill, not of the litres that are bought next. The price
        // per litre must not be zero, as it divides the money below.
        TrackMoneyShortfall("rig_bulk_refuel", RefuelCost(rig, pricePerLiter));
        return Money / pricePerLiter is > 0 and var liters && rig.TryBuyFuelRemote(liters, pricePerLiter);
    }

    /// <summary>
    /// The shortfall of vouchers is reported only when a driver is free, so a lack of drivers isn't
    /// counted as a lack of vouchers.
    /// </summary>
    private static bool CanSendAnother(StaffManager staff, int ordersCost)
    {
        if (staff.GetFreeAssignedDriver() is null)
            return false;
        if (HasOrders(ordersCost))
            return staff.RoomForDeliveries > 0;
        TrackOrdersShortfall("driver_delivery", ordersCost);
        return false;
    }
}
