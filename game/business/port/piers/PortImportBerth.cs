namespace Quarnby;

/// <summary>The import pier. Its ship rests at sea, and comes in only to put an arrival on the pad.</summary>
public sealed class PortImportBerth : PortBerth<PortImportBerth, PortImportPad>
{
    /// <summary>How long the ship stays after the last pack has landed.</summary>
    public float dwellSeconds = 3;

    /// <summary>Real seconds after which the cargo is shown although the ship hasn't docked.</summary>
    public float revealTimeout = 30;

    private bool _unloadScenario;
    private double? _revealDeadline;
    private Routine? _departure;

    protected override void Created() => FindParts("товар на причале не виден", "груз появится без судна");

    protected override void Activated() => WhileActive.Listen(Ship?.Docked, HandleDocked);

    protected override void Frame()
    {
        base.Frame();
        if (_revealDeadline is not { } deadline || Time.RealNow < deadline)
            return;
        Note("Судно не дошло вовремя — груз на площадке без него");
        RevealCargo();
        _unloadScenario = false;
    }

    protected override void Deactivated()
    {
        base.Deactivated();
        _departure?.Stop();
        (_unloadScenario, _revealDeadline) = (false, null);
    }

    protected override void Subscribe(PortTradeManager port)
    {
        WhileActive.Listen(port.OnImportArrived, HandleImportArrived);
        WhileActive.Listen(port.OnStateChanged, HandleStateChanged);
        HandleStateChanged();
    }

    private void HandleStateChanged()
    {
        if (!_unloadScenario)
            Ship?.SyncTo(atSea: true);
    }

    private void HandleImportArrived(TradeGoodData good)
    {
        Pad?.HoldBack(good.goodId, good.batchUnits);
        Note($"Судно с грузом: {good.goodId} ×{good.batchUnits}");
        if (Ship is not { } vessel)
        {
            RevealCargo();
            return;
        }
        (_unloadScenario, _revealDeadline) = (true, Time.RealNow + revealTimeout);
        if (vessel.IsAtBerth)
            HandleDocked();
        else
            vessel.Arrive();
    }

    private void HandleDocked()
    {
        if (!_unloadScenario)
            return;
        RevealCargo();
        ScheduleDeparture();
    }

    private void RevealCargo()
    {
        _revealDeadline = null;
        Pad?.ReleaseHoldBack(Hold);
    }

    private void ScheduleDeparture()
    {
        _departure?.Stop();
        _departure = Run(DepartAfter(dwellSeconds + (Pad?.PendingFlightSeconds ?? 0)));
    }

    private IEnumerator<Wait> DepartAfter(float seconds)
    {
        yield return Wait.RealSeconds(seconds);
        _unloadScenario = false;
        Ship?.Depart(0);
    }
}
