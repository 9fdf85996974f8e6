using static Quarnby.MissionObjectiveType;

namespace Quarnby;

/// <summary>Where the next mission leads: to goods that it takes, else to a place marked for it, else to that of its current step, else to that of its objective.</summary>
public sealed class MissionPlaces
{
    // Each is searched for once.
    private readonly Lazy<CarDealershipZone?> _dealership = Search<CarDealershipZone>();
    private readonly Lazy<PortTerminal?> _portTerminal = Search<PortTerminal>();
    private readonly Lazy<CityHallTerminal?> _cityHall = Search<CityHallTerminal>();
    private readonly Lazy<ResourceTraderNpc?> _trader = Search<ResourceTraderNpc>();
    private readonly Lazy<CompanyRegistrationTrigger?> _registration = Search<CompanyRegistrationTrigger>();
    private readonly Lazy<MotelReceptionInteractable?> _reception = Search<MotelReceptionInteractable>();
    private readonly Lazy<ApartmentIntercomInteractable?> _intercom = Search<ApartmentIntercomInteractable>();

    private static Node? Office => NearestPlace.Slot(BuildingType.Office, built: true)?.Node;
    private static Node? Scientist => ResearchNpc.First?.Node;
    private Node? ImportPier => PortImportBerth.Instance?.MarkerTarget ?? NodeOf(_portTerminal);
    private Node? ExportPier => PortExportBerth.Instance?.NextStop ?? NodeOf(_portTerminal);

    /// <summary>Orders are taken at its door, or beside a truck in its yard, where they are delivered.</summary>
    private Node? CityHall =>
        CityDevelopmentManager.Instance is { ActiveOrder: null }
        && PortDeliveryTask.ResolveDriveCargo() is null
        && CityHallDropZone.Instance is not { IsPlayerServed: true }
            ? NodeOf(_cityHall)
            : CityHallDropZone.Instance?.Node;

    /// <summary>The room that he has rented, his flat, or where a room is to be had.</summary>
    private Node? Bed =>
        MotelManager.Instance is { IsBooked: true } motel ? MotelZone.Instance?.GetDoor(motel.Room)?.Node
        : ApartmentManager.Instance is { HasApartment: true } ? NodeOf(_intercom)
        : NodeOf(_reception);

    public Node? Next =>
        MissionManager.Instance is not { NextMission: { } mission } missions ? AfterTheLast
        : MissionSteps.IsFinished(mission) || MissionSteps.IsInHand(mission) ? null
        : missions.NextHaul.Target
            ?? PortDeliveryTask.GetTarget(missions.NextAtPort)
            ?? NearestPlace.OfMission(mission.Data.missionId)?.Node
            ?? ResolveStepTarget(mission)
            ?? (AsksForLevel(mission) ? null : ResolveFallbackTarget(mission.Data));

    /// <summary>The next league takes no way; after the last one there is the customers' work.</summary>
    private static Node? AfterTheLast =>
        LeaderboardManager.Instance?.GetNextLeague() is null && ContractManager.Instance is { HasOfferToTake: true }
            ? NearestPlace.CustomerWithOffer()?.Node
            : null;

    /// <summary>Who has no permit has to buy it first.</summary>
    public static Node? ZoneOf(ResourceType raw) =>
        HarvestZoneController.All.FirstOrDefault(zone => zone.PackResourceType == raw) is not { } zone ? null
        : zone.HasPermit ? zone.Node
        : PlaceOfUnlock(zone.PermitUnlockId);

    /// <summary>All work brings experience, and where the mission ends he would stand in vain.</summary>
    private static bool AsksForLevel(MissionRuntime mission) =>
        MissionSteps.TryGetCurrent(mission, out var now) && now.step?.check == MissionStepCheck.PlayerLevel;

    private Node? ResolveStepTarget(MissionRuntime mission)
    {
        if (!MissionSteps.HasGuidance(mission.Data) || !MissionSteps.TryGetCurrent(mission, out var current))
            return null;
        return current is { isMain: false, step: { } step } ? PlaceOf(step) : null;
    }

