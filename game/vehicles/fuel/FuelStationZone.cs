namespace Quarnby;

/// <summary>The place at the pumps: notices who stands there, and offers fuel for the right vehicle.</summary>
public sealed class FuelStationZone : Component
{
    private const float ShortestInterval = 0.05f;

    private static readonly List<FuelStationZone> Enabled = new(4);
    private static readonly List<Collider> Inside = new(128);

    public FuelStationPanelUI? fuelStationPanel;
    public float presenceCheckInterval = 0.25f;

    private Collider? _trigger;
    private InteractionOffer? _offer;
    private Veltra_FuelTank? _currentTank;
    private bool _pedestrianInZone;
    private double _nextPresenceCheck;

    /// <summary>The same as the panel's, for those who know no panel.</summary>
    public static Signal<Veltra_FuelTank, float, int> OnRefueled => FuelStationPanelUI.OnRefueled;

    public static IReadOnlyList<FuelStationZone> All => Enabled;

    public Veltra_FuelTank? CurrentTank => _currentTank.Live;
    public bool HasCarInZone => CurrentTank is not null;
    public bool PlayerInZone => _pedestrianInZone;
    public bool HasCustomer => HasCarInZone || PlayerInZone;
    public bool HasAction => HasCarInZone || (PlayerInZone && FtueGates.GasStationPedestrianMenuAllowed);
    public bool BelongsToBusiness => Node.GetInParents<GasStationBusinessManager>() is not null;
    public bool IsRefuelingInProgress { get; private set; }

    /// <summary>Beside a full tank, the station only has its other goods to offer.</summary>
    private bool NeedsFuel => CurrentTank is { } tank && tank.MaxFuelLiters - tank.CurrentFuelLiters >= 0.1f;

    [AtStart(StartStage.Earliest)]
    private static void Reset() => Enabled.Clear();

    protected override void Activated()
    {
        Enabled.Add(this);
        _offer ??= new(this, InteractionSlot.Building, InteractionIcon.Refuel, OnRefuelButtonClicked);
        WhileActive.Offer(_offer);
        WhileActive.Listen(FuelStationPanelUI.OnRefuelStarted, RefuelStarted);
        WhileActive.Listen(FuelStationPanelUI.OnRefuelFinished, RefuelFinished);
    }

    protected override void Started()
    {
        _trigger = Get<Collider>() ?? AddSmallTrigger();
        _trigger.IsTrigger = true;
        fuelStationPanel ??= Scenes.Find<FuelStationPanelUI>(evenInactive: true);
    }

    protected override void Frame()
    {
        if (Time.Now >= _nextPresenceCheck)
            CheckPresence();
        if (!IsRefuelingInProgress)
            ShowOffer(HasAction && !FtuePopupPanel.IsAnyOpen && fuelStationPanel.Live is not { IsOpen: true });
    }

    protected override void Deactivated()
    {
        Enabled.Remove(this);
        IsRefuelingInProgress = false;
        _currentTank = null;
        _pedestrianInZone = false;
    }

    protected override void TriggerEntered(Collider other) => _nextPresenceCheck = 0;

    protected override void TriggerLeft(Collider other) => _nextPresenceCheck = 0;

    public static FuelStationZone? FindNearest(Vector3 position)
    {
        FuelStationZone? nearest = null;
        var least = float.MaxValue;
        foreach (var zone in Enabled)
        {
            var distance = Vector3.DistanceSquared(zone.Node.Position, position);
            if (distance < least)
                (nearest, least) = (zone, distance);
        }
        return nearest;
    }

    public void OnRefuelButtonClicked()
    {
        if (IsRefuelingInProgress || fuelStationPanel.Live is not { } panel)
            return;
        CheckPresence();
        panel.OffersBusiness = BelongsToBusiness;
        if (CurrentTank is { } tank)
            panel.Open(tank);
        else if (HasAction)
            panel.OpenForPedestrian();
        ShowOffer(false);
    }

    public void ForceClosePanel()
    {
        fuelStationPanel.Live?.Close();
        ShowOffer(false);
    }

    private Collider AddSmallTrigger()
    {
        Log.Warning($"[FuelStationZone] \"{Node.Name}\" has no collider; give it a box over the pumps.", this);
        return Add<BoxCollider>(static box => box.IsTrigger = true);
    }

    private void CheckPresence()
    {
        _nextPresenceCheck = Time.Now + Math.Max(ShortestInterval, presenceCheckInterval);
        var driven = CarEnterExit.CurrentDrivenCar?.carController.Live;
        var isOnFoot = driven is null && InteractionOffers.IsLocalPedestrianInside(_trigger);
        var tank =
            isOnFoot ? FindParkedTank()
            : InteractionOffers.IsLocalDriverOverlapping(_trigger) ? TankOf(driven)
            : null;
        if (tank == CurrentTank && isOnFoot == _pedestrianInZone)
            return;
        (_currentTank, _pedestrianInZone) = (tank, isOnFoot);
        if (!HasCustomer && !IsRefuelingInProgress && fuelStationPanel.Live is { IsOpen: true } panel)
            panel.Close();
    }

    /// <summary>Of a vehicle of the player's own that stands here.</summary>
    private Veltra_FuelTank? FindParkedTank()
    {
        var area = _trigger!.Bounds;
        if (_trigger is BoxCollider box)
            Physics.OverlapBox(box.Node.ToWorld(box.Centre), box.Size * box.Node.Scale, box.Node.Rotation, Inside);
        else
            Physics.OverlapBox(area.Centre, area.Size, Quaternion.Identity, Inside);
        foreach (var collider in Inside)
        {
            if (collider.Body?.Node is not { } vehicle)
                continue;
            foreach (var car in CarEnterExit.All)
                if (car.carController.Live is { } controller && controller.Node == vehicle && TankOf(controller) is { } tank)
                    return tank;
        }
        return null;
    }

    private static Veltra_FuelTank? TankOf(Veltra_CarController? car) => car?.Node.GetInChildren<Veltra_FuelTank>(evenInactive: true);

    private void ShowOffer(bool visible)
    {
        if (visible)
            _offer!.Text = NeedsFuel ? Loc.GetOr("free_refuel", "Заправить") : Loc.GetOr("gas_station_title", "АЗС");
        _offer!.Visible = visible;
    }

    private void RefuelStarted()
    {
        IsRefuelingInProgress = true;
        ShowOffer(false);
    }

    private void RefuelFinished()
    {
        IsRefuelingInProgress = false;
        _nextPresenceCheck = 0;
    }
}
