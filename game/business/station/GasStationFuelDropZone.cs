using static Quarnby.GasStationBusinessManager;

namespace Quarnby;

/// <summary>The bay beside the city's gas station: a vehicle that stands in it unloads gasoline, or opens the business.</summary>
public sealed class GasStationFuelDropZone : Widget, IInteractionZoneTrigger
{
    /// <summary>Boards in the world that do the same as the two offers.</summary>
    public Node unloadButtonRoot = null!,
        panelButtonRoot = null!;
    public Button unloadButton = null!,
        panelButton = null!;
    public Label unloadButtonText = null!;
    public bool autoBillboard = true;

    private readonly VehiclesInZone _vehicles = new();
    private Node? _currentRoot;
    private VehicleCargo? _currentCargo;
    private VehicleOilTank? _currentTank;
    private Collider? _trigger;
    private InteractionOffer _panelOffer = null!,
        _unloadOffer = null!;
    private int _lastLitersShown = -1;

    private int LitersBrought =>
        GasStationBusinessManager.Instance is { IsOwned: true } business
            ? (GasolineIn(_currentCargo.Live) + GasolineIn(_currentTank.Live)) * business.LitersPerUnit
            : 0;

    protected override void Prepare()
    {
        _trigger = Get<Collider>();
        _panelOffer = new(this, InteractionSlot.Building, InteractionIcon.OpenBuilding, OnPanelClicked);
        _unloadOffer = new(this, InteractionSlot.Item, InteractionIcon.UnloadWarehouse, OnUnloadClicked);
        panelButton.Clicked += OnPanelClicked;
        unloadButton.Clicked += OnUnloadClicked;
        if (!autoBillboard)
            return;
        Billboard.Ensure(panelButtonRoot, Billboard.Mode.LockYAxis);
        Billboard.Ensure(unloadButtonRoot, Billboard.Mode.LockYAxis);
    }

    protected override void Activated()
    {
        foreach (var offer in (InteractionOffer[])[_panelOffer, _unloadOffer])
            WhileActive.Listen(() => InteractionOffers.Register(offer), () => InteractionOffers.Unregister(offer));
    }

    protected override void Frame()
    {
        ServeWhoIsThere();
        var isWaiting = _currentRoot is not null && GasStationBusinessPanelUI.Instance is not { IsOpen: true };
        var liters = isWaiting ? LitersBrought : 0;
        (panelButtonRoot.IsActive, unloadButtonRoot.IsActive) = (isWaiting, liters > 0);
        ShowLiters(liters);
        var isHere = isWaiting && InteractionOffers.IsLocalPlayerAt(_trigger, _currentRoot);
        if (isHere && !_panelOffer.Visible)
            _panelOffer.Text = Loc.GetOr("gas_panel_title", "АЗС-бизнес");
        (_panelOffer.Visible, _unloadOffer.Visible) = (isHere, isHere && liters > 0);
    }

    protected override void TriggerEntered(Collider other) => _vehicles.Enter(other);

    protected override void TriggerLeft(Collider other) => _vehicles.Leave(other);

    public void HideOffers() => (_panelOffer.Visible, _unloadOffer.Visible) = (false, false);

    public void OnPanelClicked()
    {
        if (GasStationBusinessPanelUI.Instance is { } panel)
            panel.Open();
        else
            Log.Warning("[GasStationFuelDropZone] GasStationBusinessPanelUI не найдена в сцене!", this);
    }

    /// <summary>One source a press, the tank first.</summary>
    public void OnUnloadClicked()
    {
        if (_currentRoot is null || GasStationBusinessManager.Instance is not { } business)
            return;
        var isDone =
            GasolineIn(_currentTank.Live) > 0
                ? business.TryUnloadFromTank(_currentTank, out var liters, out var error)
                : business.TryUnloadFromVehicle(_currentCargo.Live, out liters, out error);
        HudHintToastUI.Instance?.Show(
            isDone
                ? Loc.GetOr("gas_unload_done", "Слито: +{0} л ({1}/{2} л)", liters, (int)business.StationFuel, business.FuelCapacity)
                : error
        );
    }

    private void ServeWhoIsThere()
    {
        var vehicle = _vehicles.NextAfter(_currentRoot);
        if (vehicle == _currentRoot)
            return;
        _currentRoot = vehicle;
        _currentCargo = vehicle?.GetInChildren<VehicleCargo>();
        _currentTank = vehicle?.GetInChildren<VehicleOilTank>();
    }

    private void ShowLiters(int liters)
    {
        if (liters != _lastLitersShown && liters > 0)
            unloadButtonText.Text = _unloadOffer.Text = Loc.GetOr("gas_unload_btn", "Слить бензин ({0} л)", liters);
        _lastLitersShown = liters;
    }
}
