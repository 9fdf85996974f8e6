/*
 * Gathers what is wrong in the company into a list that the caller owns and reuses. Collect clears
 * it, asks rigs, staff, warehouse, gas station and works in turn, and sorts the result by Kind; a
 * manager that is missing adds nothing. Describe then turns an item into its two lines of text.
 * IsSameProblem and Signature serve a list on screen: the one finds a problem again in a newer
 * list, the other tells whether rows need to be made anew.
 */
namespace Quarnby;

/// <summary>The company's problems, the gravest first. Collecting them makes no garbage.</summary>
public static class ManagementAttention
{
    /// <summary>In the order in which they are shown.</summary>
    public enum Kind
    {
        /// <summary>
        /// The number is the rank that SortByKind compares, so the number given to a new kind
        /// decides its place in the list.
        /// </summary>
        NoLandman = 0,
        RigBroken = 1,
        RigNoFuel = 2,
        SalaryDebt = 3,
        DriverNoVehicle = 4,
        VehicleBroken = 5,
        RigPadFull = 6,
        RigStopped = 7,
        WarehouseFull = 8,
        GasNoOperator = 9,
        GasNoFuel = 10,
        WorksFull = 11,
    }

    /// <param name="Works">A refinery, factory or machine.</param>
    public readonly record struct Item(
        Kind Kind,
        OilRigController? Rig = null,
        StaffData? Staff = null,
        string? VehicleId = null,
        int Count = 0,
        int Cost = 0,
        Component? Works = null
    )
    {
        /// <summary>
        /// The node's id stands for the place in comparisons and in the signature; 0 means a
        /// problem with no place, such as unpaid salaries.
        /// </summary>
        public int PlaceId => (Rig ?? Works)?.Node.Id ?? 0;
        public bool IsCritical => Kind is Kind.RigBroken or Kind.RigNoFuel or Kind.SalaryDebt;
    }

    /// <summary>Fills the list anew and returns its length.</summary>
    public static int Collect(List<Item>? buffer)
    {
        if (buffer is null)
            return 0;
        buffer.Clear();
        CollectRigs(buffer);
        if (StaffManager.Instance is { } staff)
            CollectStaff(staff, buffer);
        // A warehouse with no capacity is not reported as full.
        if (ResourceWarehouse.Instance is { Capacity: > 0, IsFull: true })
            buffer.Add(new(Kind.WarehouseFull));
        // An owned station that does not sell is put down to the operator if none is hired, and
        // otherwise to fuel, so it gives one item and not two.
        if (GasStationBusinessManager.Instance is { IsOwned: true, IsSelling: false } station)
            buffer.Add(new(station.OperatorHired ? Kind.GasNoFuel : Kind.GasNoOperator));
        CollectWorks(buffer);
        SortByKind(buffer);
        return buffer.Count;
    }

    /// <summary>Those of one kind keep their order.</summary>
    public static void SortByKind(List<Item> items)
    {
        // An insertion sort: each item moves up past graver-ranked numbers and stops at an equal
        // one, which keeps the order within a kind; List.Sort does not promise that. Kinds 7, 1, 3
        // become 1, 7, 3 and then 1, 3, 7.
        for (var i = 1; i < items.Count; i++)
        for (var at = i; at > 0 && items[at - 1].Kind > items[at].Kind; at--)
            (items[at - 1], items[at]) = (items[at], items[at - 1]);
    }

