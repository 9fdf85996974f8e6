using static Quarnby.MissionObjectiveType;

namespace Quarnby;

/// <summary>Leads to the goods that a mission takes. It remembers the way of the last one, so only who settles what is next asks it.</summary>
public sealed class MissionHaul
{
    private readonly Haul _haul = new();
    private (MissionRuntime? Mission, int Step) _last;

    public HaulStep Claim => _haul.Claim;
    public bool IsClearing => _haul.IsClearing;

    /// <summary>Wanted in the warehouse for what is to be built or bought.</summary>
    public IReadOnlyList<ContractRequirement> Materials { get; private set; } = [];

    /// <summary>Why, where the mission doesn't name it.</summary>
    public string? MaterialsReason { get; private set; }

    public void Forget()
    {
        _last = default;
        _haul.Forget();
    }

    public HaulStep NextFor(MissionRuntime? mission)
    {
        (Materials, MaterialsReason) = ([], null);
        if (!MissionSteps.TryGetCurrent(mission, out var now))
            return default;
        if (_last.Mission is not null && _last != (mission, now.index))
            _haul.Forget();
        _last = (mission, now.index);
        var (next, open) = (MissionSteps.NextObjective(mission)!, (int)Math.Max(1, now.target - now.current));
        return now.check switch
        {
            MissionStepCheck.CargoUnits => _haul.Next(
                HaulPlace.Minimarket,
                NearestPlace.BarterShop()?.Node,
                [new(next.filterResourceType, (int)now.target)]
            ),
            MissionStepCheck.RefineryLoaded => _haul.Next(
                HaulPlace.Refinery,
                NearestPlace.Refinery()?.IntakeBay,
                [new(ResourceType.Oil, open)]
            ),
            _ => ForObjective(next, open),
        };
    }

    public static List<ContractRequirement> LackingFor(BuildingType type) =>
        Lacking(
            ConstructionManager
                .Instance?.GetBuildingData(type)
                ?.resourceRequirements.Select(static need => (need.resourceType, need.amount))
        );

    /// <summary>For its next tier, as long as the rig is too small for one.</summary>
    public static List<ContractRequirement> LackingForRigTank()
    {
        if (NearestPlace.RigForTank() is not { } rig)
            return [];
        if (rig.RigTier >= OilRigController.TankRequiredTier)
            return Lacking([(ResourceType.Metal, rig.GetTankBuildMetalCost())]);
        rig.GetTierResourceCost(rig.RigTier + 1, out var wood, out var stone, out var metal);
        return Lacking([(ResourceType.Wood, wood), (ResourceType.Stone, stone), (ResourceType.Metal, metal)]);
    }

    /// <param name="open">So much of it is still to be done.</param>
    private HaulStep ForObjective(MissionData data, int open) =>
        data.objectiveType switch
        {
            SellOilBarrels => ForCrudeSale(open),
            SellAtRefinery => ForCrudeSale(open * Carrier.Capacity(HaulPlace.CrudeSale)),
            EarnMoneyTotal when OilPriceManager.Instance is { } prices => ForCrudeSale(
                (int)(open / Math.Max(1, prices.GetCurrentPricePerUnit()))
            ),
            CraftResource when data.useResourceFilter && MissionSteps.NextResearch(data) < 0 => _haul.ToMake(data.filterResourceType, open),
            SellAtMarket or SellAtMarketTotal => ForMarket(),
            PortExportTripsTotal or PortExportTrip => ForExport(),
            BuyTraderLot => ForTrader(),
            UnlockSystem when data.filterUnlockId == SystemUnlockManager.RigTank => ForRigTank(),
            BuildBuilding => ForBuilding(data.filterBuildingType),
            BuyVehicle => ForGarageSpot(),
            AssignDriver when StaffManager.Instance is { DriverNeedsVehicle: true } => ForGarageSpot(),
            DriverDelivery when StaffManager.Instance is { RoomForDeliveries: < 1 } => Haul.ToSellStock(),
            CompleteContract => ContractDeliveryTask.GetFirst().Haul,
            HarvestResource when data.useResourceFilter => _haul.ToHarvest(data.filterResourceType, open),
            HarvestResource => NearestPlace.Harvest() is { } zone ? _haul.ToHarvest(zone.PackResourceType, open) : default,
            CraftResource or UnlockSystem or ResearchResource or AccumulateMoney or ReachLevel or BarterTrade or OpenLootContainer =>
                default,
            RegisterCompany or HireStaff or AssignDriver or DriverDelivery or BuildOilRig or BuyTrailer or BuyGasStation => default,
            CityOrdersTotal or CityOrderComplete or ReachCityLevel or RentMotelRoom or SleepAtHome => default,
        };

