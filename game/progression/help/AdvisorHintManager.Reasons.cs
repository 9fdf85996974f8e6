namespace Quarnby;

// What makes a hint due: something that happened, or the way things stand.
public sealed partial class AdvisorHintManager
{
    public float shortageWindowSeconds = 90;
    public int minOilForCraftHint = 10;
    public float missionIdleSeconds = 480;

    private readonly HashSet<string> _armed = [];
    private double _lastMissionProgressAt;

    private bool CouldMakeGasoline =>
        ConstructionManager.Instance?.HasBuilding(BuildingType.Refinery) == true
        && ResourceWarehouse.Instance is { } stock
        && stock.GetAmount(ResourceType.Oil) >= minOilForCraftHint
        && stock.GetAmount(ResourceType.Gasoline) < 1;

    private static bool CouldRestAtMotel =>
        MotelManager.Instance is { IsBooked: false } motel
        && MotelZone.Instance is not null
        && ApartmentManager.Instance is not { HasApartment: true }
        && RestedBuffManager.Instance is not { IsActive: true }
        && PlayerWallet.Instance?.Money >= 2L * motel.Price;

    private bool IsStoryStuck =>
        MissionManager.Instance?.TrackedMission is { Status: MissionStatus.Active, Data.isStoryMission: true }
        && Now - _lastMissionProgressAt >= missionIdleSeconds;

    private void ListenForReasons()
    {
        var missions = MissionManager.Instance;
        Listen(missions?.OnMissionProgressChanged, NoteProgress);
        Listen(missions?.OnMissionCompleted, NoteProgress);
        Listen(missions?.OnTrackedMissionChanged, NoteProgress);
        Listen(SystemUnlockManager.Instance?.OnSystemUnlocked, HandleUnlock);
        Listen(ConstructionManager.Instance?.OnConstructionCompleted, HandleBuilt);
        Listen(TrailerManager.OnTrailerPurchased, HandleTrailer);
        Listen(CarDealershipTerminal.OnVehiclePurchased, HandleVehicle);
    }

    private AdvisorHintCatalog.Hint? FirstDue()
    {
        foreach (var hint in AdvisorHintCatalog.Hints)
            if (!_shown.Contains(hint.Id) && (hint.Armed ? _armed.Contains(hint.Id) : Holds(hint.Id)))
                return hint;
        return null;
    }

    private bool Holds(string hintId) =>
        hintId switch
        {
            "metal" => WasShortOf(ResourceType.Metal),
            "materials" => WasShortOf(ResourceType.Wood) || WasShortOf(ResourceType.Stone),
            "warehouse_full" => ResourceWarehouse.Instance is { Capacity: > 0, IsFull: true },
            "craft_gasoline" => CouldMakeGasoline,
            "port_trade" => PortTradeManager.Instance is { IsTradeAvailable: true, ExportTrips: 0 },
            "city_orders" => CityDevelopmentManager.Instance is { ActiveOrder: null, Offers.Count: > 0 },
            "motel" => CouldRestAtMotel,
            "mission_idle" => IsStoryStuck,
            _ => false,
        };

    private bool WasShortOf(ResourceType type) => AdvisorSignals.SecondsSinceShortage(type) <= shortageWindowSeconds;

    private void NoteProgress(MissionRuntime? mission) => _lastMissionProgressAt = Now;

    private void HandleUnlock(string unlockId) =>
        Arm(
            unlockId switch
            {
                SystemUnlockManager.Trader => "unlock_trader",
                SystemUnlockManager.Contracts => "unlock_contracts",
                SystemUnlockManager.Management => "unlock_management",
                SystemUnlockManager.Market => "unlock_market",
                SystemUnlockManager.Port when !FtueGates.IsTutorialRunning => "unlock_port",
                SystemUnlockManager.QuarryPermit or SystemUnlockManager.LoggingPermit or SystemUnlockManager.MinePermit => "permit_harvest",
                _ => null,
            }
        );

    private void HandleBuilt(BuildingSlot slot, BuildingType type) =>
        Arm(
            type switch
            {
                BuildingType.ResearchCenter => "build_research",
                BuildingType.Sawmill or BuildingType.StoneCrusher or BuildingType.Smelter => "build_workstation",
                _ => null,
            }
        );

    private void HandleVehicle(VehicleData data, Node? vehicle)
    {
        if (data.isTractor && TrailerManager.Instance is not { SpawnedTrailers.Count: > 0 })
            Arm("tractor_no_trailer");
    }

    private void HandleTrailer(TrailerData data, GameTrailer trailer)
    {
        Disarm("tractor_no_trailer");
        Arm("trailer_hitch");
    }

    private void Arm(string? hintId)
    {
        if (hintId is not null && !_shown.Contains(hintId) && _armed.Add(hintId))
            Note($"Взведена подсказка '{hintId}'");
    }

    private void Disarm(string hintId)
    {
        if (_armed.Remove(hintId))
            Note($"Подсказка '{hintId}' снята со взвода — уже неактуальна");
    }
}
