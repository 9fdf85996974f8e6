/*
 * Works out which stage of the first day the player is in and adjusts the game to it. Events and a
 * half-second poll lead to Refresh, which calls ResolveStage and compares the answer with
 * CurrentStage. On a change it reports the stage, lets ApplyStage set delivery time, speech and
 * marker, requests a save and raises OnStageChanged. No stage is given until FtueManager's core
 * phase is completed and the invitation to the missions is no longer pending. The truck stage also
 * needs CheckTruck, which notices that the player has got in or gone away.
 */
namespace Quarnby;

/// <summary>
/// Leads through the missions of the first day. It keeps nothing: its <see cref="Stage"/> follows from the tracked mission and the
/// state of the world.
/// </summary>
public sealed partial class FtueMissionGuide : Manager<FtueMissionGuide>
{
    /// <summary>Reported by number.</summary>
    public enum Stage
    {
        /// <summary>
        /// The numbers don't follow the order of play: HireLandman (32) belongs to a mission listed
        /// before that of HireDriver (25). Compare stages by name, not by range as with
        /// FtueManager.Step.
        /// </summary>
        None = 0,
        BuyTruck = 21,
        EnterTruck = 22,
        RegisterCompany = 23,
        BuildOffice = 24,
        HireDriver = 25,
        AssignDriver = 26,
        SendDelivery = 27,
        WaitDelivery = 28,
        TakeContract = 29,
        GatherCargo = 30,
        DeliverContract = 31,
        HireLandman = 32,
        BuyDriverVehicle = 33,
    }

    public const string M1Truck = "ftue_m1_truck",
        M2Company = "ftue_m2_company",
        M2Office = "ftue_m2_office",
        M3Landman = "ftue_m3_landman",
        M3Driver = "ftue_m3_driver",
        M3Delivery = "ftue_m3_delivery",
        M4Contract = "ftue_m4_contract";

    private const float PollInterval = 0.5f,
        SaveAfterStageSeconds = 3,
        TruckLeftBehindAt = 60;

    /// <summary>
    /// The order matters: the index is reported with each finished mission, and KeepDayOneTracked
    /// takes the first active one.
    /// </summary>
    public static readonly string[] DayOneMissionIds = [M1Truck, M2Company, M2Office, M3Landman, M3Driver, M3Delivery, M4Contract];

    public static Signal OnStageChanged { get; } = new();

    /// <summary>
    /// Missions that KeepDayOneTracked has tracked by itself. Each is tracked that way once, so a
    /// player who then picks other work isn't pulled back.
    /// </summary>
    private readonly HashSet<string> _autoTracked = [];
    private float _pollTimer;
    private double _stageEnteredAt;
    private Node? _purchasedTruck;
    /// <summary>
    /// Also set when the player leaves the truck behind, so it means that the stage is over, not
    /// that they sat in it.
    /// </summary>
    private bool _truckEntered;
    /// <summary>
    /// Mirrors what was last told to StaffManager, so the override is set and cleared once per
    /// change.
    /// </summary>
    private bool _deliveryOverrideSet;
    private bool _wasLeading;

    public Stage CurrentStage { get; private set; }
    public bool IsActive => CurrentStage != Stage.None;

    /// <summary>Also where there is no stage for a moment: between two missions, and during the last praise.</summary>
    public bool HoldsAttention => IsActive || _wasLeading;
    public bool IsContractStage => CurrentStage is Stage.TakeContract or Stage.GatherCargo or Stage.DeliverContract;
    public bool DealerPurchaseStaysAtSpawn => CurrentStage == Stage.BuyTruck;
    public string? RestrictedDealerVehicleId => CurrentStage == Stage.BuyTruck ? Core?.FtueVehicleId : null;

    /// <summary>The first offer of the customer whom the open dialog shows.</summary>
    public string? TargetContractId =>
        ContractManager.Instance?.GetNpc(ContractDialogPanelUI.Instance?.CurrentNpcId)?.CurrentOffer?.contractId;

    /// <summary>The key for the door would open that of the new truck.</summary>
    public bool IsAtNewTruck => _purchasedTruck.Live is { } truck && CarEnterManager.Instance?.CurrentTargetCar?.Node.Root == truck.Root;

    private static FtueManager? Core => FtueManager.Instance;
    /// <summary>
    /// Covers the gap between completion and claim, when ResolveStage gives None because the
    /// mission is no longer active.
    /// </summary>
    private static bool IsRewardDue =>
        MissionManager.Instance?.TrackedMission is { Status: MissionStatus.Completed } mission && IsFtueMission(mission.Data.missionId);
    private static bool IsPlayerBusy => Modal.Topmost is not null || FtueSubtitles.Instance is { IsSpeaking: true };
    private static Node? PlayerVehicle => CarEnterExit.CurrentDrivenCar?.Node ?? GarageManager.Instance?.ActiveVehicle;

