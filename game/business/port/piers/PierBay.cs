namespace Quarnby;

/// <summary>The bay of a pier: it serves the player's vehicle while the port trades, and has a board that tells how things stand.</summary>
public abstract class PierBay : PackTransferBay
{
    public Node panelRoot = null!;
    public Label statusText = null!;

    /// <summary>Seconds between two units of a run.</summary>
    public float unitDelay;

    protected static PortTradeManager? Port => PortTradeManager.Instance;

    /// <summary>The port, while there is a vehicle to trade with.</summary>
    protected PortTradeManager? Serving => Vehicle is not null && Port is { IsTradeAvailable: true } port ? port : null;

    protected override void Created()
    {
        base.Created();
        Wiring.Check(this);
        PutUp(panelRoot);
    }

    protected override void Started() => Listen(Port?.OnStateChanged, MarkDirty);

    /// <summary>A run goes on for its vehicle, wherever the player turns meanwhile.</summary>
    protected override Node? Choose(VehiclesInZone waiting) => IsTransferring ? waiting.NextAfter(Vehicle) : waiting.OfThePlayer();

    protected sealed override void Refresh()
    {
        panelRoot.IsActive = Serving is not null;
        if (Serving is { } port)
            Refresh(port);
    }

    protected abstract void Refresh(PortTradeManager port);

    protected static void Hint(string text) => HudHintToastUI.Instance?.Show(text);
}
