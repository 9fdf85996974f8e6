/*
 * Orders goods by ship, holds them in slots until their time comes and lands them in the stock. An
 * order goes through EvaluateImportOrder, which picks the slot or the reason for a refusal, then
 * TryBook, which fills the slot and pays. From there the clock decides: Tick calls TryLandImport
 * for each slot, and that empties the slot before the batch is added to the stock. Gems and videos
 * take the same path, since BringIn pulls the end to now and runs Tick.
 */
namespace Quarnby;

// Ships are ordered into slots. The first serves only the city's order; the second also brings goods for the reserve.
public sealed partial class PortTradeManager
{
    public const int MaxImportSlots = 2;
    public const int StockSlotIndex = 1;

    /// <summary>
    /// Both slots exist even while the second is locked. Ordering stops at ImportSlotCount, but
    /// loading, counting and landing go over both.
    /// </summary>
    private readonly ImportSlot[] _importSlots = [new(), new()];

    public enum ImportOrderState
    {
        Ready = 0,
        Unavailable = 1,
        Locked = 2,
        NotNeeded = 3,
        NoSlot = 4,
        NoOrders = 5,
    }

    public sealed class ImportSlot
    {
        public string? GoodId { get; internal set; }
        public long EndUnix
        {
            // Reading can change the stored end: what EndOfWait returns for it and the good's
            // delivery time is written back. An empty slot or an unknown good passes a wait of 0.
            get => field = KeptMoment.EndOfWait(field, Instance?.FindImport(GoodId)?.DeliverySeconds ?? 0);
            internal set;
        }

        public bool IsBusy => !string.IsNullOrEmpty(GoodId);
        /// <summary>
        /// The exact second of the end counts as arrived. It says nothing of whether there is a
        /// ship, so check IsBusy first.
        /// </summary>
        public bool HasArrivedByClock => GameClock.UtcNowUnix >= EndUnix;
        public long RemainingSeconds => Math.Max(0, EndUnix - GameClock.UtcNowUnix);

        internal void Clear() => (GoodId, EndUnix) = (null, 0);
    }

    /// <summary>It was bought; the city's level opens it too.</summary>
    public bool IsSecondImportSlotUnlocked { get; private set; }
    public int ImportSlotCount => IsSecondImportSlotUnlocked || CityDevelopmentManager.Instance is { IsSecondShipUnlocked: true } ? 2 : 1;
    public bool HasFreeImportSlot => FindFreeSlot(from: 0) >= 0;

    public bool IsImportUnlocked(TradeGoodData? good) => IsUnlocked(good);

    public void GetUnlockedImports(List<TradeGoodData>? into)
    {
        into?.Clear();
        into?.AddRange(importCatalog.Where(IsImportUnlocked));
    }

    public void GetAvailableLocalGoods(List<TradeGoodData>? into)
    {
        into?.Clear();
        into?.AddRange(localGoods.Where(static good => good.IsLocalAvailable));
    }

    /// <summary>Finds the local goods too.</summary>
    public TradeGoodData? FindImport(string? goodId) =>
        string.IsNullOrEmpty(goodId) ? null : FindById(importCatalog, goodId) ?? FindById(localGoods, goodId);

    public TradeGoodData? FindImportByType(ResourceType type) => FindByType(importCatalog, type) ?? FindByType(localGoods, type);

    public TradeGoodData? NextLockedImport() => NextLocked(importCatalog);

    /// <summary>
    /// The cast turns a negative index into a huge one (-1 becomes 4294967295), so a single
    /// comparison rejects both ends. A locked slot is still returned.
    /// </summary>
    public ImportSlot? GetImportSlot(int index) => (uint)index < MaxImportSlots ? _importSlots[index] : null;

    public bool AnyImportSlotBusy() => CountBusyImportSlots() > 0;

    public int CountBusyImportSlots() => _importSlots.Count(static slot => slot.IsBusy);

    public bool TryGetNearestIncoming(out TradeGoodData? good, out long remainingSeconds)
    {
        (good, remainingSeconds) = (null, 0);
        // Empty slots and goods in no catalogue are skipped. On equal times the lower slot wins;
        // an overdue ship counts as 0 seconds.
        foreach (var slot in _importSlots)
            if (FindImport(slot.GoodId) is { } coming && (good is null || slot.RemainingSeconds < remainingSeconds))
                (good, remainingSeconds) = (coming, slot.RemainingSeconds);
        return good is not null;
    }

    /// <summary>In orders. Any discount saves at least one.</summary>
    public int GetImportOrderCost(TradeGoodData? good)
    {
        if (good is null)
            return 0;
        // With 5 orders, a discount of 0.05 rounds to 0 but still saves 1, so 4; a discount of 0.5
        // makes 2.5, which rounds to the even 2, so 3. A cost of 1 would fall to 0 and is held at
        // 1.
        var cost = Math.Max(1, good.orderCostOrders);
        if (CityDevelopmentManager.Instance?.GetGoodDiscount01() is > 0 and var discount)
            cost -= Math.Max(1, (int)MathF.Round(discount * cost));
        return Math.Max(1, cost);
    }

