namespace Quarnby.Server;

/// <summary>
/// A grain's parcels for one server. With only one call in flight they keep their order, travel together under load, and show
/// when that server is dead. It runs on its grain's turns, so it needs no lock.
/// </summary>
/// <param name="lost">Gets the tickets that are void, or null when the server didn't answer and so all are.</param>
internal sealed class Outbox(IDoorway doorway, Action<Guid[]?> lost)
{
    private List<Parcel> _waiting = [];
    private TaskCompletionSource? _waitingDelivered;
    private bool _isSending;

    public void Add(Parcel parcel)
    {
        _waiting.Add(parcel);
        if (!_isSending)
            _ = SendAll();
    }

    /// <summary>Ends when all that was added so far is delivered, or lost.</summary>
    public Task Drain() =>
        _isSending ? (_waitingDelivered ??= new(TaskCreationOptions.RunContinuationsAsynchronously)).Task : Task.CompletedTask;

    private async Task SendAll()
    {
        _isSending = true;
        // The rest of this turn's parcels go along.
        await Task.Yield();
        while (_waiting.Count > 0 || _waitingDelivered is not null)
        {
            var (parcels, delivered) = (_waiting, _waitingDelivered);
            (_waiting, _waitingDelivered) = (new(parcels.Count), null);
            if (parcels.Count > 0 && await TryDeliver(parcels) is var unknown and not [])
                lost(unknown);
            delivered?.SetResult();
        }
        _isSending = false;
    }

    private async Task<Guid[]?> TryDeliver(List<Parcel> parcels)
    {
        try
        {
            return await doorway.Deliver(parcels);
        }
        catch (Exception)
        {
            // Whatever it was, these may be missing now, and what follows would be out of order.
            _waiting.Clear();
            return null;
        }
    }
}
