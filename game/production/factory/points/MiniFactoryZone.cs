namespace Quarnby;

/// <summary>A bay of the factory. It serves one vehicle, pack by pack; a vehicle that leaves ends its transfer.</summary>
public abstract class MiniFactoryZone : Component, IInteractionZoneTrigger
{
    public MiniFactoryController? factory;

    /// <summary>Seconds after each pack.</summary>
    public float packDelay;

    private readonly VehiclesInZone _vehicles = new();
    private readonly Subscriptions _whileServed = new();
    private Node? _currentRoot;
    private Collider? _trigger;
    private Routine? _transfer;
    private bool _dirty = true;

    protected VehicleCargo? Cargo { get; private set; }
    protected bool IsTransferring { get; private set; }

    protected override void Created()
    {
        (_trigger = Get<Collider>())?.IsTrigger = true;
        factory ??= Node.GetInParents<MiniFactoryController>();
        Listen(static () => { }, _whileServed.LeaveAll);
    }

    protected override void Activated()
    {
        WhileActive.Listen(factory, f => f.OnStateChanged += MarkDirty, f => f.OnStateChanged -= MarkDirty);
        WhileActive.Listen(
            () => LocalizationManager.OnLanguageChanged += MarkDirty,
            () => LocalizationManager.OnLanguageChanged -= MarkDirty
        );
    }

    protected override void Frame()
    {
        if (factory is null)
            return;
        if (_vehicles.NextAfter(_currentRoot) is var next && next != _currentRoot)
            Serve(next);
        if (_dirty)
        {
            _dirty = false;
            Refresh(factory);
        }
        ShowOffers(Cargo is not null && InteractionOffers.IsLocalPlayerAt(_trigger, _currentRoot));
    }

    protected override void Deactivated() => StopTransfer();

    protected override void TriggerEntered(Collider other) => _vehicles.Enter(other);

    protected override void TriggerLeft(Collider other) => _vehicles.Leave(other);

    /// <summary>The board and the offers' texts, after anything has changed.</summary>
    protected abstract void Refresh(MiniFactoryController stocks);

    protected abstract void ShowOffers(bool isPlayerHere);

    /// <summary>Whether it ran out or was stopped.</summary>
    protected abstract void TransferEnded();

    /// <summary>Registered while the zone is active.</summary>
    protected InteractionOffer Offer(InteractionIcon icon, Action action, int priority = 0)
    {
        var offer = new InteractionOffer(this, InteractionSlot.Item, icon, action, priority);
        WhileActive.Listen(() => InteractionOffers.Register(offer), () => InteractionOffers.Unregister(offer));
        return offer;
    }

    protected static void PutUp(Node board)
    {
        board.IsActive = false;
        Billboard.Ensure(board, Billboard.Mode.LockYAxis);
    }

    /// <param name="movePack">False when no more can move.</param>
    protected void StartTransfer(Func<bool> movePack)
    {
        (IsTransferring, _dirty) = (true, true);
        _transfer = Run(Transfer(movePack));
    }

    protected void StopTransfer()
    {
        _transfer?.Stop();
        EndTransfer();
    }

    private IEnumerator<Wait> Transfer(Func<bool> movePack)
    {
        while (Cargo.Live is not null && movePack())
            yield return packDelay > 0 ? Wait.Seconds(packDelay) : Wait.Frame;
        EndTransfer();
    }

    private void EndTransfer()
    {
        if (!IsTransferring)
            return;
        (IsTransferring, _dirty) = (false, true);
        // A world that is being taken down is not to be saved.
        if (!IsDestroyed)
            TransferEnded();
    }

    private void Serve(Node? vehicle)
    {
        var cargo = vehicle?.GetInChildren<VehicleCargo>();
        StopTransfer();
        _whileServed.LeaveAll();
        _whileServed.Listen(cargo, c => c.OnCargoChanged += OnCargoChanged, c => c.OnCargoChanged -= OnCargoChanged);
        (_currentRoot, Cargo, _dirty) = (vehicle, cargo, true);
    }

    private void OnCargoChanged(int current, int capacity) => MarkDirty();

    private void MarkDirty() => _dirty = true;
}