    /// <summary>Whatever is too much for a mission sells just as well.</summary>
    private HaulStep ForCrudeSale(int barrels) =>
        _haul.Supply(
            HaulPlace.CrudeSale,
            Scenes.Find<OilRefineryTerminal>()?.Node,
            [new(ResourceType.Oil, Carrier.Capacity(HaulPlace.CrudeSale))],
            barrels
        );

    /// <summary>It sells what lies in the warehouse. When that is too little of anything, a truckload of crude is the easiest to get.</summary>
    private HaulStep ForMarket()
    {
        if (MarketDealManager.Instance is not { IsMarketUnlocked: true, HasStockToSell: false } market)
            return default;
        return ForWarehouse(Lacking([(ResourceType.Oil, Math.Max(market.GetMinVolume(), Carrier.Capacity(HaulPlace.Warehouse)))]));
    }

    private HaulStep ForExport() =>
        PortTradeManager.Instance is { } port && (port.ActiveExport ?? port.FirstUnlockedExport()) is { } good
            ? _haul.Next(
                HaulPlace.ExportPier,
                PortExportBerth.Instance?.MarkerTarget,
                [new(good.resourceType, good.batchUnits - port.ExportLoaded)]
            )
            : default;

    private HaulStep ForTrader()
    {
        if (ResourceTraderManager.Instance is not { } trader)
            return default;
        if (!trader.HasRoomForLot)
            return Haul.ToSellStock();
        var offered = ResourceTraderManager.TradableLots.Where(lot => trader.LotsOf(lot) > 0);
        var price = offered.Select(trader.GetLotPrice).DefaultIfEmpty().Min();
        return _haul.Next(
            HaulPlace.Trader,
            ResourceTraderNpc.Current?.Node,
            [new(ResourceType.Oil, Math.Max(0, price - trader.DepositedBarrels))]
        );
    }

    private HaulStep ForBuilding(BuildingType type) =>
        ConstructionManager.Instance?.IsUnderConstruction(type) == false ? ForWarehouse(LackingFor(type)) : default;

    /// <summary>The dealer sells one along with the vehicle, when the garage is full.</summary>
    private HaulStep ForGarageSpot()
    {
        if (
            GarageManager.Instance is not { HasFreeSpot: false } garage
            || !garage.GetNextSlotInfo(out _, out var wood, out var stone, out var metal, out _)
        )
            return default;
        MaterialsReason = Loc.Get("dealer_garage_full");
        return ForWarehouse(Lacking([(ResourceType.Wood, wood), (ResourceType.Stone, stone), (ResourceType.Metal, metal)]));
    }

    private HaulStep ForRigTank() => ForWarehouse(LackingForRigTank());

    /// <summary>What is built takes its materials from there.</summary>
    private HaulStep ForWarehouse(List<ContractRequirement> lacking)
    {
        Materials = lacking;
        return lacking.Count > 0 ? _haul.Supply(HaulPlace.Warehouse, ContractBoardUtil.FindWarehouseZone(), lacking) : default;
    }

    private static List<ContractRequirement> Lacking(IEnumerable<(ResourceType Type, int Units)>? materials) =>
        [
            .. (materials ?? [])
                .Select(static need => new ContractRequirement(need.Type, need.Units - ContractBoardUtil.WarehouseAmount(need.Type)))
                .Where(static need => need.amount > 0),
        ];
}