    private static ContractRuntime? RunningContract =>
        ContractManager.Instance?.ActiveContracts.FirstOrDefault(static contract => contract.Status == ContractStatus.Active);

    protected override void Started()
    {
        Listen(FtueManager.OnCoreCompleted, Refresh);
        Listen(MissionHudWidget.OnInviteChanged, Refresh);
        Listen(CarDealershipTerminal.OnVehiclePurchased, OnBought);
        var (missions, staff, contracts) = (MissionManager.Instance, StaffManager.Instance, ContractManager.Instance);
        Listen(missions?.OnMissionCompleted, ClaimIfDayOne);
        Listen(missions?.OnTrackedMissionChanged, RefreshFor);
        Listen(missions?.OnSystemActivated, Refresh);
        Listen(staff?.OnDriverAssigned, OnDriverAssigned);
        Listen(staff?.OnDeliveryStarted, OnDeliveryStarted);
        Listen(staff?.OnDeliveryCompleted, OnDeliveryCompleted);
        Listen(contracts?.OnContractAccepted, RefreshFor);
        Listen(contracts?.OnContractClaimed, RefreshFor);
        // Must be set before ClaimWhatWasLeft runs, whose claims compare the time with it.
        _quietUntil = Time.RealNow + QuietSeconds;
        Run(ClaimWhatWasLeft());
        Refresh();
    }

    protected override void Frame()
    {
        if ((_pollTimer += Time.RealDelta) < PollInterval)
            return;
        _pollTimer = 0;
        Refresh();
        // Holds on to its old value while the player is busy: when a stage ends and praise is
        // spoken it stays true, and the first poll after the speech clears it. Being busy can't
        // set it by itself. It follows Refresh so that it sees the new stage.
        _wasLeading = IsActive || IsRewardDue || (_wasLeading && IsPlayerBusy);
        if (CurrentStage == Stage.EnterTruck)
            CheckTruck();
        // That stage begins in the management window, where there is no marker to own.
        if (_markerOwned || _isPutOff || CurrentStage == Stage.BuyDriverVehicle)
            UpdateMarker();
    }

    /// <summary>
    /// Takes back the shortened delivery time, which would otherwise outlast this guide in
    /// StaffManager.
    /// </summary>
    protected override void Destroyed() => ShortenDeliveries(false);

    /// <summary>
    /// Counts from 0, so M1Truck gives 0 and M4Contract 6; null or a foreign id gives −1, on which
    /// IsFtueMission relies.
    /// </summary>
    public static int DayOneIndex(string? id) => Array.IndexOf(DayOneMissionIds, id);

    public static bool IsFtueMission(string? id) => DayOneIndex(id) >= 0;

    public bool WantsCheapestCandidate(StaffType type) =>
        (type, CurrentStage) is (StaffType.Landman, Stage.HireLandman) or (StaffType.Driver, Stage.HireDriver);

    /// <summary>The first tankful is used up before the first contract is loaded.</summary>
    public bool WantsRigRestarted(OilRigController rig) =>
        CurrentStage == Stage.GatherCargo && Core is { NeedsRigRestart: true } core && rig == core.GetFtueRig();

    /// <summary>
    /// The short time applies to an office during BuildOffice; in other cases the answer is −1.
    /// </summary>
    public float GetConstructionTimeOverrideMinutes(BuildingType type) =>
        type == BuildingType.Office && CurrentStage == Stage.BuildOffice ? GameBalanceConfig.Instance.ftueOfficeBuildMinutes : -1;

    public string? GetPurchaseCelebrationText(VehicleData? vehicle)
    {
        // The stage may already have moved on to EnterTruck when the text is asked for, so both
        // count.
        if (CurrentStage is not (Stage.BuyTruck or Stage.EnterTruck))
            return null;
        var next = Loc.GetOr("ftue5_next_prefix", "Дальше: {0}", Loc.GetOr("ftue5_next_company", "оформи компанию рядом с мэрией"));
        return Loc.GetOr("ftue5_guide_truck_bought", "Грузовик твой: 8 бочек за рейс вместо 4.") + "\n\n" + next;
    }

    private void RefreshFor(object? subject) => Refresh();

