using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>The end of a career, as a gift: everything built, researched and staffed, and a flat on the stage's server.</summary>
internal static class WholeCompany
{
    private const int Rigs = 19,
        Money = 200_000_000,
        FlatUnit = 7;

    public static Stage Begin()
    {
        var stage = Stage.NewGame(traffic: true, online: true);
        Grow(stage);
        LearnEverything();
        FillGarage();
        BuyBusinesses();
        BuyFlat(stage);
        DaysWork.Do(stage);
        return stage;
    }

    /// <summary>Buildings, rigs, and staff with their trucks.</summary>
    public static void Grow(Stage stage)
    {
        BenchGame.BuildEverything();
        PlayerWallet.Instance!.SetMoney(Money);
        OfficeManager.Instance!.LoadFromSave(new() { purchasedSlots = OfficeManager.MAX_SLOTS - OfficeManager.BASE_SLOTS });
        foreach (var site in DrillingSiteController.All.Take(Rigs - OilRigController.All.Count).ToList())
            site.LoadFromSave(new() { siteId = site.SiteId, state = (int)DrillingSiteState.Built });
        HireStaff();
        stage.Run(10);
    }

    /// <summary>What is at work now, so that a figure says what it was measured with.</summary>
    public static string Describe() =>
        $"{OilRigController.All.Count(static rig => rig.IsRunning)} of {OilRigController.All.Count} rigs, "
        + $"{RefineryController.All[0].RunningLineCount} refinery lines, "
        + $"{WorkstationController.All.Count(static machine => machine.IsBusy)} machines, "
        + $"{(MiniFactoryController.Instance!.IsRunning ? MiniFactoryController.Instance.Jobs.Count : 0)} factory jobs, "
        + $"{StaffManager.Instance!.AllStaff.Count} staff, "
        + $"{GarageManager.Instance!.VehicleCount} vehicles, "
        + $"{CityTraffic.Instance!.Cars.Count(static car => car.Node.IsActive)} cars, "
        + $"{MarketDealManager.Instance!.ActiveDealCount} deals, "
        + $"{ContractManager.Instance!.ActiveContracts.Count} contracts ({ContractManager.Instance.CompletedContractsCount} done), "
        + $"{PortTradeManager.Instance!.ExportTrips} voyages, "
        + $"{CityDevelopmentManager.Instance!.CompletedOrders} city orders, "
        + $"regional cycle {RegionProgressManager.Instance!.CycleId}, "
        + $"flat {ApartmentManager.Instance!.Unit}";

    private static void HireStaff()
    {
        var (staff, garage) = (StaffManager.Instance!, GarageManager.Instance!);
        staff.TryHire(staff.LandmanCandidates[0]);
        staff.TryHire(staff.FinancierCandidates[0]);
        staff.TryHire(staff.SalesManagerCandidates[0]);
        garage.LoadSlotsFromSave(garage.TotalSpots);
        foreach (var candidate in staff.DriverCandidates)
        {
            var truck = garage.SpawnIAPVehicleToGarage(garage.FindVehicleData("bus_02"));
            if (staff.TryHire(candidate))
                staff.AssignDriverToVehicle(staff.Drivers[^1], VehicleIdentity.IdOf(truck));
        }
    }

    private static void LearnEverything()
    {
        SystemUnlockManager.Instance!.DebugUnlockAll();
        ResearchLabManager.Instance!.DebugResearchAll();
        foreach (var profession in Enum.GetValues<ProfessionType>().Where(ProfessionManager.Instance!.IsPlayable))
            ProfessionManager.Instance.DebugSetLevel(profession, ProfessionManager.MaxLevel);
    }

    private static void FillGarage()
    {
        var garage = GarageManager.Instance!;
        foreach (var model in garage.GetCatalog().TakeWhile(_ => garage.HasFreeSpot))
            garage.SpawnIAPVehicleToGarage(model);
        foreach (var trailer in TrailerManager.Instance!.GetCatalog())
            TrailerManager.Instance.GrantTrailer(trailer, "gift");
    }

    private static void BuyBusinesses()
    {
        PortManager.Instance!.TryPayFee(out _);
        GasStationBusinessManager.Instance!.TryPurchase(out _);
        GasStationBusinessManager.Instance.TryHireOperator(out _);
        if (RegionProgressManager.Instance is { HasActiveCycle: false } region)
            region.Debug_ForceStartFirstCycle();
    }

    private static void BuyFlat(Stage stage)
    {
        var flats = ApartmentManager.Instance!;
        stage.RunUntil(() => flats is { IsReconciled: true, UnitsLoaded: true }, within: 40);
        flats.TryBuy(FlatUnit);
        stage.RunUntil(() => flats.HasApartment);
    }
}
