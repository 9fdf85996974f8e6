using static Quarnby.MissionObjectiveType;

namespace Quarnby;

/// <summary>Where the next mission leads: to goods that it takes, else to a place marked for it, else to where such things are done.</summary>
internal static class MissionPlaces
{
    public static Node? Next =>
        MissionManager.Instance is not { NextMission: { } mission } missions
            ? AfterTheLast
            : missions.NextHaul.Target ?? OfWorkAtPort(missions.NextAtPort) ?? PlaceOf(mission);

    /// <summary>The next league takes no way; after the last one there is the customers' work.</summary>
    private static Node? AfterTheLast =>
        LeaderboardManager.Instance?.GetNextLeague() is null && ContractManager.Instance is { HasOfferToTake: true } ? Customer : null;

    /// <summary>He has an offer, and pays in vouchers, too.</summary>
    private static Node? Customer => NearestPlace.CustomerWithOffer()?.Node;

    private static Node? Dealership => NodeOf<CarDealershipZone>();
    private static Node? Office => NearestPlace.Slot(BuildingType.Office, built: true)?.Node;
    private static Node? ExportPier => PortExportBerth.Instance?.NextStop ?? NodeOf<PortTerminal>();
    private static Node? Scientist => ResearchNpc.First?.Node;

    /// <summary>Orders are taken at its door, or beside a truck in its yard, where they are delivered.</summary>
    private static Node? CityHall =>
        CityDevelopmentManager.Instance is { ActiveOrder: null }
        && PortDeliveryTask.ResolveDriveCargo() is null
        && CityHallDropZone.Instance is not { IsPlayerServed: true }
            ? NodeOf<CityHallTerminal>()
            : CityHallDropZone.Instance?.Node;

    /// <summary>The room that he has rented, his flat, or where a room is to be had.</summary>
    private static Node? Bed =>
        MotelManager.Instance is { IsBooked: true } motel ? MotelZone.Instance?.GetDoor(motel.Room)?.Node
        : ApartmentManager.Instance is { HasApartment: true } ? NodeOf<ApartmentIntercomInteractable>()
        : NodeOf<MotelReceptionInteractable>();

    public static Node? OfWorkAtPort(in PortDeliveryTask.State work) =>
        work is { stage: PortDeliveryTask.Stage.OrderNeeded, orderState: PortTradeManager.ImportOrderState.NoOrders }
            ? Customer
            : PortDeliveryTask.GetTarget(work);

    /// <summary>Who has no permit has to buy it first.</summary>
    public static Node? ZoneOf(ResourceType raw) =>
        HarvestZoneController.All.FirstOrDefault(zone => zone.PackResourceType == raw) is not { } zone ? null
        : zone.HasPermit ? zone.Node
        : PlaceOfUnlock(zone.PermitUnlockId);

    private static Node? PlaceOf(MissionRuntime mission) =>
        MissionSteps.NextObjective(mission) is not { } next || MissionSteps.OnlyTakesTime(mission)
            ? null
            // Where it ends he would stand in vain, as long as he can't do what comes first.
            : PlaceOf(next) ?? (MissionSteps.IsBarred(mission) ? null : PlaceOf(mission.Data));

    private static Node? PlaceOf(MissionData data) =>
        NearestPlace.OfMission(data.missionId)?.Node
        ?? (
            MissionSteps.MissingBuilding(data) is not BuildingType.None and var first
                ? NearestPlace.Slot(first, built: false)?.Node
                : PlaceOfObjective(data)
        );

    private static Node? PlaceOfObjective(MissionData data) =>
        data.objectiveType switch
        {
            BuildOilRig => OilRigLimitManager.Instance?.CanBuildNewRig() == false ? null : NearestPlace.FreeSite()?.Node,
            BuildBuilding => NearestPlace.Slot(data.filterBuildingType, built: false)?.Node,
            AssignDriver when StaffManager.Instance is { DriverNeedsVehicle: true } => Dealership,
            DriverDelivery when MissionSteps.LacksVouchers => Customer,
            DriverDelivery when MissionSteps.IsOilStill => NearestPlace.Rig()?.Node,
            HireStaff or AssignDriver or DriverDelivery => Office,
            RegisterCompany => FtueManager.Instance?.RegistrationPoint ?? NodeOf<CompanyRegistrationTrigger>(),
            CompleteContract => Customer,
            SellAtMarket or SellAtMarketTotal => NearestPlace.Slot(BuildingType.Market, built: true)?.Node,
            BuyVehicle => Dealership,
            CraftResource when MissionSteps.NextResearch(data) >= 0 => Scientist,
            CraftResource => NearestPlace.Refinery()?.Node ?? NearestPlace.Slot(BuildingType.Refinery, built: true)?.Node,
            ResearchResource => Scientist ?? NearestPlace.Slot(BuildingType.ResearchCenter, built: true)?.Node,
            BuyGasStation => GasStationBusinessManager.Instance?.Node,
            PortExportTripsTotal or PortExportTrip => ExportPier,
            CityOrdersTotal or CityOrderComplete or ReachCityLevel when MissionSteps.LacksCityOrder => ExportPier,
            CityOrdersTotal or CityOrderComplete or ReachCityLevel => CityHall,
            UnlockSystem => PlaceOfUnlock(data.filterUnlockId),
            HarvestResource when data.useResourceFilter => ZoneOf(data.filterResourceType),
            HarvestResource => NearestPlace.Harvest() is { } zone ? ZoneOf(zone.PackResourceType) : null,
            // They come with sales.
            OpenLootContainer when LootManager.Instance?.OpeningRefusal == LootRefusal.NotEnoughContainers => NodeOf<OilRefineryTerminal>(),
            OpenLootContainer => LootPortTerminal.Instance?.Node,
            BuyTrailer => TrailerParkingZone.Instance?.Node,
            BuyTraderLot => ResourceTraderManager.Instance is { HasOffer: false } ? null : NodeOf<ResourceTraderNpc>(),
            BarterTrade => NearestPlace.BarterShop()?.Node,
            SleepAtHome => Bed,
            // Marked by itself.
            RentMotelRoom => null,
            SellAtRefinery or SellOilBarrels or EarnMoneyTotal or AccumulateMoney or ReachLevel => null,
        };

    private static Node? PlaceOfUnlock(string unlockId) =>
        unlockId switch
        {
            SystemUnlockManager.RefineryAccess => NearestPlace.Refinery()?.Node,
            SystemUnlockManager.RigTank => NearestPlace.RigForTank()?.Node,
            _ when GameBalanceConfig.Instance.researchPermitsSoldByNpc && NearestPlace.PermitSeller(unlockId) is { } seller => seller.Node,
            _ => Scientist,
        };

    private static Node? NodeOf<T>()
        where T : Component => Scenes.Find<T>()?.Node;
}
