namespace Quarnby;

/// <summary>Where a vehicle halts to be drained or loaded. The one that came first is served until all of it has left.</summary>
public abstract class RefineryBay : Component, IInteractionZoneTrigger
{
    public RefineryController? refinery;

    private readonly List<(Collider Part, Node Vehicle)> _inside = [];
    private Collider? _trigger;

    /// <summary>The root of the vehicle that is served.</summary>
    protected Node? Vehicle { get; private set; }

    /// <summary>At its wheel, or on foot in the bay.</summary>
    protected bool IsPlayerAtVehicle => InteractionOffers.IsLocalPlayerAt(_trigger, Vehicle);

    protected override void Created() => (_trigger = Get<Collider>())?.IsTrigger = true;

    protected override void Activated() =>
        WhileActive.Listen(
            () => LocalizationManager.OnLanguageChanged += MarkDirty,
            () => LocalizationManager.OnLanguageChanged -= MarkDirty
        );

    protected override void TriggerEntered(Collider other)
    {
        // The root of what has no body may be half the world, and have some vehicle below it.
        if (other.Body is null || !Serves(other.Node.Root))
            return;
        _inside.Add((other, other.Node.Root));
        ServeWhoIsThere();
    }

    protected override void TriggerLeft(Collider other)
    {
        if (_inside.RemoveAll(entry => entry.Part == other) > 0)
            ServeWhoIsThere();
    }

    /// <summary>Has its texts written anew.</summary>
    public abstract void MarkDirty();

    protected abstract bool Serves(Node vehicle);

    /// <summary>Also when there is none any more.</summary>
    protected abstract void VehicleChanged();

    /// <summary>Shown while the bay is active.</summary>
    protected InteractionOffer Offer(InteractionIcon icon, Action action, int priority = 0)
    {
        var offer = new InteractionOffer(this, InteractionSlot.Item, icon, action, priority);
        WhileActive.Listen(() => InteractionOffers.Register(offer), () => InteractionOffers.Unregister(offer));
        return offer;
    }

    protected static void PutUp(Node? board)
    {
        board?.IsActive = false;
        Billboard.Ensure(board, Billboard.Mode.LockYAxis);
    }

    private void ServeWhoIsThere()
    {
        if (_inside.Exists(entry => entry.Vehicle == Vehicle))
            return;
        Vehicle = _inside.Count > 0 ? _inside[0].Vehicle : null;
        VehicleChanged();
        MarkDirty();
    }
}
