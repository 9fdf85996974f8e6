namespace Quarnby;

/// <summary>
/// An oil rig. While it runs it burns fuel, wears, and places a barrel of crude beside itself in each cycle. With all its
/// barrel places taken it fills its tank, or waits. It stops without fuel and when it breaks down.
/// </summary>
public sealed partial class OilRigController : Interactable, IItemSlotAction
{
    public const int MaxRigTier = 4;
    public const int TankRequiredTier = 3;
    public const int TankUpgradeRequiredTier = 4;

    private const int WorkExp = 5;

    public Node? barrelPrefab;

    /// <summary>Where barrels appear, in turn.</summary>
    public List<Node> barrelSpawnPoints = [];
    public int maxBarrelsAround = 4;

    /// <summary>Seconds for a barrel; the speed level decides where there are any.</summary>
    public float baseProductionInterval = 20;
    public float productionSpeedMultiplier = 1;

    /// <summary>Litres.</summary>
    public float fuelPerCycle = 1,
        maxFuel = 20,
        startFuel = 20;
    public float maxCondition = 100,
        currentCondition = 100,
        conditionLossPerCycle = 1;
    public int repairCost = 100;
    public float dieselFuelMultiplier = 0.8f;
    public OilRigPanelUI? rigPanelUI;

    private static readonly List<OilRigController> Rigs = [];

    private bool _isLowFuelWarned;
    private OilRigIdentity? _identity;
    private bool _isIdentityResolved;

    public static Signal<OilRigController> OnProductionStarted { get; } = new();

    public static Signal<OilRigController> OnProductionStopped { get; } = new();

    public static Signal<OilRigController> OnRepaired { get; } = new();

    /// <summary>With the litres and the money.</summary>
    public static Signal<OilRigController, float, int> OnFuelBoughtRemote { get; } = new();
    public static Signal<OilRigController, int> OnBarrelsSentToWarehouse { get; } = new();

    /// <summary>A barrel, or as much into the tank; with its units.</summary>
    public static Signal<OilRigController, int> OnBarrelExtracted { get; } = new();

    /// <summary>With the branch and its new level.</summary>
    public static Signal<OilRigController, string, int> OnUpgradePurchased { get; } = new();

    /// <summary>Those that are switched on.</summary>
    public static IReadOnlyList<OilRigController> All => Rigs;

    /// <summary>Switched on; it may still wait for room.</summary>
    public bool IsRunning { get; private set; }
    public float ConditionNormalized => Share(currentCondition, maxCondition);
    public bool NeedsRepair => currentCondition < maxCondition;

    /// <summary>A repair has one price, whatever ails the rig: before this it is hardly worth it.</summary>
    public bool IsWorthRepair => ConditionNormalized < 0.5f;
    public float CurrentFuel { get; private set; }
    public float MaxFuel => maxFuel;
    public float FuelNormalized => Share(CurrentFuel, maxFuel);
    public bool FuelIsDiesel { get; private set; }

    /// <summary>It belongs to the player, and is saved.</summary>
    public bool IsPlayerOwned
    {
        get
        {
            if (!_isIdentityResolved)
                (_identity, _isIdentityResolved) = (Get<OilRigIdentity>(), true);
            return IsActiveAndEnabled && _identity.Live is { RigId.Length: > 0 };
        }
    }

    [AtStart(StartStage.Earliest)]
    private static void Reset()
    {
        Rigs.Clear();
    }

    protected override void Created()
    {
        var balance = GameBalanceConfig.Instance;
        (fuelPerCycle, conditionLossPerCycle) = (balance.rigFuelPerCycle, balance.rigConditionLossPerCycle);
        (repairCost, dieselFuelMultiplier) = (balance.rigRepairCost, balance.rigDieselConsumptionMultiplier);
        PrepareLevels(balance);
        currentCondition = Math.Clamp(currentCondition, 0, maxCondition);
        CurrentFuel = Math.Clamp(startFuel, 0, maxFuel);
    }

    protected override void Activated()
    {
        if (!Rigs.Contains(this))
            Rigs.Add(this);
    }

    /// <summary>As they were built, whichever site brings its own first after a load.</summary>
    internal static void SortByAge()
    {
        Rigs.Sort(
            static (one, other) =>
                IdOf(one).Length - IdOf(other).Length is not 0 and var longer ? longer : string.CompareOrdinal(IdOf(one), IdOf(other))
        );

        static string IdOf(OilRigController rig) => rig.Get<OilRigIdentity>()?.RigId ?? "";
    }

    protected override void Started() => rigPanelUI ??= FindPanel();

    protected override void Frame()
    {
        if (!IsRunning || StopsWithoutFuel() || StopsBroken())
            return;
        if (IsStorageFull)
            LetStraysGo();
        if (IsWaitingForRoom)
            return;
        var interval = CurrentProductionInterval;
        _productionTimer += Time.Delta;
        if (_productionTimer < interval)
            return;
        _productionTimer -= interval;
        RunCycle();
    }

    protected override void Deactivated() => Rigs.Remove(this);

    public float GetCurrentCondition() => currentCondition;

    public void DrainFuel() => CurrentFuel = 0;

    /// <summary>Fuel of the usual kind; what doesn't fit is lost.</summary>
    public void AddFuel(float amount)
    {
        if (!(amount > 0))
            return;
        CurrentFuel = Math.Clamp(CurrentFuel + amount, 0, maxFuel);
        FuelIsDiesel = false;
    }

    private void PlaySound(string id) => GameSfx.Play3D(id, Node.Position, 1, 5, 45);

    private static void GrantExp(int amount) => PlayerLevelSystem.Instance?.AddExp(amount, ProfessionType.Oil);

    private static float Share(float value, float whole) => whole > 0 ? Maths.Clamp01(value / whole) : 0;
}
