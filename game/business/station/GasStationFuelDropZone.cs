/*
 * Offers the vehicle standing in the bay two actions: opening the station's window and unloading
 * the gasoline it carries. VehicleChanged caches the vehicle's cargo and tank, and Frame reads
 * them to decide what is visible. Boards in the world show for a waiting vehicle, while the offers
 * also need the player to be at it; both lead to the same click handlers. Activated creates the
 * offers, so it has to run before Frame, MarkDirty or HideOffers touches them.
 */
using static Quarnby.GasStationBusinessManager;

namespace Quarnby;

/// <summary>The bay beside the city's gas station: a vehicle that stands in it unloads gasoline, or opens the business.</summary>
public sealed class GasStationFuelDropZone : VehicleBay
{
    /// <summary>Boards in the world that do the same as the two offers.</summary>
    public Node unloadButtonRoot = null!,
        panelButtonRoot = null!;
    public Button unloadButton = null!,
        panelButton = null!;
    public Label unloadButtonText = null!;
    public bool autoBillboard = true;

    private VehicleCargo? _currentCargo;
    private VehicleOilTank? _currentTank;
    private InteractionOffer _panelOffer = null!,
        _unloadOffer = null!;
    /// <summary>
    /// Liters on the unload texts at the last check; -1 matches no real amount and so forces a
    /// rewrite.
    /// </summary>
    private int _lastLitersShown = -1;

    /// <summary>
    /// Sums both sources: 3 units in the cargo and 2 in the tank at 50 liters a unit give 250. It
    /// is 0 until the station is owned, which keeps the unload action hidden.
    /// </summary>
    private int LitersBrought =>
        GasStationBusinessManager.Instance is { IsOwned: true } business
            ? (GasolineIn(_currentCargo.Live) + GasolineIn(_currentTank.Live)) * business.LitersPerUnit
            : 0;

    protected override void Created()
    {
        base.Created();
        Wiring.Check(this);
        Listen(panelButton.Clicked, OnPanelClicked);
        Listen(unloadButton.Clicked, OnUnloadClicked);
        if (!autoBillboard)
            return;
        PutUp(panelButtonRoot);
        PutUp(unloadButtonRoot);
    }

    protected override void Activated()
    {
        base.Activated();
        _panelOffer = OfferWindow(InteractionIcon.OpenBuilding, OnPanelClicked);
        _unloadOffer = OfferWork(InteractionIcon.UnloadWarehouse, OnUnloadClicked);
        // Comes last because it writes to the panel offer created above, and makes the new unload
        // offer get its text.
        MarkDirty();
    }

    protected override void Frame()
    {
        base.Frame();
        // Also true when no panel exists; an open panel hides both boards and both offers.
        var isWaiting = Vehicle is not null && GasStationBusinessPanelUI.Instance is not { IsOpen: true };
        var liters = isWaiting ? LitersBrought : 0;
        (panelButtonRoot.IsActive, unloadButtonRoot.IsActive) = (isWaiting, liters > 0);
        ShowLiters(liters);
        var isHere = isWaiting && IsPlayerAtVehicle;
        (_panelOffer.Visible, _unloadOffer.Visible) = (isHere, isHere && liters > 0);
    }

    public override void MarkDirty()
    {
        _lastLitersShown = -1;
        _panelOffer.Text = Loc.GetOr("gas_panel_title", "АЗС-бизнес");
    }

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
        if (Vehicle is null || GasStationBusinessManager.Instance is not { } business)
            return;
        // The tank is chosen whenever it holds gasoline, and a refusal there does not fall back to
        // the cargo. With both loaded, the cargo's turn comes only once the tank is empty.
        var isDone =
            GasolineIn(_currentTank.Live) > 0
                ? business.TryUnloadFromTank(_currentTank, out var liters, out var error)
                : business.TryUnloadFromVehicle(_currentCargo.Live, out liters, out error);
        // StationFuel is read after the unloading, so the toast shows the new level, with the
        // fraction cut off: 1249.9 appears as 1249.
        HudHintToastUI.Instance?.Show(
            isDone
                ? Loc.GetOr("gas_unload_done", "Слито: +{0} л ({1}/{2} л)", liters, (int)business.StationFuel, business.FuelCapacity)
                : error
        );
    }

    protected override void VehicleChanged()
    {
        // With no vehicle both become null, so nothing of the one that left is still counted.
        _currentCargo = Vehicle?.GetInChildren<VehicleCargo>();
        _currentTank = Vehicle?.GetInChildren<VehicleOilTank>();
    }

    private void ShowLiters(int liters)
    {
        // Zero leaves the old text, since the unload action is hidden then, but is still
        // remembered, so a later load is written afresh.
        if (liters != _lastLitersShown && liters > 0)
            unloadButtonText.Text = _unloadOffer.Text = Loc.GetOr("gas_unload_btn", "Слить бензин ({0} л)", liters);
        _lastLitersShown = liters;
    }
}