    public static void Describe(Item item, out string title, out string detail)
    {
        // A rig may be gone by the time its item is described, as items can outlive the Collect
        // that made them; its name is then left empty.
        var rig = item.Rig.Live is null ? "" : RigNames.Display(RigRemoteActions.RigId(item.Rig));
        var staff = item.Staff?.staffName ?? "";
        (title, detail) = item.Kind switch
        {
            Kind.NoLandman => (
                Loc.GetOr("mgmt_att_no_landman", "Нет лендмена"),
                Loc.GetOr("mgmt_att_no_landman_d", "Вышками можно управлять только на месте")
            ),
            Kind.RigBroken => (
                Loc.GetOr("mgmt_att_rig_broken", "{0}: сломана", rig),
                Loc.GetOr("mgmt_att_rig_broken_d", "Добыча стоит до ремонта")
            ),
            Kind.RigNoFuel => (
                Loc.GetOr("mgmt_att_rig_no_fuel", "{0}: нет топлива", rig),
                Loc.GetOr("mgmt_att_rig_no_fuel_d", "Добыча стоит, пока бак пуст")
            ),
            Kind.SalaryDebt => (
                Loc.GetOr("mgmt_att_debt", "Долг по зарплате у сотрудников: {0}", item.Count),
                Loc.GetOr("mgmt_att_debt_d", "Пополните баланс — иначе они уйдут")
            ),
            Kind.DriverNoVehicle => (
                Loc.GetOr("mgmt_att_driver_idle", "{0}: без машины", staff),
                Loc.GetOr("mgmt_att_driver_idle_d", "Водитель не возит бочки и не приносит дохода")
            ),
            Kind.VehicleBroken => (
                Loc.GetOr("mgmt_att_vehicle_broken", "{0}: машине нужен ремонт", StaffUiText.VehicleName(item.VehicleId)),
                Loc.GetOr("mgmt_att_vehicle_broken_d", "Водитель {0} не поедет в рейс на ней", staff)
            ),
            Kind.RigPadFull => (
                Loc.GetOr("mgmt_att_rig_pad_full", "{0}: площадка полна", rig),
                Loc.GetOr("mgmt_att_rig_pad_full_d", "Бочек: {0} — добыча ждёт рейса", item.Count)
            ),
            Kind.RigStopped => (
                Loc.GetOr("mgmt_att_rig_stopped", "{0}: остановлена", rig),
                Loc.GetOr("mgmt_att_rig_stopped_d", "Топливо есть — можно запускать")
            ),
            Kind.WarehouseFull => (
                Loc.GetOr("mgmt_att_wh_full", "Склад полон"),
                Loc.GetOr("mgmt_att_wh_full_d", "Водителям некуда везти бочки — продайте нефть")
            ),
            Kind.GasNoOperator => (
                Loc.GetOr("mgmt_att_gas_no_operator", "АЗС без оператора"),
                Loc.GetOr("mgmt_att_gas_no_operator_d", "Продажи топлива стоят")
            ),
            Kind.GasNoFuel => (
                Loc.GetOr("mgmt_att_gas_no_fuel", "АЗС: нет топлива"),
                Loc.GetOr("mgmt_att_gas_no_fuel_d", "Привезите бензин на заправку")
            ),
            Kind.WorksFull => (Loc.Get("mgmt_att_works_full", NameOf(item.Works)), Loc.Get("mgmt_att_works_full_d")),
            _ => (item.Kind.ToString(), ""),
        };
    }

    /// <summary>Its price or amount may be another by now.</summary>
    public static bool IsSameProblem(Item a, Item b) =>
        (a.Kind, a.PlaceId, a.Staff, a.VehicleId) == (b.Kind, b.PlaceId, b.Staff, b.VehicleId);

    /// <summary>Changes with the list, so that its rows are made anew only then.</summary>
    public static int Signature(List<Item> items)
    {
        // Order counts, as each step multiplies what came before. Count and Cost are mixed in
        // although IsSameProblem ignores them, because a new price or amount must renew the row.
        // An empty list gives 17 * 31 + 0 = 527.
        var hash = 17;
        foreach (var item in items)
        {
            hash = Mix(hash, (int)item.Kind);
            hash = Mix(hash, item.PlaceId);
            hash = Mix(hash, item.Staff?.GetHashCode() ?? 0);
            hash = Mix(hash, item.Count);
            hash = Mix(hash, item.Cost);
        }
        return Mix(hash, items.Count);
    }

