/*
 * Places, moves, stores and sells the owner's pieces, and commits the result. A slot is an index
 * into both _placed and _instances, and the grids' cells are marked with the same number, so all
 * three must change together. Each change checks first, then alters these, writes them into the
 * save's document through SyncSave and raises OnDecorChanged. Only Commit raises the version and
 * publishes to the guests.
 */
namespace Quarnby;

// What the owner does with his furniture. A refusal changes nothing; money and pieces reach the disk together.
public sealed partial class ApartmentDecorManager
{
    /// <summary>
    /// The delay passed to RequestDeferredSave after a purchase or a sale. Moving, storing and
    /// placing from the storage request no save here; they only update the document.
    /// </summary>
    private const float SaveAfterDeal = 0.5f;

    public enum PlaceResult
    {
        Ok = 0,
        NotOwner = 1,
        Busy = 2,
        Limit = 3,
        NoGrid = 4,
        Blocked = 5,
        NotInInventory = 6,
        NoMoney = 7,
        NoGems = 8,
        NoSet = 9,
        NoPrefab = 10,
        NoCatalog = 11,
    }

    /// <summary>Takes it from the storage if it is there; buys it otherwise.</summary>
    public PlaceResult TryPlace(FurnitureItemData? item, int gridIndex, int x, int z, int rot, bool allowBuy, out int paidMoney)
    {
        paidMoney = 0;
        // Everything that can be checked without taking anything is checked here, so a refusal at
        // this point leaves nothing to undo.
        var result = WhyNotPlace(item, gridIndex, x, z, rot);
        if (result != PlaceResult.Ok)
            return result;
        // The item cannot be null here, because WhyNotPlace answers NoCatalog for null.
        var wasStored = Inventory.TryTake(item!.no);
        // Held from the payment until SyncSave has run; a save in between could record the money
        // as gone without the piece. Without a SaveManager this is a using on null, which C#
        // permits.
        using (SaveManager.Instance?.HoldSaves())
        {
            if (!wasStored)
                result = allowBuy ? Pay(item, out paidMoney) : PlaceResult.NotInInventory;
            if (result != PlaceResult.Ok)
                return result;
            Append(item, new(item.no, gridIndex, x, z, rot));
            Section?.furnitureHintShown = true;
            SyncSave();
        }
        if (!wasStored)
            SaveManager.Instance?.RequestDeferredSave(SaveAfterDeal);
        Report(wasStored ? "furn_place" : "furn_buy", item.no);
        OnDecorChanged.Raise();
        return PlaceResult.Ok;
    }

    public bool TryMove(int slot, int gridIndex, int x, int z, int rot)
    {
        if (!CanEdit || ItemAt(slot) is not { } item || GridByIndex(gridIndex) is not { } grid)
            return false;
        item.FootprintFor(rot, out var w, out var d);
        // The piece's own cells count as free, so it can shift by less than its own size.
        if (!grid.CanPlace(x, z, w, d, ignoreSlot: slot))
            return false;
        // The old cells must be cleared before the new ones are marked. A piece two cells wide
        // going from x = 3 to x = 4 frees 3 and 4, then takes 4 and 5; in the reverse order, cell
        // 4 would end up empty under it.
        Mark(_placed[slot], slot: -1);
        var moved = _placed[slot] = new(item.no, gridIndex, x, z, rot);
        Mark(moved, slot);
        // A slot may have no model. Its record and its cells move all the same.
        if (_instances[slot] is { } instance)
        {
            instance.Placed = moved;
            Pose(instance.Node, item, moved, grid);
        }
        SyncSave();
        OnDecorChanged.Raise();
        return true;
    }

    /// <summary>The last piece takes over the slot.</summary>
    public bool TryStore(int slot)
    {
        if (!CanEdit || !HasSlot(slot))
            return false;
        // The number has to come from RemoveAt, since the slot may already belong to another piece
        // afterwards.
        var no = RemoveAt(slot);
        Inventory.Add(no, 1);
        SyncSave();
        Report("furn_store", no);
        OnDecorChanged.Raise();
        return true;
    }

    /// <summary>Only what was bought for money. The last piece takes over the slot.</summary>
    public bool TrySell(int slot, out int refund)
    {
        refund = 0;
        if (!CanEdit || ItemAt(slot) is not { CanSell: true } item)
            return false;
        refund = SellPrice(item);
        using (SaveManager.Instance?.HoldSaves())
        {
            RemoveAt(slot);
            SyncSave();
            PlayerWallet.Instance?.AddMoneyUntracked(refund);
        }
        SaveManager.Instance?.RequestDeferredSave(SaveAfterDeal);
        Report("furn_sell", item.no);
        OnDecorChanged.Raise();
        return true;
    }

