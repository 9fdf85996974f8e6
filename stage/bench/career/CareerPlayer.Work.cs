namespace Quarnby.Bench;

// How he works on: one job after another, and the drivers are sent before each.
internal partial class CareerPlayer
{
    /// <summary>For buildings, upgrades and customers; the market gets the rest, and all the crude.</summary>
    private const int GoodsToKeep = 40,
        BarrelsWorthARun = 4,
        MostTankloads = 2;

    private int _lastJob;
    private bool _isAtLongJob;

    /// <summary>Those that are long may wait for something themselves, and then he only hauls crude.</summary>
    private (string Name, bool IsLong, Func<bool> IsOpen, Action Do)[] Jobs =>
        [
            ("crude by truck", false, static () => true, SellALoad),
            ("the refinery", true, static () => Refinery.HasAccess, ServeRefinery),
            ("crude by tanker", false, IsTankloadReady, () => SellTankloads(MostTankloads)),
            ("the city", true, CanServeCity, ServeCity),
            ("the port", false, static () => Port is { ExportTrips: > 0, IsTankerBusy: false }, LoadShip),
            ("contracts", false, static () => Contracts.Npcs.Any(CanServe), ServeAnyCustomer),
            ("metal", true, CanMakeMetal, SellMetal),
        ];

    private static bool CanMakeMetal() => Tanker is null && Market.IsMarketUnlocked && Construction.HasBuilding(BuildingType.Smelter);

    private static bool CanServeCity() => City is { CompletedOrders: > 0, ActiveOrder: null, Offers.Count: > 0 };

    /// <summary>What takes long goes on while he works, or has the game closed.</summary>
    private void LetPass(double seconds)
    {
        if (!worksOn)
        {
            StayAway(seconds);
            return;
        }
        var (wasAtLongJob, end) = (_isAtLongJob, diary.Now + seconds + 1);
        _isAtLongJob = true;
        while (diary.Now < end)
        {
            DoNextJob();
            ClaimRewards();
            if (IsSittingOver)
                CallItADay();
        }
        _isAtLongJob = wasAtLongJob;
    }

    /// <summary>Nobody fetches materials for hours while his rigs' tanks are full.</summary>
    private void WorkBetween()
    {
        if (worksOn)
        {
            var wasAtLongJob = _isAtLongJob;
            _isAtLongJob = true;
            DoNextJob();
            _isAtLongJob = wasAtLongJob;
        }
        ClaimRewards();
    }

    private void DoNextJob()
    {
        TendRigs();
        SendDrivers();
        var jobs = Jobs;
        do _lastJob = (_lastJob + 1) % jobs.Length;
        while ((_isAtLongJob && jobs[_lastJob].IsLong) || !jobs[_lastJob].IsOpen());
        var (wasAtLongJob, jobBefore) = (_isAtLongJob, diary.Job);
        _isAtLongJob |= jobs[_lastJob].IsLong;
        diary.Job = jobs[_lastJob].Name;
        jobs[_lastJob].Do();
        (_isAtLongJob, diary.Job) = (wasAtLongJob, jobBefore);
    }

    /// <summary>A driver whose vehicle is broken waits for good.</summary>
    private static void SendDrivers()
    {
        foreach (var driver in Staff.Drivers)
            if (driver is { IsDriverAssigned: true, isOnDelivery: false } && !Staff.IsReadyForDelivery(driver))
                VehicleConditionManager.Instance!.TryRepairVehicle(driver.assignedVehicleId, out _);
        foreach (
            var rig in Rigs.Where(static rig => rig.BarrelsAround >= BarrelsWorthARun).OrderByDescending(static rig => rig.BarrelsAround)
        )
            if (!Contracts.HasOrders(Staff.GetDeliveryOrdersCost()) || !Staff.TryStartDelivery(rig, out _))
                return;
    }

    private void SellTankloads(int most = int.MaxValue)
    {
        for (var loads = 0; loads < most && IsTankloadReady(); loads++)
            SellATankload();
    }

    /// <summary>Takes what it has made to the market or the gas station, and brings a load of crude.</summary>
    private void ServeRefinery()
    {
        SellSurplus();
        foreach (var product in Refinery.Lines.Select(static line => line.Product).ToList())
            if (Refinery.GetLineReadyUnits(Refinery.GetLine(product)!) >= Bed.Capacity)
                FetchProduct(product);
        SellSurplus();
        BringCrude(Scenes.Find<RefineryIntakeZone>()!);
        foreach (var line in Refinery.Lines)
            Refinery.TrySetValve(line, open: true);
    }

    /// <summary>By the tanker, as often as a rig's tank is full and there is room for it: refined, crude is worth more.</summary>
    private void BringCrude(RefineryIntakeZone intake)
    {
        var hasCome = false;
        for (; IsTankloadReady() && Refinery.CrudeFreeSpace >= Tanker!.GetInChildren<VehicleOilTank>()!.Capacity; hasCome = true)
        {
            var tank = FetchATankload();
            DriveInto(intake, Tanker!);
            intake.OnDrainClicked();
            WaitFor(() => !tank.HasOil, 60, "the refinery takes the tankload");
        }
        if (!hasCome && Refinery.CrudeFreeSpace >= Bed.Capacity)
        {
            LoadCrude(Bed.Capacity);
            UnloadIn(intake, intake.OnDrainClicked);
        }
    }

    private void FetchProduct(ResourceType product)
    {
        DriveInto(Scenes.Find<RefineryLoadingZone>()!);
        Must(Refinery.LoadVehicle(Refinery.GetLine(product)!, Bed, Bed.Capacity) > 0, $"load the {product}");
        if (product == ResourceType.Gasoline && GasStationBusinessManager.Instance is { OperatorHired: true })
        {
            var bay = Scenes.Find<GasStationFuelDropZone>()!;
            DriveInto(bay);
            bay.OnUnloadClicked();
            Wait(1);
        }
        if (Bed.CurrentCount > 0)
            Unload();
    }

    private void SellFromFactory(ResourceType good)
    {
        DriveInto(Scenes.Find<MiniFactoryLoadingZone>()!);
        if (Factory.LoadVehicle(good, Bed, Bed.Capacity) < 1)
            return;
        Unload();
        SellSurplus();
    }

    private void SellMetal()
    {
        MakeMaterial(ResourceType.Metal, Bed.Capacity);
        SellSurplus();
    }

    private void SellSurplus()
    {
        if (!Market.IsMarketUnlocked)
            return;
        foreach (var good in MarketDealManager.TradableProducts)
            if (Warehouse.GetAmount(good) - (good == ResourceType.Oil ? 0 : GoodsToKeep) is > 0 and var surplus)
                SellGood(good, surplus);
    }
}