    private Node? PlaceOf(MissionStep step) =>
        step.check switch
        {
            MissionStepCheck.Unlock => IsResearched(step.param) && Scientist is { } scientist ? scientist : PlaceOfUnlock(step.param),
            MissionStepCheck.CompanyRegistered => FtueManager.Instance?.RegistrationPoint ?? NodeOf(_registration),
            MissionStepCheck.Building when step.TryGetEnumParam(out BuildingType type) => NearestPlace.Slot(type, built: false)?.Node,
            MissionStepCheck.DriverWithVehicle when StaffManager.Instance is { DriverNeedsVehicle: true } => NodeOf(_dealership),
            MissionStepCheck.Staff or MissionStepCheck.DriverWithVehicle => Office,
            MissionStepCheck.ContractActive => NearestPlace.CustomerWithOffer()?.Node,
            MissionStepCheck.ResearchStarted => Scientist,
            MissionStepCheck.Harvested when step.TryGetEnumParam(out ResourceType raw) => ZoneOf(raw),
            MissionStepCheck.OwnTractor => NodeOf(_dealership),
            MissionStepCheck.CityOrderAccepted => CityHall,
            MissionStepCheck.CityImportOrdered => NodeOf(_portTerminal) ?? ImportPier,
            MissionStepCheck.CityGoodsInCargo => ImportPier,
            _ => null,
        };

    private Node? ResolveFallbackTarget(MissionData data) =>
        data.objectiveType switch
        {
            BuildOilRig => OilRigLimitManager.Instance?.CanBuildNewRig() == false ? null : NearestPlace.FreeSite()?.Node,
            BuildBuilding => NearestPlace.Slot(data.filterBuildingType, built: false)?.Node,
            HireStaff or AssignDriver => Office,
            SellAtMarket or SellAtMarketTotal => NearestPlace.Slot(BuildingType.Market, built: true)?.Node,
            BuyVehicle => NodeOf(_dealership),
            CraftResource when MissionSteps.NextResearch(data) >= 0 => Scientist,
            CraftResource => NearestPlace.Refinery()?.Node ?? NearestPlace.Slot(BuildingType.Refinery, built: true)?.Node,
            ResearchResource => Scientist ?? NearestPlace.Slot(BuildingType.ResearchCenter, built: true)?.Node,
            BuyGasStation => GasStationBusinessManager.Instance?.Node,
            PortExportTripsTotal or PortExportTrip => ExportPier,
            CityOrdersTotal or CityOrderComplete or ReachCityLevel => CityHall,
            UnlockSystem => PlaceOfUnlock(data.filterUnlockId),
            HarvestResource when data.useResourceFilter => ZoneOf(data.filterResourceType),
            HarvestResource when NearestPlace.Harvest() is { } zone => ZoneOf(zone.PackResourceType),
            OpenLootContainer => LootPortTerminal.Instance?.Node,
            BuyTrailer => TrailerParkingZone.Instance?.Node,
            BuyTraderLot => NodeOf(_trader),
            BarterTrade => NearestPlace.BarterShop()?.Node,
            SleepAtHome => Bed,
            _ => null,
        };

    private static bool IsResearched(string unlockId) =>
        unlockId != SystemUnlockManager.RefineryAccess
        && ResearchCatalog.IsKnownUnlockId(unlockId)
        && !(ResearchCatalog.IsPermitId(unlockId) && GameBalanceConfig.Instance.researchPermitsSoldByNpc);

    private static Node? PlaceOfUnlock(string unlockId) =>
        unlockId switch
        {
            "" => null,
            SystemUnlockManager.ResearchPermit => Scientist,
            SystemUnlockManager.RefineryAccess => NearestPlace.Refinery()?.Node,
            SystemUnlockManager.RigTank => NearestPlace.RigForTank()?.Node,
            _ => NearestPlace.PermitSeller(unlockId)?.Node,
        };

    private static Lazy<T?> Search<T>()
        where T : Component => new(static () => Scenes.Find<T>());

    private static Node? NodeOf<T>(Lazy<T?> found)
        where T : Component => found.Value.Live?.Node;
}
