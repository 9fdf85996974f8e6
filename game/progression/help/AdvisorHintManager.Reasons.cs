namespace Quarnby;

// What makes a hint due: something that happened, or the way things stand.
public sealed partial class AdvisorHintManager
{
    public float shortageWindowSeconds = 90;
    public int minOilForCraftHint = 10;
    public float missionIdleSeconds = 480;

    private readonly HashSet<string> _armed = [];
    private string? _onCard;
    private double _lastMissionProgressAt;
    private (MissionRuntime?, int, long) _lastMissionStep;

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
        MissionManager.Instance is { TrackedMission: { Status: MissionStatus.Active, Data.isStoryMission: true } tracked } missions
        && missions.NextMission == tracked
        && HudTaskFocus.Now.IsGoal
        && Now - _lastMissionProgressAt >= missionIdleSeconds;

    private void ListenForReasons()
    {
        var missions = MissionManager.Instance;
        Listen(missions?.OnMissionProgressChanged, NoteProgress);
        Listen(missions?.OnMissionCompleted, NoteProgress);
        Listen(missions?.OnTrackedMissionChanged, NoteProgress);
        Listen(missions?.OnNextSettled, NoteStep);
        Listen(SystemUnlockManager.Instance?.OnSystemUnlocked, HandleUnlock);
        Listen(ConstructionManager.Instance?.OnConstructionCompleted, HandleBuilt);
        Listen(TrailerManager.OnTrailerPurchased, HandleTrailer);
        Listen(CarDealershipTerminal.OnVehiclePurchased, HandleVehicle);
    }

    /// <summary>Who has done a thing needn't be told of it any more, in this game or a later one.</summary>
    private void ListenForDeeds()
    {
        Listen(ResourceTraderManager.Instance?.OnLotPurchased, (_, _, _) => Settle("unlock_trader"));
        Listen(ContractManager.Instance?.OnContractAccepted, _ => Settle("unlock_contracts"));
        Listen(StaffManager.Instance?.OnStaffHired, _ => Settle("unlock_management"));
        Listen(MarketDealManager.Instance?.OnDealCompleted, (_, _, _, _, _) => Settle("unlock_market"));
        Listen(PortTradeManager.Instance?.OnStateChanged, SettlePort);
        Listen(HarvestZoneController.OnPackHarvested, (_, _, _) => Settle("permit_harvest"));
        Listen(ResearchLabManager.Instance?.OnEntryStarted, _ => Settle("build_research"));
        Listen(WorkstationController.OnInputAccepted, (_, _) => Settle("build_workstation"));
        Listen(GameTrailer.OnHitchChanged, (_, _, _) => Settle("trailer_hitch"));
        Listen(RefineryController.OnResourceProduced, SettlePetrol);
        Listen(CityDevelopmentManager.Instance?.OnOrderCompleted, _ => Settle("city_orders"));
        Listen(MotelManager.OnBooked, _ => Settle("motel"));

        void SettlePort()
        {
            if (PortTradeManager.Instance is not ({ ExportLoaded: > 0 } or { IsTankerBusy: true } or { ExportTrips: > 0 }))
                return;
            Settle("unlock_port");
            Settle("port_trade");
        }

        void SettlePetrol(ResourceType product, int units)
        {
            if (product == ResourceType.Gasoline)
                Settle("craft_gasoline");
        }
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

    /// <summary>Steps aren't announced: they are read from the world.</summary>
    private void NoteStep()
    {
        var tracked = MissionManager.Instance?.TrackedMission;
        var step = MissionSteps.TryGetCurrent(tracked, out var now) ? (tracked, now.index, now.current) : default;
        if (step == _lastMissionStep)
            return;
        _lastMissionStep = step;
        NoteProgress(tracked);
    }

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

    private void Settle(string hintId)
    {
        Disarm(hintId);
        _shown.Add(hintId);
        if (_onCard == hintId)
            AdvisorHintUI.Instance?.HideImmediate();
    }

    private void Disarm(string hintId)
    {
        if (_armed.Remove(hintId))
            Note($"Подсказка '{hintId}' снята со взвода — уже неактуальна");
    }
}
