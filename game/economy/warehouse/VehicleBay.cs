namespace Quarnby;

/// <summary>Where a vehicle halts to be loaded or unloaded. The one that came first is served until all of it has left.</summary>
public abstract class VehicleBay : Component, IInteractionZoneTrigger
{
    /// <summary>The back of the vehicle offers its packs one by one.</summary>
    private const int AboveTheBed = 10;

    private readonly VehiclesInZone _vehicles;
    private Collider? _trigger;

    protected VehicleBay() => _vehicles = new(Serves);

    /// <summary>The root of the vehicle that is served.</summary>
    protected Node? Vehicle { get; private set; }

    /// <summary>At its wheel, or on foot in the bay.</summary>
    protected bool IsPlayerAtVehicle => InteractionOffers.IsLocalPlayerAt(_trigger, Vehicle);

    protected override void Created() => (_trigger = Get<Collider>())?.IsTrigger = true;

    protected override void Activated() => WhileActive.Listen(LocalizationManager.OnLanguageChanged, MarkDirty);

    // Trailers are hitched and let go inside the bay too, without anything entering or leaving.
    protected override void Frame()
    {
        var next = Choose(_vehicles);
        if (next == Vehicle)
            return;
        Vehicle = next;
        VehicleChanged();
        MarkDirty();
    }

    protected override void TriggerEntered(Collider other) => _vehicles.Enter(other);

    protected override void TriggerLeft(Collider other) => _vehicles.Leave(other);

    /// <summary>Has its texts written anew.</summary>
    public abstract void MarkDirty();

    protected virtual bool Serves(Node vehicle) => true;

    protected virtual Node? Choose(VehiclesInZone waiting) => waiting.NextAfter(Vehicle);

    /// <summary>Also when there is none any more.</summary>
    protected abstract void VehicleChanged();

    /// <summary>Work on the whole load, the same for a driver and for who stands beside the vehicle.</summary>
    /// <param name="priority">Among the offers of the bay.</param>
    protected InteractionOffer OfferWork(InteractionIcon icon, Action action, int priority = 0) =>
        Offer(new(this, InteractionSlot.Item, icon, action, AboveTheBed + priority) { IsForWholeLoad = true });

    protected InteractionOffer OfferWindow(InteractionIcon icon, Action action) => Offer(new(this, InteractionSlot.Building, icon, action));

    private InteractionOffer Offer(InteractionOffer offer)
    {
        WhileActive.Offer(offer);
        return offer;
    }

    protected static void PutUp(Node? board)
    {
        board?.IsActive = false;
        Billboard.Ensure(board, Billboard.Mode.LockYAxis);
    }
}
