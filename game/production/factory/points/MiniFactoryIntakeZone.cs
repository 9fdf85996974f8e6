/*
 * Unloads accepted materials from a vehicle into the factory, pack by pack. The button and the
 * work offer share one handler, which starts the transfer or stops a running one. DrainOnePack
 * books each pack and adds its units to a session total, which TransferEnded reports and resets.
 * Refresh decides whether the button is visible, and the offer follows it.
 */
namespace Quarnby;

/// <summary>Drains a vehicle of all that the factory's recipes take.</summary>
public sealed class MiniFactoryIntakeZone : MiniFactoryZone
{
    public Node buttonRoot = null!;
    public Button drainButton = null!;
    public Label drainButtonText = null!;
    public Label statusText = null!;
    public ParticleEmitter? drainFx;

    private InteractionOffer _drainOffer = null!;
    private int _drainedThisSession;

    /// <summary>
    /// Counts only what the factory accepts; without a factory or a vehicle it is 0, and no
    /// transfer starts.
    /// </summary>
    private int UnitsInVehicle => factory?.CountVehicleAccepted(Cargo.Live) ?? 0;

    public MiniFactoryIntakeZone() => packDelay = 0.08f;

    protected override void Created()
    {
        base.Created();
        Wiring.Check(this);
        PutUp(buttonRoot);
        Listen(drainButton.Clicked, OnDrainClicked);
        if (factory is null)
            Log.Warning("[MiniFactoryIntakeZone] Не найден MiniFactoryController — выгрузка не работает.", this);
    }

    protected override void Activated()
    {
        base.Activated();
        _drainOffer = OfferWork(InteractionIcon.UnloadWarehouse, OnDrainClicked);
    }

    public void OnDrainClicked()
    {
        if (IsTransferring)
            StopTransfer();
        else if (UnitsInVehicle > 0)
            StartTransfer(DrainOnePack);
    }

    protected override void Refresh(MiniFactoryController stocks)
    {
        // Stays visible during a transfer even when the vehicle has just run empty, so that Stop
        // remains within reach.
        buttonRoot.IsActive = IsTransferring || UnitsInVehicle > 0;
        if (!buttonRoot.IsActive)
            return;
        drainButtonText.Text = _drainOffer.Text = IsTransferring
            ? Loc.GetOr("pump_btn_stop", "Стоп")
            : Loc.GetOr("mf_zone_unload_btn", "Выгрузить сырьё ×{0}", UnitsInVehicle);
        statusText.Text = Loc.GetOr("mf_zone_stock_status", "Склад сырья {0}/{1}", stocks.InputTotal, stocks.InputCapacity);
    }

    /// <summary>
    /// Reads the button's state as Refresh last set it, so the offer is only as current as that.
    /// </summary>
    protected override void ShowOffers(bool isPlayerHere) => _drainOffer.Visible = isPlayerHere && buttonRoot.IsActive;

    protected override void TransferEnded()
    {
        factory?.NotifyVehicleIntakeFinished(_drainedThisSession, Node.Position);
        // Reset after the report, or the next session would count these units again.
        _drainedThisSession = 0;
    }

    private bool DrainOnePack()
    {
        // A transfer starts only with units in the vehicle, which requires a factory, hence the !.
        var units = factory!.IntakeOnePackFromVehicle(Cargo);
        _drainedThisSession += units;
        // When no units came over, the toast appears only if accepted cargo is left and the stock
        // has no room. An empty vehicle ends without a message.
        if (units > 0)
            drainFx?.Play();
        else if (UnitsInVehicle > 0 && factory.InputFreeSpace < 1)
            HudHintToastUI.Instance?.Show(Loc.GetOr("mf_zone_full_toast", "Склад завода полон — в машине осталось {0}", UnitsInVehicle));
        return units > 0;
    }
}
