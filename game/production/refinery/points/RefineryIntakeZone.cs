/*
 * Moves crude from a vehicle in the bay into the refinery, through a board button and an
 * interaction offer that share one click handler. VehicleChanged looks up the cargo and tank,
 * Frame shows or hides the controls, and OnDrainClicked starts or stops the work or asks for
 * access. The DrainSteps routine adds each amount to _drainedThisSession. Whether it runs out or
 * is cut short by StopDraining, FinishDraining resets the session and reports the total to the
 * refinery.
 */
namespace Quarnby;

/// <summary>Drains the crude of a vehicle: its cargo pack by pack, then its tank at once.</summary>
public sealed class RefineryIntakeZone : VehicleBay
{
    public RefineryController? refinery;

    /// <summary>A board in the world, shown while there is something to drain.</summary>
    public Node? buttonRoot;
    public Button? drainButton;
    public Label? drainButtonText,
        statusText;
    public float packDelay = 0.08f;
    public ParticleEmitter? drainFx;

    private VehicleCargo? _currentCargo;
    private VehicleOilTank? _currentTank;
    private InteractionOffer _drainOffer = null!;
    private Routine? _drainRoutine;
    private bool _draining;
    private int _drainedThisSession;
    /// <summary>
    /// The values behind the texts on display. Null matches no state, so MarkDirty forces ShowTexts
    /// to write them again.
    /// </summary>
    private (int InVehicle, bool IsDraining, bool HasAccess, int Crude, int Capacity)? _shown;

    private int VehicleOil => RefineryController.CountVehicleOil(_currentCargo, _currentTank);

    protected override void Created()
    {
        base.Created();
        refinery ??= this.FindOwner<RefineryController>("слив не работает");
        PutUp(buttonRoot);
        Listen(drainButton?.Clicked, OnDrainClicked);
    }

    protected override void Activated()
    {
        base.Activated();
        _drainOffer = OfferWork(InteractionIcon.UnloadWarehouse, OnDrainClicked);
        MarkDirty();
    }

    protected override void Frame()
    {
        base.Frame();
        // Draining counts as work even once the vehicle reads empty, so the stop button doesn't
        // vanish before the routine ends.
        var hasWork = refinery.Live is not null && (_draining || VehicleOil > 0);
        buttonRoot.Live?.IsActive = hasWork;
        _drainOffer.Visible = hasWork && IsPlayerAtVehicle;
        if (hasWork)
            ShowTexts(refinery!);
    }

    protected override void Deactivated() => StopDraining();

    protected override void AppQuitting() => StopDraining();

    public override void MarkDirty() => _shown = null;

    public void OnDrainClicked()
    {
        // Tested first, so that a running drain can be stopped whatever the state of plant,
        // vehicle or access.
        if (_draining)
            StopDraining();
        else if (refinery.Live is not { } plant || Vehicle.Live is null)
            return;
        else if (!plant.HasAccess)
            plant.RequestAccessPurchase(openPanelAfter: false);
        else
            _drainRoutine = Run(DrainSteps(plant));
    }

    /// <summary>What was moved so far is rewarded and saved.</summary>
    public void StopDraining()
    {
        // A stopped routine doesn't reach its own FinishDraining, so it is called here. With no
        // drain running, this reports a total of 0.
        _drainRoutine?.Stop();
        FinishDraining();
    }

    protected override void VehicleChanged()
    {
        // Comes before the fields change, so that the session of the old vehicle is closed before
        // the new one is looked up.
        StopDraining();
        _currentCargo = Vehicle.Live?.GetInChildren<VehicleCargo>();
        _currentTank = Vehicle.Live?.GetInChildren<VehicleOilTank>();
    }

    private IEnumerator<Wait> DrainSteps(RefineryController plant)
    {
        _draining = true;
        // Ends at the first intake that yields 0 units.
        while (Drained(plant.IntakeOnePackFromVehicle(_currentCargo)))
            yield return Wait.Seconds(packDelay);
        // The free space is read after the packs went in, so the tank gets what they left over.
        Drained(plant.IntakeFromTank(_currentTank, plant.CrudeFreeSpace));
        if (VehicleOil > 0 && plant.CrudeFreeSpace < 1)
            HudHintToastUI.Instance?.Show(Loc.GetOr("refinery_zone_full_toast", "Резервуар полон — в машине осталось {0}", VehicleOil));
        FinishDraining();
    }

    private bool Drained(int units)
    {
        _drainedThisSession += units;
        if (units > 0)
            drainFx.Live?.Play();
        return units > 0;
    }

    private void FinishDraining()
    {
        // Copied before the reset below, which would otherwise turn the reported total into 0.
        var total = _drainedThisSession;
        (_draining, _drainedThisSession, _drainRoutine) = (false, 0, null);
        refinery.Live?.NotifyVehicleIntakeFinished(total, Node.Position);
    }

    private void ShowTexts(RefineryController plant)
    {
        var state = (VehicleOil, _draining, plant.HasAccess, plant.CrudeUnits, plant.CrudeCapacity);
        if (state == _shown)
            return;
        _shown = state;
        _drainOffer.Text = BuildButtonText(VehicleOil, plant.HasAccess);
        drainButtonText.Show(_drainOffer.Text);
        statusText.Show(Loc.GetOr("refinery_zone_crude_status", "Резервуар {0}/{1}", plant.CrudeUnits, plant.CrudeCapacity));
    }

    private string BuildButtonText(int units, bool access) =>
        _draining ? Loc.GetOr("pump_btn_stop", "Стоп")
        : access ? Loc.GetOr("refinery_zone_drain_btn", "Слить нефть ×{0}", units)
        : Loc.GetOr("refinery_access_btn", "Доступ к НПЗ");
}
