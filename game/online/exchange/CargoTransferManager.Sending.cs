/*
 * Takes packs out of an own vehicle, sends them to another player and reports how it ended.
 * RequestTransfer removes the packs first and hands them to _transfer, which keeps them until
 * EndTransfer settles the matter with the answer, or with null when none came. Created must have
 * set _transfer before anything here is used, and one transfer runs at a time.
 */
namespace Quarnby;

// Offering a load.
public sealed partial class CargoTransferManager
{
    /// <summary>
    /// A party member's game answers without asking anybody, so a short wait will do. A stranger
    /// has up to 15 seconds to decide, and 25 leaves time for the answer to travel.
    /// </summary>
    private const float TransferTimeoutPartySeconds = 6,
        TransferTimeoutStrangerSeconds = 25;

    private HandOver _transfer = null!;

    public bool HasPendingTransfer => _transfer.IsPending;

    /// <summary>Offers as many of the packs as the vehicle still holds.</summary>
    /// <param name="error">For the player, where there is something to tell.</param>
    public bool RequestTransfer(int targetActor, string? targetNick, VehicleCargo? fromCargo, int[]? pairs, out string? error)
    {
        // Set before the checks, so that a refusal below can carry its reason. It stays null for a
        // missing vehicle or empty pairs, where the player is told nothing.
        error =
            !Rooms.InRoom ? Loc.GetOr("party_err_offline", "Вы не в онлайн-мире")
            : HasPendingTransfer ? Loc.GetOr("mp_transfer_pending", "Предыдущая передача ещё идёт")
            : null;
        if (!_transfer.CanBegin(targetActor) || fromCargo.Live is not { } cargo || pairs is not { Length: >= 2 })
            return false;
        int[] sent;
        // Saves are held while the packs leave one by one. Only those really removed come back in
        // sent: if 3 are asked for and 2 are left, 2 are offered.
        using (SaveManager.Instance?.HoldSaves())
            sent = PackPairs.Move(pairs, type => cargo.RemoveOnePack(type) > 0);
        if (sent.Length == 0)
        {
            error = Loc.GetOr("mp_transfer_nothing", "Нечего передавать");
            return false;
        }
        var isMember = PartyManager.Instance?.IsMember(targetActor) == true;
        var deadline = _transfer.Begin(
            sent,
            fromHands: null,
            cargo,
            targetActor,
            targetNick,
            isMember ? TransferTimeoutPartySeconds : TransferTimeoutStrangerSeconds
        );
        // The deadline travels as the last number after the pairs, so one pair makes an array of
        // three. The receiver reads it with PackPairs.DeadlineOf.
        Rooms.RaiseEvent(EvtTransfer, (int[])[.. sent, deadline], targetActor);
        Toast(
            isMember
                ? Loc.GetOr("mp_transfer_sending", "Передаём груз {0}…", _transfer.Nick)
                : Loc.GetOr("mp_transfer_waiting", "Ждём согласия {0}", _transfer.Nick)
        );
        return true;
    }

    private void EndTransfer(object? answer)
    {
        // Read before Settle, so that the message does not depend on what Settle leaves in
        // _transfer.
        var (sentTotal, nick) = (PackPairs.Unfold(_transfer.Goods).Count(), _transfer.Nick);
        // Who has lost the room hears of that alone.
        _transfer.Settle(answer, Rooms.InRoom ? Tell : static _ => { });

        void Tell(int[] placed)
        {
            // Of 5 packs sent, 5 placed is a full success and 2 a partial one. With none placed, a
            // null answer means that no reply came, and an empty one that the receiver took
            // nothing.
            var placedTotal = PackPairs.Unfold(placed).Count();
            Toast(
                placedTotal == sentTotal ? Loc.GetOr("mp_transfer_sent", "Передано {0}: {1}", nick, DescribePairs(placed))
                : placedTotal > 0
                    ? Loc.GetOr("mp_transfer_partial", "{0} принял {1} из {2} — остальное вернули", nick, placedTotal, sentTotal)
                : answer is null ? Loc.GetOr("mp_transfer_fail", "{0} не принял груз — вернули в кузов", nick)
                : Loc.GetOr("mp_transfer_declined", "{0} не принял груз — вернули в кузов", nick)
            );
        }
    }
}