    /// <summary>
    /// Can be called at any time: with an unchanged stage it returns before any effect.
    /// CurrentStage is replaced before ApplyStage and OnStageChanged, since both lead to code that
    /// reads it.
    /// </summary>
    private void Refresh()
    {
        KeepDayOneTracked();
        var stage = ResolveStage();
        if (stage == CurrentStage)
            return;
        // IsActive still speaks of the old stage here and of the new one after the assignment. A
        // move from BuyTruck to EnterTruck after 42 seconds reports 42; from None it reports 0.
        var secPrevStage = IsActive ? Maths.Round(Time.RealNow - _stageEnteredAt) : 0;
        (CurrentStage, _stageEnteredAt) = (stage, Time.RealNow);
        if (IsActive && Core is { IsLegacyCompletion: false } core)
            FtueAnalytics.GuideStage(
                (int)stage,
                secPrevStage,
                MissionManager.Instance?.TrackedMission?.Data.missionId,
                core.SecondsSinceStart
            );
        ApplyStage();
        // The tracked mission is what brings the stage back.
        SaveManager.Instance?.RequestDeferredSave(SaveAfterStageSeconds);
        OnStageChanged.Raise();
    }

    /// <summary>Who finished an older guide was never invited to choose a mission.</summary>
    private void KeepDayOneTracked()
    {
        if (
            Core is not { IsLegacyCompletion: true, IsCorePhaseCompleted: true }
            || MissionManager.Instance is not { IsInitialized: true } missions
        )
            return;
        // An active story mission that is already tracked is left alone.
        if (missions.TrackedMission is { Status: MissionStatus.Active, Data.isStoryMission: true })
            return;
        var first = DayOneMissionIds.Select(missions.GetMission).FirstOrDefault(static mission => mission?.Status == MissionStatus.Active);
        // Add gives false for a known id. It runs before TrackMission, so a Refresh caused by the
        // change of tracking can't track the mission again.
        if (first is not null && _autoTracked.Add(first.Data.missionId))
            missions.TrackMission(first);
    }

    /// <summary>
    /// Reading this also stores the truck it finds. A truck that is gone, or was bought before a
    /// restart, is looked for again near the player; with none found, ResolveStage goes on to
    /// RegisterCompany.
    /// </summary>
    private bool IsTruckWaiting => !_truckEntered && (_purchasedTruck = _purchasedTruck.Live ?? FindTruckFromBefore()) is not null;

    /// <summary>After quitting beside the new truck. The hint about the garage comes when the player has got in.</summary>
    private static Node? FindTruckFromBefore() =>
        Core is { Player: { } player } core && FtueNeedHints.Instance?.CanShow(FtueNeedHints.HintGarage) == true
            ? CarEnterExit
                .All.Select(static car => car.Node.Root)
                .FirstOrDefault(vehicle =>
                    vehicle.Get<VehicleIdentity>()?.VehicleDataId == core.FtueVehicleId
                    && Maths.FlatDistance(player.Position, vehicle.Position) < TruckLeftBehindAt
                )
            : null;

    /// <summary>
    /// The tracked mission's id sets the stage, and the world's state refines it: M2Office without
    /// a registered company still leads to RegisterCompany.
    /// </summary>
    private Stage ResolveStage()
    {
        if (Core is not { IsCorePhaseCompleted: true } || MissionHudWidget.IsInvitePending)
            return Stage.None;
        if (MissionManager.Instance?.TrackedMission is not { Status: MissionStatus.Active } tracked)
            return Stage.None;
        return tracked.Data.missionId switch
        {
            M1Truck => Stage.BuyTruck,
            M2Company => IsTruckWaiting ? Stage.EnterTruck : Stage.RegisterCompany,
            M2Office => CompanyManager.Instance is { IsRegistered: true } ? Stage.BuildOffice : Stage.RegisterCompany,
            M3Landman => Stage.HireLandman,
            M3Driver => Stage.HireDriver,
            M3Delivery => ResolveDeliveryStage(),
            M4Contract => ResolveContractStage(),
            _ => Stage.None,
        };
    }

    /// <summary>
    /// Tests what is lacking in the order in which it is needed: a driver, a vehicle for one, then
    /// a landman. A ride under way is tested before the landman, so it gives WaitDelivery even
    /// without one.
    /// </summary>
    private static Stage ResolveDeliveryStage()
    {
        if (StaffManager.Instance is not { Drivers.Count: > 0 } staff)
            return Stage.HireDriver;
        if (!staff.Drivers.Any(static driver => driver.IsDriverAssigned))
            return staff.HasFreeVehicleForDriver() ? Stage.AssignDriver : Stage.BuyDriverVehicle;
        if (staff.Drivers.Any(static driver => driver.isOnDelivery))
            return Stage.WaitDelivery;
        return staff.HasLandman ? Stage.SendDelivery : Stage.HireLandman;
    }

