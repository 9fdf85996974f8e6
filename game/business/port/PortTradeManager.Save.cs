/*
 * Turns the port's state into a save record and back. LoadFromSave overwrites exports, slots and
 * stock, then marks the state as loaded and leaves ships that came due meanwhile to the next
 * Frame. GetSaveData writes the busy slots, and a stock that includes the import in the player's
 * hands.
 */
namespace Quarnby;

public sealed partial class PortTradeManager
{
    public bool IsLoaded => _isInitialized;

    public void LoadFromSave(PortTradeSaveData? record)
    {
        PortDeliveryTask.ResetSession();
        record ??= new();
        LoadExports(record);
        LoadImports(record);
        (_isInitialized, _owesTimeAway) = (true, true);
        NormalizeVoyageGood();
        // Listeners are told, but no save is requested here, since this state has just been read.
        NotifyChanged();
        Note(
            $"Загружено: рейсов экспорта {ExportTrips}, партия {ExportLoaded} (товар {_activeExportTypeInt}), слотов импорта занято {CountBusyImportSlots()}"
        );
    }

    public PortTradeSaveData GetSaveData() =>
        new()
        {
            exportTrips = ExportTrips,
            activeExportTypeInt = _activeExportTypeInt,
            exportLoaded = ExportLoaded,
            tankerBusy = IsTankerBusy,
            tankerEndUnix = TankerEndUnix,
            tankerPayout = _tankerPayout,
            tankerUnits = _tankerUnits,
            tankerGoodInt = _tankerGoodInt,
            secondImportSlotUnlocked = IsSecondImportSlotUnlocked,
            importSlots = [.. SlotRecords()],
            importStock = [.. StockRecords()],
        };

    private void LoadExports(PortTradeSaveData record)
    {
        ExportTrips = Math.Max(0, record.exportTrips);
        _activeExportTypeInt = record.activeExportTypeInt;
        ExportLoaded = Math.Max(0, record.exportLoaded);
        IsTankerBusy = record.tankerBusy;
        TankerEndUnix = record.tankerEndUnix;
        _tankerPayout = Math.Max(0, record.tankerPayout);
        _tankerUnits = Math.Max(0, record.tankerUnits);
        // An idle tanker carries NoGood, whatever the record says.
        _tankerGoodInt = record.tankerBusy ? record.tankerGoodInt : NoGood;
    }

    private void LoadImports(PortTradeSaveData record)
    {
        IsSecondImportSlotUnlocked = record.secondImportSlotUnlocked;
        foreach (var slot in _importSlots)
            slot.Clear();
        // An index other than 0 or 1 is passed over; of two entries for one slot the later wins.
        // The good isn't looked up here, so one that has left the catalogues ends in
        // ReportLostBatch when its ship is due.
        foreach (var saved in record.importSlots ?? [])
            if (saved is { goodId.Length: > 0 } && GetImportSlot(saved.slotIndex) is { } slot)
                (slot.GoodId, slot.EndUnix) = (saved.goodId, saved.endUnix);
        _importStock.Clear();
        foreach (var saved in record.importStock ?? [])
            if (saved is { goodId.Length: > 0, units: > 0 })
                _importStock[saved.goodId] = saved.units;
    }

    private IEnumerable<ImportSlotSaveData> SlotRecords() =>
        _importSlots
            .Index()
            .Where(static slot => slot.Item.IsBusy)
            .Select(static slot => new ImportSlotSaveData
            {
                slotIndex = slot.Index,
                goodId = slot.Item.GoodId,
                endUnix = slot.Item.EndUnix,
            });

    private IEnumerable<ImportStockSaveData> StockRecords()
    {
        // A copy, so that the carried units enter the save and not the pier: 12 on the pier and 3
        // in hand are saved as 15, while the pier keeps its 12.
        var stock = new Dictionary<string, int>(_importStock);
        if (ResolveCarriedImport(out var carried) is { } good)
            stock[good.goodId] = GetImportStock(good.goodId) + carried;
        // Goods taken to the last unit stay in the dictionary at 0 and are dropped here.
        return stock
            .Where(static entry => entry.Value > 0)
            .Select(static entry => new ImportStockSaveData { goodId = entry.Key, units = entry.Value });
    }
}
