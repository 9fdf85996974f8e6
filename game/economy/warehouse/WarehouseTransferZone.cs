namespace Quarnby;

/// <summary>A loading bay: the vehicle that stands in it exchanges packs with the warehouse, or drains its tank into it.</summary>
public sealed class WarehouseTransferZone : Component, IInteractionZoneTrigger
{
    /// <summary>Boards in the world that do the same as the two offers.</summary>
    public Node? buttonRoot,
        drainButtonRoot;
    public Button? openButton,
        drainButton;
    public Label? drainButtonText;
    public WarehouseTransferPanelUI? transferPanel;
    public bool autoBillboard = true;

    private readonly VehiclesInZone _vehicles = new();
    private Node? _currentRoot;
    private VehicleCargo? _currentCargo;
    private VehicleOilTank? _currentTank;
    private Collider? _trigger;
    private InteractionOffer _openOffer = null!,
        _drainOffer = null!;
    private int _lastDrainShown = -1;

    private bool HasPackSlots => _currentCargo.Live is { Capacity: > 0 };
    private int TankUnits => _currentTank.Live?.CurrentUnits ?? 0;

    protected override void Created()
    {
        _trigger = Get<Collider>();
        _trigger?.IsTrigger = true;
        _openOffer = new(this, InteractionSlot.Building, InteractionIcon.OpenWarehouse, OnOpenClicked);
        _drainOffer = new(this, InteractionSlot.Item, InteractionIcon.UnloadWarehouse, OnDrainClicked);
        openButton?.Clicked += OnOpenClicked;
        drainButton?.Clicked += OnDrainClicked;
        ShowButtons(open: false, drain: false);
        if (!autoBillboard)
            return;
        Billboard.Ensure(buttonRoot, Billboard.Mode.LockYAxis);
        Billboard.Ensure(drainButtonRoot, Billboard.Mode.LockYAxis);
    }

    protected override void Activated()
    {
        InteractionOffers.Register(_openOffer);
        InteractionOffers.Register(_drainOffer);
    }

    protected override void Started() => FindPanel();

    protected override void Frame()
    {
        // Trailers are hitched and let go inside the bay too.
        ServeWhoIsThere();
        var isWaiting = _currentRoot is not null && transferPanel.Live is not { IsOpen: true };
        var (canOpen, canDrain) = (isWaiting && HasPackSlots, isWaiting && TankUnits > 0);
        ShowButtons(canOpen, canDrain);
        ShowDrainLabel(canDrain ? TankUnits : -1);
        if ((canOpen || canDrain) && InteractionOffers.IsLocalPlayerAt(_trigger, _currentRoot))
            ShowOffers(canOpen, canDrain);
        else
            HideOffers();
    }

    protected override void Deactivated()
    {
        InteractionOffers.Unregister(_openOffer);
        InteractionOffers.Unregister(_drainOffer);
    }

    protected override void TriggerEntered(Collider other) => _vehicles.Enter(other);

    protected override void TriggerLeft(Collider other) => _vehicles.Leave(other);

    /// <summary>The bays of workstations don't count.</summary>
    public static WarehouseTransferZone? FindNearestStorageZone(Vector3 position) =>
        Scenes
            .FindAll<WarehouseTransferZone>()
            .Where(static zone => zone.Node.GetInParents<WorkstationController>() is null)
            .MinBy(zone => Vector3.DistanceSquared(zone.Node.Position, position));

    public void HideOffers() => (_openOffer.Visible, _drainOffer.Visible) = (false, false);

    public void OnOpenClicked()
    {
        if (_currentCargo.Live is not { } cargo)
            return;
        if (FindPanel() is { } panel)
            panel.Open(cargo);
        else
            Log.Warning("[WarehouseTransferZone] WarehouseTransferPanelUI не найдена в сцене!", this);
    }

    /// <summary>What doesn't fit stays in the tank.</summary>
    public void OnDrainClicked()
    {
        if (_currentTank.Live is not { IsEmpty: false } tank)
            return;
        if (ResourceWarehouse.Instance is not { } warehouse)
        {
            Log.Warning("[WarehouseTransferZone] ResourceWarehouse.Instance == null", this);
            return;
        }
        if (warehouse.IsFull)
        {
            HudHintToastUI.Instance?.Show(Loc.GetOr("wh_drain_full", "Склад полон"));
            return;
        }
        var product = tank.Product;
        var stored = warehouse.AddResource(product, tank.RemoveUnits(warehouse.FreeSpace));
        HudHintToastUI.Instance?.Show(
            product == ResourceType.Oil
                ? Loc.GetOr("wh_drain_done", "Слито на склад: +{0} нефти", stored)
                : Loc.GetOr("wh_drain_done_product", "Слито на склад: +{0} {1}", stored, warehouse.GetDisplayName(product))
        );
        SaveManager.Instance?.QuickSave();
    }

    private void ServeWhoIsThere()
    {
        if (_vehicles.NextAfter(_currentRoot) is var next && next != _currentRoot)
            Serve(next);
    }

    private void Serve(Node? vehicle)
    {
        if (_currentCargo is not null && transferPanel.Live is { } panel && panel.Cargo == _currentCargo)
            panel.Close();
        _currentRoot = vehicle;
        _currentCargo = vehicle?.GetInChildren<VehicleCargo>();
        _currentTank = vehicle?.GetInChildren<VehicleOilTank>();
    }

    private WarehouseTransferPanelUI? FindPanel() => transferPanel = transferPanel.Live ?? WarehouseTransferPanelUI.Instance;

    private void ShowButtons(bool open, bool drain)
    {
        buttonRoot.Live?.IsActive = open;
        drainButtonRoot.Live?.IsActive = drain;
    }

    private void ShowDrainLabel(int units)
    {
        if (units == _lastDrainShown)
            return;
        _lastDrainShown = units;
        if (units < 0)
            return;
        _drainOffer.Text = Loc.GetOr("wh_drain_oil_btn", "Слить нефть ({0})", units);
        drainButtonText.Show(_drainOffer.Text);
    }

    private void ShowOffers(bool open, bool drain)
    {
        if (open && !_openOffer.Visible)
            _openOffer.Text = Loc.GetOr("interact_wh_transfer", "Погрузка ресурсов");
        (_openOffer.Visible, _drainOffer.Visible) = (open, drain);
    }
}