    private static Stage ResolveContractStage()
    {
        if (RunningContract is not { } contract)
            return Stage.TakeContract;
        var owed = contract.GetRemaining(ResourceType.Oil);
        var bed = PlayerVehicle?.Root.GetInChildren<VehicleCargo>(evenInactive: true);
        var loaded = bed?.CountUnits(ResourceType.Oil) ?? 0;
        // A full bed is enough to go: with 12 owed and 8 loaded in a bed without a free slot, the
        // player delivers 8 first. Once 4 are owed and none loaded, it is GatherCargo again. The
        // test for loaded > 0 keeps a bed full of other goods from counting.
        return loaded >= owed || (loaded > 0 && bed is { HasFreeSlot: false }) ? Stage.DeliverContract : Stage.GatherCargo;
    }

    private void ApplyStage()
    {
        // The three stages share one override, so it stays in force when a ride starts and
        // SendDelivery becomes WaitDelivery.
        ShortenDeliveries(CurrentStage is Stage.AssignDriver or Stage.SendDelivery or Stage.WaitDelivery);
        if (CurrentStage == Stage.EnterTruck)
            FtueSubtitles.Speak("ftue5_guide_enter_truck", "Вот это грузовик! Садись, шеф.");
        else if (CurrentStage == Stage.GatherCargo)
            FtueSubtitles.Speak("ftue5_guide_contract_cargo", "Грузи бочки по контракту. Клиент ждёт.");
        else if (CurrentStage == Stage.RegisterCompany)
            Core?.RegistrationTrigger?.Activate();
        // Frame mostly updates a marker that is already owned, so a new stage has to gain it here.
        UpdateMarker();
    }

    /// <summary>
    /// Without a StaffManager the flag stays as it was, so a later call tries again.
    /// </summary>
    private void ShortenDeliveries(bool shortens)
    {
        if (shortens == _deliveryOverrideSet || StaffManager.Instance is not { } staff)
            return;
        _deliveryOverrideSet = shortens;
        if (shortens)
            staff.SetDeliveryDurationOverride(GameBalanceConfig.Instance.ftueDeliverySeconds);
        else
            staff.ClearDeliveryDurationOverride();
    }

    /// <summary>
    /// Once the player sits in the new truck, the pick-up goes home to wait for a driver. Whoever leaves the truck behind is led on
    /// without it.
    /// </summary>
    private void CheckTruck()
    {
        if (_purchasedTruck.Live is not { } truck)
            return;
        var isInTruck = CarEnterExit.CurrentDrivenCar?.Node.Root == truck.Root;
        // Near the truck but not in it, the stage goes on and each poll offers the truck to the
        // garage again, which takes effect once the player is out of the pick-up. At 59 the guide
        // waits, at 60 it leads on.
        if (!isInTruck && Core?.Player is { } player && Maths.FlatDistance(player.Position, truck.Position) < TruckLeftBehindAt)
        {
            MakeItThePlayers(truck);
            return;
        }
        // Set before Refresh, which then finds no truck waiting and moves on to RegisterCompany.
        _truckEntered = true;
        if (isInTruck)
        {
            // Takes the first car that isn't the truck and parks it by its root node.
            if (CarEnterExit.All.FirstOrDefault(car => car.Node.Root != truck.Root) is { } starter)
                GarageManager.Instance?.ParkVehicleToFreeSpot(starter.Node.Root);
            FtueNeedHints.Instance?.Trigger(FtueNeedHints.HintGarage);
        }
        Refresh();
    }

    private void OnBought(VehicleData data, Node? vehicle)
    {
        // Purchases in other stages, such as a driver's vehicle, don't replace the remembered
        // truck.
        if (CurrentStage == Stage.BuyTruck && vehicle is not null)
        {
            (_purchasedTruck, _truckEntered) = (vehicle, false);
            MakeItThePlayers(vehicle);
        }
    }

    /// <summary>
    /// The maps show it from then on, and after quitting it waits where it is. Not while the player still sits in the pick-up, which
    /// would fall asleep under them.
    /// </summary>
    private static void MakeItThePlayers(Node truck)
    {
        if (CarEnterExit.CurrentDrivenCar is null && GarageManager.Instance is { } garage && garage.ActiveVehicle != truck)
            garage.SetActiveVehicle(truck);
    }

    private void OnDriverAssigned(StaffData driver, string vehicleId) => Refresh();

    private void OnDeliveryStarted(StaffData driver, OilRigController rig, int barrels)
    {
        // Tested before Refresh, which can turn the stage into WaitDelivery and so would lose the
        // toast and the closing of the window.
        if (CurrentStage is Stage.AssignDriver or Stage.SendDelivery)
        {
            if (ManagementPanelUI.Instance is { IsOpen: true } window)
                window.Close();
            Toast(Loc.GetOr("ftue5_guide_delivery_sent", "Водитель поехал — бочки приедут на склад."));
        }
        Refresh();
    }

    private void OnDeliveryCompleted(StaffData driver, string rigId, int barrels)
    {
        _lastDeliveredBarrels = barrels;
        Refresh();
    }
}
