/*
 * Answers from the state of the world whether the goal of a step is met: the fuel in the tank, the
 * barrels on the ground and on board, the rig, the open panels. The answers are worked out at each
 * read; only the objects found are kept in fields. ResolveAlreadySatisfied joins them and moves a
 * proposed step past what is done, or back to what is missing. A player who drives with a full
 * tank while the rig stands still goes from WalkToPoint over ToCar and ToFuelStation to ToRig in
 * one call.
 */
namespace Quarnby;

// What the world says about the goals of the steps.
public sealed partial class FtueManager
{
    /// <summary>
    /// DryLiters is an amount, NearlyFull a share of the tank: at 0.9 the steps ToFuelStation and
    /// Refuel count as done, at 0.8 they don't.
    /// </summary>
    private const float DryLiters = 0.01f,
        NearlyFull = 0.85f;

    /// <summary>
    /// The search runs at the first read and its result is kept, even null, so that read has to
    /// come when the panels are in the scene. Closed ones are found too, as inactive nodes count.
    /// </summary>
    private readonly Lazy<FuelStationPanelUI?> _fuelPanel = new(static () => Scenes.Find<FuelStationPanelUI>(evenInactive: true));
    private readonly Lazy<OilRefineryPanelUI?> _refineryPanel = new(static () => Scenes.Find<OilRefineryPanelUI>(evenInactive: true));
    private OilRigController? _currentRig;
    private PlayerCarry? _playerCarry;
    private bool _carSearched;

    /// <summary>
    /// The component is looked for under the player first, then above, and again only when the kept
    /// one is no longer live.
    /// </summary>
    public bool CarriesBarrel =>
        (_playerCarry = _playerCarry.Live ?? Player?.GetInChildren<PlayerCarry>() ?? Player?.GetInParents<PlayerCarry>())
            is { HasBarrel: true };

    /// <summary>No barrel is there, and none will come by itself.</summary>
    public bool NeedsRigRestart => IsRigStalled() && !IsBarrelAvailable;

    /// <summary>The tank ran dry short of where the step needs the vehicle. Canisters are sold only after the guide.</summary>
    public bool IsStranded =>
        (IsDriveStep || _step is Step.Refuel or Step.Sell)
        && PlayerTank is { CurrentFuelLiters: <= DryLiters } tank
        && MarkerTargetOf(_step) is { } goal
        && Vector3.Distance(tank.Node.Position, goal.Position) > arriveRadiusDrive;

    private static bool IsInVehicle => CarEnterExit.CurrentDrivenCar is not null;

    private Vector3 PlayerPosition => Player?.Position ?? Vector3.Zero;

    /// <summary>
    /// The car being driven wins over the one that the scene names. The last resort is a mere
    /// place, so that the marker of ToCar can still point somewhere when no vehicle is found.
    /// </summary>
    private Node? PlayerVehicle =>
        (CarEnterExit.CurrentDrivenCar ?? carSystem.Live)?.Node
        ?? GarageManager.Instance?.ActiveVehicle
        ?? CarEnterExit.All.FirstOrDefault()?.Node
        ?? carPoint.Live;

    private VehicleCargo? PlayerCargo => PlayerVehicle?.Root.GetInChildren<VehicleCargo>(evenInactive: true);
    private int CrudeOnBoard => PlayerCargo?.CountUnits(ResourceType.Oil) ?? 0;
    /// <summary>
    /// A truck with 3 slots lowers a demand of 4 to 3, or loading could never end. Without cargo or
    /// slots there is no upper limit, and a setting of 0 still asks for 1.
    /// </summary>
    private int RequiredBarrels => Math.Clamp(requiredBarrels, 1, PlayerCargo is { Capacity: > 0 and var slots } ? slots : int.MaxValue);
    private Node? NearestBarrel => GetFtueRig()?.FindNearestGroundBarrel(PlayerPosition);
    private Node? RigTarget => GetFtueRig()?.Node ?? RigPoint;

