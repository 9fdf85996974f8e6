namespace Quarnby;

/// <summary>The root of a pier: it has a pad and a ship, and moves them as the port's trade goes.</summary>
public abstract class PortBerth<TSelf, TPad> : Manager<TSelf>
    where TSelf : PortBerth<TSelf, TPad>
    where TPad : PortPad
{
    public TPad? pad;
    public PortShip? ship;
    public Node? markerTarget;
    public bool enableDebugLogs = true;

    private bool _isSubscribed;

    public TPad? Pad => pad.Live;
    public PortShip? Ship => ship.Live;

    /// <summary>Where the map and the task on the HUD lead.</summary>
    public Node MarkerTarget => markerTarget.Live ?? Node;

    protected Vector3 Hold => Ship?.HoldPosition ?? (Pad?.Node ?? Node).Position + new Vector3(0, PortShip.HoldHeight, 0);

    protected override void Started() => TrySubscribe();

    protected override void Frame() => TrySubscribe();

    protected override void Deactivated() => _isSubscribed = false;

    /// <summary>Joins the trade's events for as long as the berth is active, and puts the ship where it belongs.</summary>
    protected abstract void Subscribe(PortTradeManager port);

    /// <param name="withoutPad">What is missed then.</param>
    protected void FindParts(string withoutPad, string withoutShip)
    {
        if ((pad ??= Node.GetInChildren<TPad>(evenInactive: true)) is null)
            Log.Warning($"[{typeof(TSelf).Name}] Нет {typeof(TPad).Name} среди детей — {withoutPad}.", this);
        if ((ship ??= Node.GetInChildren<PortShip>(evenInactive: true)) is null)
            Log.Warning($"[{typeof(TSelf).Name}] Нет PortShip среди детей — {withoutShip}.", this);
    }

    protected void Note(string message)
    {
        if (enableDebugLogs)
            Log.Info($"[{typeof(TSelf).Name}] {message}");
    }

    private void TrySubscribe()
    {
        if (_isSubscribed || PortTradeManager.Instance is not { } port)
            return;
        _isSubscribed = true;
        Subscribe(port);
    }
}