    /// <summary>
    /// The first check that fails gives the state, so the order of the checks decides which reason
    /// the player reads. Until the search, slot stays -1.
    /// </summary>
    public ImportOrderState EvaluateImportOrder(TradeGoodData? good, out int slot, out bool forCity)
    {
        (slot, forCity) = (-1, false);
        if (good is null or { isLocal: true } || !IsOpenForTrade)
            return ImportOrderState.Unavailable;
        if (!IsUnlocked(good))
            return ImportOrderState.Locked;
        forCity = GetCityImportShortfall(good.goodId) > 0;
        // With one slot open 1 <= 1 holds, and there is no slot in which a reserve could travel.
        if (!forCity && ImportSlotCount <= StockSlotIndex)
            return ImportOrderState.NotNeeded;
        // City orders try slot 0 first and may go on to slot 1; reserve orders look at slot 1
        // alone.
        slot = FindFreeSlot(from: forCity ? 0 : StockSlotIndex);
        if (slot < 0)
            return ImportOrderState.NoSlot;
        return (ContractManager.Instance?.Orders ?? 0) < GetImportOrderCost(good) ? ImportOrderState.NoOrders : ImportOrderState.Ready;
    }

    public string GetImportOrderError(TradeGoodData? good, ImportOrderState state, bool forCity)
    {
        var name = good?.LocalizedName ?? "";
        // The arms are tried from the top, so each one with a condition must stand before the
        // plain arm of the same state. Unavailable takes the last arm.
        return state switch
        {
            ImportOrderState.Ready => "",
            ImportOrderState.Locked => Loc.GetOr("trade_err_export_locked", "Нужно рейсов экспорта: {0}", good?.requiredExportTrips ?? 0),
            ImportOrderState.NotNeeded when CityNeed(good?.goodId) > 0 => Loc.GetOr(
                "trade_err_city_covered",
                "Для мэрии {0} хватает — на причале и в пути",
                name
            ),
            ImportOrderState.NotNeeded => Loc.GetOr(
                "trade_err_not_for_city",
                "Мэрия этого не заказывала: {0}. Про запас — только во втором слоте доставки",
                name
            ),
            ImportOrderState.NoSlot when forCity => Loc.GetOr("trade_err_no_slots", "Все слоты доставки заняты"),
            ImportOrderState.NoSlot => Loc.GetOr("trade_err_stock_slot_busy", "Второй слот доставки занят — про запас сейчас нельзя"),
            ImportOrderState.NoOrders => Loc.GetOr(
                "trade_err_no_orders_hint",
                "Не хватает ордеров: нужно {0}. Ордера дают контракты заказчиков",
                GetImportOrderCost(good)
            ),
            _ => UnavailableText,
        };
    }

    public bool TryOrderImport(TradeGoodData? good, out string error)
    {
        var state = EvaluateImportOrder(good, out var slot, out var forCity);
        var cost = GetImportOrderCost(good);
        // Ready guarantees a good and a slot index of 0 or 1. The payment can still be refused,
        // and then the player gets the same text as for too few orders.
        if (state == ImportOrderState.Ready && !TryBook(_importSlots[slot], good!, cost))
            state = ImportOrderState.NoOrders;
        error = GetImportOrderError(good, state, forCity);
        if (state != ImportOrderState.Ready)
            return false;
        HudTaskFocus.Unpin();
        var purpose = forCity ? "мэрии" : "про запас";
        Note($"Импорт заказан: {good!.goodId} ×{good.batchUnits} (слот {slot}, {good.deliveryMinutes:0} мин, {cost} орд., {purpose})");
        OnImportOrdered.Raise(good, cost, !forCity);
        Changed();
        return true;
    }

    public void RequestUnlockSecondSlot()
    {
        if (IsSecondImportSlotUnlocked)
            return;
        var price = Cfg.portSecondSlotGemsCost;
        HardCurrencyConfirmUI.Instance?.Show(
            Loc.GetOr("trade_slot2_title", "Второй слот доставки"),
            Loc.GetOr("trade_slot2_desc", "Заказывайте два товара одновременно."),
            price,
            () => UnlockSecondSlot(price),
            source: "port_slot2"
        );
    }

