namespace Quarnby;

/// <summary>A bay that moves the cargo of its vehicle pack by pack. A vehicle that leaves ends its transfer.</summary>
public abstract class PackTransferBay : VehicleBay
{
    private Subscriptions _whileServed = null!;
    private Routine? _transfer;
    private bool _dirty = true;

    protected VehicleCargo? Cargo { get; private set; }
    protected bool IsTransferring { get; private set; }

    protected override void Created()
    {
        base.Created();
        _whileServed = NewSubscriptions();
    }

    protected override void Frame()
    {
        base.Frame();
        if (_dirty)
        {
            _dirty = false;
            Refresh();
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
        _whileServed.Listen(Cargo?.OnCargoChanged, OnCargoChanged);
    }

    /// <summary>The board and the offers' texts, after anything has changed.</summary>
    protected abstract void Refresh();

    protected abstract void ShowOffers(bool isPlayerHere);

    /// <summary>Whether it ran out or was stopped.</summary>
    protected abstract void TransferEnded();

    /// <param name="movePack">False when no more can move.</param>
    protected void StartTransfer(Func<bool> movePack, float packDelay)
    {
        (IsTransferring, _dirty) = (true, true);
        _transfer = Run(Transfer(movePack, packDelay));
    }

    protected void StopTransfer()
    {
        _transfer?.Stop();
        EndTransfer();
    }

    private IEnumerator<Wait> Transfer(Func<bool> movePack, float packDelay)
    {
        while (Vehicle.Live is not null && movePack())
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
