/*
 * Moves product from the hub into the attached tank at a steady rate, and asks for a save when
 * that ends. Attach starts a session, UpdateAttached carries it on while the hose stays attached,
 * and both Detach and the return to the dock close it through FinishPumping. Units are whole, so
 * the fraction due from each frame waits in _pumpAccumulator.
 */
namespace Quarnby;

// On a tank, the hose pumps whenever the hub has what the tank takes.
public sealed partial class RefineryHose
{
    private const float IdleSaveDelay = 5;

    /// <summary>Where the balance names no rate.</summary>
    public float pumpUnitsPerSecond = 2;
    public SoundSource? pumpAudio;

    private VehicleOilTank? _tank;
    private bool _pumping;
    private float _pumpAccumulator;
    private int _pumpedThisSession;

    /// <summary>
    /// A balance value above 0 wins; 0 or less falls back to pumpUnitsPerSecond.
    /// </summary>
    private float Rate => GameBalanceConfig.Instance.rigTankPumpUnitsPerSecond is > 0 and var rate ? rate : pumpUnitsPerSecond;

    private void Attach(VehicleOilTank tank)
    {
        (State, _tank, _pumpAccumulator) = (HoseState.Attached, tank, 0);
        GameSfx.Play3D("refinery_valve", tank.InletPosition, 0.9f, 3, 25, 0.1f);
        ExplainIfIdle(tank);
    }

    /// <summary>
    /// The nozzle goes back into the player's hands, not to the dock. Take does not stop the pump,
    /// so FinishPumping has to.
    /// </summary>
    private void Detach(PlayerInteraction player)
    {
        FinishPumping();
        _tank = null;
        Take(player);
    }

    private void ExplainIfIdle(VehicleOilTank tank)
    {
        var product = hub!.ResolvePumpProduct(tank);
        if (tank.IsFull)
            HudHintToastUI.Instance?.Show(Loc.GetOr("pump_vehicle_tank_full", "Цистерна машины полна"));
        else if (hub.GetAmount(product) < 1)
            HudHintToastUI.Instance?.Show(Loc.GetOr("refinery_hose_no_product", "В хабе нет: {0}", ResourceWarehouse.NameOf(product)));
    }

    private void UpdateAttached()
    {
        if (_tank.Live is not { } tank || hub.Live is not { } source)
            ReturnToDock();
        else if (TryReach(tank.InletPosition))
            Pump(source, tank);
    }

    private void Pump(RefineryProductHub source, VehicleOilTank tank)
    {
        var product = source.ResolvePumpProduct(tank);
        SetPumping(source.GetAmount(product) > 0 && !tank.IsFull);
        if (!_pumping)
            return;
        // At 2 units a second and frames of 0.3 seconds the sum goes 0.6, then 1.2: one unit moves
        // and 0.2 stays for later.
        _pumpAccumulator += Rate * Time.Delta;
        var whole = (int)_pumpAccumulator;
        _pumpAccumulator -= whole;
        // The request is capped by the free space, so the hub gives up no more than fits. The
        // count grows by what AddUnits returns.
        _pumpedThisSession += tank.AddUnits(product, source.Take(product, Math.Min(whole, tank.FreeSpace)));
    }

    private void SetPumping(bool pumping)
    {
        if (pumping == _pumping)
            return;
        _pumping = pumping;
        if (pumping)
            pumpAudio.Live?.Play();
        else
            pumpAudio.Live?.Stop();
    }

    private void FinishPumping()
    {
        // Moved units are saved at once; a pump that ran without completing a unit only asks for a
        // delayed save. The reset below keeps a second call, as when Detach leads straight on to
        // ReturnToDock, from saving again.
        if (_pumpedThisSession > 0)
            SaveManager.Instance?.QuickSave();
        else if (_pumping)
            SaveManager.Instance?.RequestDeferredSave(IdleSaveDelay);
        _pumpedThisSession = 0;
        SetPumping(false);
    }
}