    /// <summary>
    /// Overflow is expected with a long list and simply wraps round.
    /// </summary>
    private static int Mix(int hash, int value) => unchecked((hash * 31) + value);

    private static void CollectRigs(List<Item> buffer)
    {
        var rigs = OilRigController.All;
        // One item for the company, not one for each rig, and none while there are no rigs to
        // manage.
        if (rigs.Count > 0 && !RigRemoteActions.HasLandman)
            buffer.Add(new(Kind.NoLandman));
        for (var i = 0; i < rigs.Count; i++)
            if (rigs[i].Live is { } rig && ProblemOf(rig) is { } problem)
                buffer.Add(problem);
    }

    /// <summary>
    /// A rig has one status and so gives at most one item. A full pad is no problem while a driver
    /// is delivering from that rig. The costs are worked out here so that Signature notices when a
    /// price changes.
    /// </summary>
    private static Item? ProblemOf(OilRigController rig) =>
        rig.Status switch
        {
            RigStatus.Broken => new(Kind.RigBroken, rig, Cost: rig.GetRepairCostPreview()),
            RigStatus.NoFuel => new(Kind.RigNoFuel, rig, Cost: RigRemoteActions.RefuelToFullCost(rig, RigRemoteActions.FuelPricePerLiter)),
            RigStatus.Stopped => new(Kind.RigStopped, rig),
            RigStatus.PadFull when StaffManager.Instance?.GetDriverDeliveringFromRig(RigRemoteActions.RigId(rig)) is null => new(
                Kind.RigPadFull,
                rig,
                Count: rig.BarrelsAround
            ),
            _ => null,
        };

    private static void CollectStaff(StaffManager staff, List<Item> buffer)
    {
        // Debts are summed into one item: three unpaid people give a single SalaryDebt with Count
        // 3.
        var unpaid = 0;
        for (var i = 0; i < staff.AllStaff.Count; i++)
            unpaid += staff.AllStaff[i].salaryDebt ? 1 : 0;
        if (unpaid > 0)
            buffer.Add(new(Kind.SalaryDebt, Count: unpaid));
        for (var i = 0; i < staff.Drivers.Count; i++)
        {
            var driver = staff.Drivers[i];
            // A driver gives one item at most: the vehicle's condition is asked about when there
            // is a vehicle and it is not on a run. Without a VehicleConditionManager the
            // comparison is null == false, which is false, so nothing is reported.
            if (!driver.IsDriverAssigned)
                buffer.Add(new(Kind.DriverNoVehicle, Staff: driver));
            else if (!driver.isOnDelivery && VehicleConditionManager.Instance?.CanDeliver(driver.assignedVehicleId) == false)
                buffer.Add(new(Kind.VehicleBroken, Staff: driver, VehicleId: driver.assignedVehicleId));
        }
    }

    private static void CollectWorks(List<Item> buffer)
    {
        // All three sorts of works share one kind, so this order, refineries, factory, machines,
        // is also the one on screen.
        var refineries = RefineryController.All;
        for (var i = 0; i < refineries.Count; i++)
            if (refineries[i].IsHeldUpByProduct)
                buffer.Add(new(Kind.WorksFull, Works: refineries[i]));
        if (MiniFactoryController.Instance is { IsHeldUpByProduct: true } factory)
            buffer.Add(new(Kind.WorksFull, Works: factory));
        var machines = WorkstationController.All;
        for (var i = 0; i < machines.Count; i++)
            if (machines[i].IsOutputBlocked)
                buffer.Add(new(Kind.WorksFull, Works: machines[i]));
    }

    /// <summary>
    /// A refinery has no case of its own and gets the common name, as does a missing component.
    /// </summary>
    private static string NameOf(Component? works) =>
        works switch
        {
            MiniFactoryController factory => Loc.Get(factory.titleKey),
            WorkstationController machine => machine.Title,
            _ => Loc.Get("phone_app_refinery"),
        };
}
