namespace Quarnby;

/// <summary>A bay of the factory. It serves one vehicle, pack by pack; a vehicle that leaves ends its transfer.</summary>
public abstract class MiniFactoryZone : VehicleBay
{
    public MiniFactoryController? factory;

    /// <summary>Seconds after each pack.</summary>
    public float packDelay;

    private readonly Subscriptions _whileServed = new();
    private Routine? _transfer;
    private bool _dirty = true;

    protected VehicleCargo? Cargo { get; private set; }
    protected bool IsTransferring { get; private set; }

    protected override void Created()
    {
        base.Created();
        factory ??= Node.GetInParents<MiniFactoryController>();
        Listen(static () => { }, _whileServed.LeaveAll);
    }

    protected override void Activated()
    {
        base.Activated();
        WhileActive.Listen(factory, f => f.OnStateChanged += MarkDirty, f => f.OnStateChanged -= MarkDirty);
    }

    protected override void Frame()
    {
        if (factory is null)
            return;
        base.Frame();
        if (_dirty)
        {
            _dirty = false;
            Refresh(factory);
        }
        ShowOffers(Cargo is not null && IsPlayerAtVehicle);
    }

    protected override void Deactivated() => StopTransfer();

    public override void MarkDirty() => _dirty = true;

    protected override void VehicleChanged()
    {
        StopTransfer();
        Cargo = Vehicle?.GetInChildren<VehicleCargo>();
        _whileServed.LeaveAll();
        _whileServed.Listen(Cargo, c => c.OnCargoChanged += OnCargoChanged, c => c.OnCargoChanged -= OnCargoChanged);
    }

    /// <summary>The board and the offers' texts, after anything has changed.</summary>
    protected abstract void Refresh(MiniFactoryController stocks);

    protected abstract void ShowOffers(bool isPlayerHere);

    /// <summary>Whether it ran out or was stopped.</summary>
    protected abstract void TransferEnded();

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

    private void OnCargoChanged(int current, int capacity) => MarkDirty();
}
