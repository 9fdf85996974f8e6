/*
 * Carries out the four bulk actions behind the buttons. Act lets an action run only with a landman
 * and redraws the buttons afterwards. An action gathers its candidates into _sortBuffer, works
 * through them one rig at a time and reports the result in a toast. Refuelling and repair stop at
 * the first refusal, sending stops when CanSendAnother says no, and starting tries every
 * candidate. SaveIfAny saves once after the loop instead of once per rig.
 */
using static Quarnby.ManagementFeedback;

namespace Quarnby;

// Each goes from the neediest rig on, stops at the first shortfall, and says how far it came.
public sealed partial class ManagementRigBulkActionsUI
{
    /// <summary>
    /// Fuel and condition compare as normalized values, so a small tank nearly empty comes before a
    /// large one half full. The barrels comparison swaps its operands to put the largest heap
    /// first.
    /// </summary>
    private static readonly Comparison<OilRigController> FuelAscComparison = static (a, b) => a.FuelNormalized.CompareTo(b.FuelNormalized),
        ConditionAscComparison = static (a, b) => a.ConditionNormalized.CompareTo(b.ConditionNormalized),
        BarrelsDescComparison = static (a, b) => b.BarrelsAround.CompareTo(a.BarrelsAround);

    /// <summary>Two, for the buttons are counted anew in the middle of an action.</summary>
    private readonly List<OilRigController> _sortBuffer = [],
        _countBuffer = [];

    private static void SaveIfAny(int count)
    {
        if (count > 0)
            SaveManager.Instance?.QuickSave();
    }

    private void Act(Action action)
    {
        if (!_hasLandman)
            return;
        action();
        ForceRefresh();
    }

    /// <summary>
    /// The result is _sortBuffer itself, so it holds only until the next call.
    /// </summary>
    private List<OilRigController> Candidates(Predicate<OilRigController> applies, Comparison<OilRigController>? order = null) =>
        Gather(_sortBuffer, applies, order);

    private List<OilRigController> Gather(
        List<OilRigController> into,
        Predicate<OilRigController> applies,
        Comparison<OilRigController>? order = null
    )
    {
        into.Clear();
        // Destroyed rigs are dropped before the predicate runs, so predicates may read a rig
        // without checking. Without an order, the sequence of _rigs is kept.
        foreach (var rig in _rigs)
            if (!rig.IsDestroyed && applies(rig))
                into.Add(rig);
        if (order is not null)
            into.Sort(order);
        return into;
    }

    /// <summary>Those whose own button invites to it; where there are none, all that are worn at all.</summary>
    private List<OilRigController> GatherToRepair(List<OilRigController> into) =>
        Gather(into, static rig => rig.IsWorthRepair, ConditionAscComparison).Count > 0
            ? into
            : Gather(into, static rig => rig.NeedsRepair, ConditionAscComparison);

    private void OnRefuelAllClicked()
    {
        var (rigs, served) = (Candidates(NeedsFuel, FuelAscComparison), 0);
        // Fills whole tanks, emptiest first, until a purchase fails; served is then both the count
        // of filled rigs and the index of the one that failed.
        while (served < rigs.Count && rigs[served].TryBuyFuelRemote(LitersMissing(rigs[served]), _pricePerLiter))
            served++;
        // Settled before the partial fill, so the toast still mentions the lack of money when that
        // fill raises served. With three rigs and money for one and a half tanks, the loop serves
        // 1, the partial fill makes it 2, and the toast says 2 of 3.
        var isShort = served < rigs.Count;
        if (isShort && TryFillPartly(rigs[served]))
            served++;
        SaveIfAny(served);
        Toast(
            isShort
                ? Loc.GetOr("mgmt_bulk_refuel_partial", "Заправлено {0} из {1} — не хватило денег", served, rigs.Count)
                : Loc.GetOr("mgmt_bulk_refuel_done", "Заправлено вышек: {0}", served)
        );
    }

    private bool TryFillPartly(OilRigController rig)
    {
        TrackMoneyShortfall("rig_bulk_refuel", RefuelCost(rig));
        // Spends what is left: money of 60 at a price of 20 buys 3 liters. Setup keeps the price
        // at 1 or more, so the division can't meet a zero, and with no money no purchase is tried.
        return Money / _pricePerLiter is > 0 and var liters && rig.TryBuyFuelRemote(liters, _pricePerLiter);
    }

    private void OnRepairAllClicked()
    {
        var (rigs, repaired) = (GatherToRepair(_sortBuffer), 0);
        while (repaired < rigs.Count && rigs[repaired].TryRepairRemote())
            repaired++;
        var isShort = repaired < rigs.Count;
        // Only when the loop stopped early does this index name a rig, the one that couldn't be
        // repaired.
        if (isShort)
            TrackMoneyShortfall("rig_bulk_repair", rigs[repaired].GetRepairCostPreview());
        SaveIfAny(repaired);
        Toast(
            isShort
                ? Loc.GetOr("mgmt_bulk_repair_partial", "Отремонтировано {0} из {1} — не хватило денег", repaired, rigs.Count)
                : Loc.GetOr("mgmt_bulk_repair_done", "Отремонтировано вышек: {0}", repaired)
        );
    }

    private void OnStartAllClicked()
    {
        // AwaitsStart also lets through rigs without fuel, which the button's count leaves out
        // through CanStart. That is how the toast can name those that stayed idle: 5 waiting and 3
        // started leave 2.
        var (rigs, started) = (Candidates(AwaitsStart), 0);
        foreach (var rig in rigs)
            started += rig.TryStartProductionRemote() ? 1 : 0;
        var dry = rigs.Count - started;
        Toast(
            dry > 0 ? Loc.Get("mgmt_bulk_start_partial", started, dry) : Loc.GetOr("mgmt_bulk_start_done", "Запущено вышек: {0}", started)
        );
    }

    private void OnSendAllClicked()
    {
        if (StaffManager.Instance is not { } staff)
            return;
        var (ordersCost, runs, barrels) = (staff.GetDeliveryOrdersCost(), 0, 0);
        foreach (var rig in Candidates(AwaitsRun, BarrelsDescComparison))
        {
            // Asked anew before each run, since the run before it may have used up a driver,
            // orders or room.
            if (!CanSendAnother(staff, ordersCost))
                break;
            // Read before the start, because the delivery may change what lies at the rig; it is
            // added only if the start succeeds. A refused rig is passed over and the next is
            // tried.
            var batch = staff.PeekDeliveryBatch(rig);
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

    private static bool CanSendAnother(StaffManager staff, int ordersCost)
    {
        // The driver is checked first, so a lack of orders is tracked as a shortfall only when
        // someone could have driven.
        if (staff.GetFreeAssignedDriver() is null)
            return false;
        if (HasOrders(ordersCost))
            return staff.RoomForDeliveries > 0;
        TrackOrdersShortfall("driver_delivery", ordersCost);
        return false;
    }
}