    /// <summary>
    /// The factor is held between 0 and 1, so a refund never exceeds the price: at 1000 and 0.5 it
    /// is 500. Null or an item that cannot be sold gives 0.
    /// </summary>
    public int SellPrice(FurnitureItemData? item) =>
        item is { CanSell: true }
            ? Maths.Round(item.moneyPrice * Maths.Clamp01(GameBalanceConfig.Instance.apartmentFurnitureSellFactor))
            : 0;

    public int StoreAll()
    {
        var count = CanEdit ? PlacedCount : 0;
        if (count == 0)
            return 0;
        // Taken from the end, so RemoveAt never has to move another piece into the gap.
        while (PlacedCount > 0)
            Inventory.Add(RemoveAt(PlacedCount - 1), 1);
        SyncSave();
        OnDecorChanged.Raise();
        return count;
    }

    /// <summary>Asks for room only, not for the limit or the price.</summary>
    public bool FindFreeSpot(FurnitureItemData? item, int rot, out int gridIndex, out int x, out int z)
    {
        (gridIndex, x, z) = (0, 0, 0);
        if (item is null)
            return false;
        item.FootprintFor(rot, out var w, out var d);
        // The first grid with room wins. When none has any, the out values mean nothing, and only
        // the returned false counts.
        foreach (var grid in _grids)
        {
            if (!grid.FindFreeSpot(w, d, out x, out z))
                continue;
            gridIndex = grid.GridIndex;
            return true;
        }
        return false;
    }

    /// <summary>Saves at once, and answers whether the guests can see it too.</summary>
    public void Commit(Action<bool>? onDone)
    {
        if (!CanEdit || Section is not { } save)
        {
            onDone?.Invoke(false);
            return;
        }
        SyncSave();
        // Publish clears the dirty mark only if layout and version are still those it sent. With
        // the version raised, a late answer to an earlier write no longer matches and leaves this
        // change marked.
        save.decorVersion++;
        SaveNow();
        Report("furn_done", PlacedCount);
        TryPublish(onDone);
    }

    private PlaceResult WhyNotPlace(FurnitureItemData? item, int gridIndex, int x, int z, int rot)
    {
        if (item is null || Catalog is null)
            return PlaceResult.NoCatalog;
        item.FootprintFor(rot, out var w, out var d);
        // The first reason that applies is returned. With a Cap of 30 and 30 pieces standing, the
        // next is refused before any grid is looked at. The model comes last because GetPrefab may
        // have to load it.
        return !ApartmentSession.IsOwner ? PlaceResult.NotOwner
            : !IsApplied || IsBusy ? PlaceResult.Busy
            : PlacedCount >= Cap ? PlaceResult.Limit
            : GridByIndex(gridIndex) is not { } grid ? PlaceResult.NoGrid
            : !grid.CanPlace(x, z, w, d, ignoreSlot: -1) ? PlaceResult.Blocked
            : GetPrefab(item) is null ? PlaceResult.NoPrefab
            : PlaceResult.Ok;
    }

    private static PlaceResult Pay(FurnitureItemData item, out int paidMoney)
    {
        var wallet = PlayerWallet.Instance;
        // A failed money payment misses its guard and falls through to NoMoney, while gems and
        // sets name their own refusals. A set is only checked for, not spent. A missing wallet
        // counts as being unable to pay.
        var result = item.priceType switch
        {
            FurniturePriceType.Free => PlaceResult.Ok,
            FurniturePriceType.Money when wallet?.TrySpendMoney(item.moneyPrice) ?? false => PlaceResult.Ok,
            FurniturePriceType.Gems => wallet?.TrySpendGems(item.gemPrice) ?? false ? PlaceResult.Ok : PlaceResult.NoGems,
            FurniturePriceType.Set => Section?.HasFurnitureSet(item.setId) ?? false ? PlaceResult.Ok : PlaceResult.NoSet,
            _ => PlaceResult.NoMoney,
        };
        // Stays 0 for gems, sets and free pieces, so the caller can report it as money spent.
        paidMoney = result == PlaceResult.Ok && item.IsMoney ? item.moneyPrice : 0;
        return result;
    }

    /// <summary>Returns the piece's number.</summary>
    private int RemoveAt(int slot)
    {
        // The last piece fills the gap, which keeps slots running from 0 without holes while only
        // one other piece is marked anew. Removing slot 1 of five moves piece 4 into slot 1, marks
        // its cells with 1 and drops index 4. A slot number remembered from before the call may
        // therefore mean another piece, or none.
        var (gone, last) = (_placed[slot], PlacedCount - 1);
        Mark(gone, slot: -1);
        _instances[slot]?.Node.Destroy();
        if (slot != last)
        {
            (_placed[slot], _instances[slot]) = (_placed[last], _instances[last]);
            _instances[slot]?.Slot = slot;
            Mark(_placed[slot], slot);
        }
        _placed.RemoveAt(last);
        _instances.RemoveAt(last);
        return gone.no;
    }

    private static void Report(string what, int no) => AnalyticsManager.Instance?.LogCustomEvent(what, AnalyticsParam.Of("no", no));
}