    public void RequestImportSpeedUp(int slotIndex)
    {
        if (GetImportSlot(slotIndex) is not { IsBusy: true } slot)
            return;
        // While the player decides, the ship may land and the slot may take another order, even
        // for the same good, so the end is compared too. The callback answers false if the order
        // has changed or was due anyway.
        var booked = (slot.GoodId, slot.EndUnix);
        PortSpeedUp.Request(
            Loc.GetOr("trade_speedup_import_title", "Ускорить доставку"),
            Loc.GetOr("trade_speedup_import_desc", "Партия прибудет в порт немедленно."),
            slot.RemainingSeconds,
            "port_import",
            () => (slot.GoodId, slot.EndUnix) == booked && BringIn(slot),
            gems => Note($"Ускорение доставки не применено (заказ сменился/прибыл) — возврат {gems} слитков")
        );
    }

    /// <returns>Whether the video has shortened the delivery.</returns>
    public bool ApplyImportAdSkip(int slotIndex)
    {
        if (GetImportSlot(slotIndex) is not { IsBusy: true } slot)
            return false;
        Note(
            slot.HasArrivedByClock
                ? $"Реклама «Мгновенно»: доставка в слоте {slotIndex} дозрела сама, пока шёл ролик, — ускорять нечего"
                : $"Реклама «Мгновенно»: доставка в слоте {slotIndex} приходит сразу"
        );
        return BringIn(slot);
    }

    private static TradeGoodData? FindById(TradeGoodData[] goods, string goodId)
    {
        foreach (var good in goods)
            if (good.goodId == goodId)
                return good;
        return null;
    }

    private int FindFreeSlot(int from)
    {
        // ImportSlotCount keeps a locked slot out. With from = 1 and one slot open the loop
        // doesn't run and the result is -1.
        for (var i = from; i < ImportSlotCount; i++)
            if (!_importSlots[i].IsBusy)
                return i;
        return -1;
    }

    // The ship is booked first: a save that the payment sets off must hold both.
    private static bool TryBook(ImportSlot slot, TradeGoodData good, int cost)
    {
        (slot.GoodId, slot.EndUnix) = (good.goodId, GameClock.UtcNowUnix + (long)good.DeliverySeconds);
        // A missing manager gives null, which counts as a refusal like false. The booking is then
        // undone.
        if (ContractManager.Instance?.TrySpendOrders(cost) != true)
            slot.Clear();
        return slot.IsBusy;
    }

    private void UnlockSecondSlot(int gemsPaid)
    {
        if (IsSecondImportSlotUnlocked)
        {
            PlayerWallet.Instance?.AddGems(gemsPaid);
            Note($"Второй слот импорта уже открыт — возврат {gemsPaid} слитков");
            return;
        }
        IsSecondImportSlotUnlocked = true;
        Note("Второй слот импорта открыт");
        Changed();
    }

    /// <returns>Whether it was not due yet.</returns>
    private bool BringIn(ImportSlot slot)
    {
        // Read first, because Tick empties the slot.
        var wasAway = !slot.HasArrivedByClock;
        // Min keeps an end that has already passed: at 900 an end of 1000 becomes 900, at 1100 it
        // stays 1000.
        slot.EndUnix = Math.Min(slot.EndUnix, GameClock.UtcNowUnix);
        // Landing through Tick also brings in whatever else is due, and it reports and saves the
        // change.
        Tick(postNews: true);
        return wasAway;
    }

    private bool TryLandImport(ImportSlot slot, bool postNews)
    {
        if (!slot.IsBusy || !slot.HasArrivedByClock)
            return false;
        // The id is kept and the slot cleared before the stock grows. Otherwise listeners to the
        // landing would count a batch of 20 twice, in transit and on the pier.
        var goodId = slot.GoodId!;
        slot.Clear();
        if (FindImport(goodId) is { } good)
            Land(good, postNews);
        else
            ReportLostBatch(goodId);
        return true;
    }

    private void Land(TradeGoodData good, bool postNews)
    {
        AddStock(good.goodId, good.batchUnits);
        Note($"Импорт прибыл: {good.goodId} ×{good.batchUnits} (в стоке {GetImportStock(good.goodId)})");
        // After time away neither the news nor the signal goes out; SettleTimeAway may post one
        // summary instead.
        if (!postNews)
            return;
        PostNews(
            NewsImportance.High,
            Loc.GetOr("trade_news_import_title", "Груз прибыл в порт"),
            Loc.GetOr(
                "trade_news_import_body",
                "{0} ×{1} на причале — загрузите в кузов и отвезите в мэрию.",
                good.LocalizedName,
                good.batchUnits
            )
        );
        OnImportArrived.Raise(good);
    }

    private static void ReportLostBatch(string goodId)
    {
        Log.Error($"[PortTrade] Товара «{goodId}» нет в каталогах — партия не принята.");
        PostNews(
            NewsImportance.Normal,
            Loc.GetOr("trade_news_import_lost_title", "Партия не принята портом"),
            Loc.GetOr("trade_news_import_lost_body", "Товар «{0}» выведен из ассортимента.", goodId)
        );
    }
}