    /// <summary>
    /// Without a point to walk to, the step counts as done and can't hold the player up.
    /// </summary>
    private bool HasWalked => WalkPoint is null || IsInVehicle || IsNear(WalkPoint, walkReachDistance);
    private bool IsRigRunning => GetFtueRig() is { IsRunning: true };
    private bool RigHasFuel => GetFtueRig() is { HasFuelForCycle: true };
    private bool IsBarrelAvailable => CarriesBarrel || NearestBarrel is not null;
    /// <summary>
    /// A barrel in the truck counts as well, else WaitBarrel would go on after the first one was
    /// loaded.
    /// </summary>
    private bool FirstBarrelExists => IsBarrelAvailable || CrudeOnBoard > 0;
    private bool MustRestartRig => NeedsRigRestart && CanRollBackTo(Step.OpenRig);
    /// <summary>
    /// CrudeOnBoard is 0 also when no cargo is found, so the null check keeps a missing truck from
    /// passing for an empty one.
    /// </summary>
    private bool MustLoadAgain => PlayerCargo is not null && CrudeOnBoard < 1 && CanRollBackTo(Step.LoadBarrels);

    /// <summary>
    /// A driven car that has no tank falls back on carFuelTank too, as does a player on foot.
    /// </summary>
    private Veltra_FuelTank? PlayerTank =>
        CarEnterExit.CurrentDrivenCar?.Node.GetInChildren<Veltra_FuelTank>(evenInactive: true) ?? carFuelTank.Live;
    private bool IsTankNearlyFull => PlayerTank is { FuelNormalized: >= NearlyFull };

    public bool IsRefueling => _fuelPanel.Value.Live is { IsRefueling: true };
    private bool IsFuelPanelOpen => _fuelPanel.Value.Live is { IsOpen: true };
    private bool IsRigPanelOpen => rigPanelUI.Live is { IsOpen: true };
    private bool IsSalePanelOpen => _refineryPanel.Value.Live is { IsOpen: true };
    private bool IsGameplayPanelOpen => IsFuelPanelOpen || IsRigPanelOpen || IsSalePanelOpen;

    /// <summary>The rig that the player has opened or started; until then the one nearest to the rig's point.</summary>
    public OilRigController? GetFtueRig() => _currentRig = _currentRig.Live ?? FindRigNearPoint();

    /// <summary>
    /// No rig at all isn't a stalled one: the pattern fails on null.
    /// </summary>
    public bool IsRigStalled() => GetFtueRig() is { IsRunning: false };

    /// <summary>There is no barrel to speak of, for the start of the rig was skipped.</summary>
    private bool LacksBarrels(Step step) => step is Step.WaitBarrel or Step.LoadBarrels && NeedsRigRestart;

    /// <summary>The step at which the player really stands when this one is proposed.</summary>
    public Step ResolveAlreadySatisfied(Step step) =>
        step switch
        {
            Step.WalkToPoint when HasWalked => ResolveAlreadySatisfied(Step.ToCar),
            Step.ToCar when IsInVehicle => ResolveAlreadySatisfied(Step.ToFuelStation),
            Step.ToFuelStation or Step.Refuel when IsTankNearlyFull => ResolveAlreadySatisfied(Step.ToRig),
            >= Step.ToRig and <= Step.StartRig when IsRigRunning => ResolveAlreadySatisfied(Step.WaitBarrel),
            Step.BuyRigFuel when RigHasFuel => Step.StartRig,
            Step.WaitBarrel when FirstBarrelExists => ResolveAlreadySatisfied(Step.LoadBarrels),
            Step.LoadBarrels when CrudeOnBoard >= RequiredBarrels => Step.ToRefinery,
            Step.WaitBarrel or Step.LoadBarrels when MustRestartRig => Step.OpenRig,
            Step.ToRefinery or Step.Sell when MustLoadAgain => ResolveAlreadySatisfied(Step.LoadBarrels),
            _ => step,
        };

    private OilRigController? FindRigNearPoint()
    {
        // Without a rig's point the player's own place decides. Squared distances keep the order,
        // 9 before 25 as 3 before 5, and an empty list gives null.
        var from = RigPoint?.Position ?? PlayerPosition;
        return OilRigController.All.MinBy(rig => Vector3.DistanceSquared(rig.Node.Position, from));
    }

    private bool IsNear(Node? point, float radius) =>
        point.Live is { } there && Player is { } own && Vector3.Distance(own.Position, there.Position) <= radius;

    /// <summary>The pick-up joins the scene only when the game starts.</summary>
    private void FindCar()
    {
        // Until a car turns up, each call searches again; after that the flag ends it for good.
        if (_carSearched || (carSystem.Live ?? CarEnterExit.CurrentDrivenCar ?? CarEnterExit.All.FirstOrDefault()) is not { } car)
            return;
        (carSystem, _carSearched) = (car, true);
        carFuelTank ??= car.Node.Root.GetInChildren<Veltra_FuelTank>(evenInactive: true);
    }
}
