namespace Quarnby;

// Offering a load.
public sealed partial class CargoTransferManager
{
    private const float TransferTimeoutPartySeconds = 6,
        TransferTimeoutStrangerSeconds = 25;

    private readonly PendingRequest _transfer = new();
    private int[]? _transferPairs;
    private VehicleCargo? _transferCargo;

    public bool HasPendingTransfer => _transfer.IsPending;

    /// <summary>Offers as many of the packs as the vehicle still holds.</summary>
    /// <param name="error">For the player, where there is something to tell.</param>
    public bool RequestTransfer(int targetActor, string? targetNick, VehicleCargo? fromCargo, int[]? pairs, out string? error)
    {
        error =
            !Rooms.InRoom ? Loc.GetOr("party_err_offline", "Вы не в онлайн-мире")
            : HasPendingTransfer ? Loc.GetOr("mp_transfer_pending", "Предыдущая передача ещё идёт")
            : null;
        if (!_transfer.CanBegin(targetActor) || fromCargo.Live is not { } cargo || pairs is not { Length: >= 2 })
            return false;
        int[] sent;
        using (SaveManager.Instance?.HoldSaves())
            sent = PackPairs.Move(pairs, type => cargo.RemoveOnePack(type) > 0);
        if (sent.Length == 0)
        {
            error = Loc.GetOr("mp_transfer_nothing", "Нечего передавать");
            return false;
        }
        (_transferPairs, _transferCargo) = (sent, cargo);
        var isMember = PartyManager.Instance?.IsMember(targetActor) == true;
        var deadline = _transfer.Begin(
            targetActor,
            targetNick,
            isMember ? TransferTimeoutPartySeconds : TransferTimeoutStrangerSeconds,
            late => ReturnedGoods.TakeBack(PackPairs.Within(sent, late as int[]), cargo, targetNick)
        );
        Rooms.RaiseEvent(EvtTransfer, (int[])[.. sent, deadline], targetActor);
        Toast(
            isMember
                ? Loc.GetOr("mp_transfer_sending", "Передаём груз {0}…", _transfer.Nick)
                : Loc.GetOr("mp_transfer_waiting", "Ждём согласия {0}", _transfer.Nick)
        );
        return true;
    }

    private void HandleTransferAck(int[]? answer)
    {
        var placed = PackPairs.Within(_transferPairs, answer);
        var (sentTotal, placedTotal) = (PackPairs.Unfold(_transferPairs).Count(), PackPairs.Unfold(placed).Count());
        RestoreRemainder(placed);
        Toast(
            placedTotal == sentTotal ? Loc.GetOr("mp_transfer_sent", "Передано {0}: {1}", _transfer.Nick, DescribePairs(placed))
            : placedTotal == 0 ? Loc.GetOr("mp_transfer_declined", "{0} не принял груз — вернули в кузов", _transfer.Nick)
            : Loc.GetOr("mp_transfer_partial", "{0} принял {1} из {2} — остальное вернули", _transfer.Nick, placedTotal, sentTotal)
        );
    }

    private void FailTransfer()
    {
        RestoreRemainder(placed: []);
        Toast(Loc.GetOr("mp_transfer_fail", "{0} не принял груз — вернули в кузов", _transfer.Nick));
    }

    private void RestoreRemainder(int[] placed)
    {
        using (SaveManager.Instance?.HoldSaves())
            foreach (var (type, count) in PackPairs.Read(_transferPairs))
                ReturnedGoods.ToVehicle(_transferCargo, type, count - CountInPairs(placed, (int)type));
        (_transferPairs, _transferCargo) = (null, null);
        SaveManager.Instance?.QuickSave();
    }
}
