using static Quarnby.ResourceType;

namespace Quarnby;

/// <summary>
/// The trader's books: barrels of crude are handed in first, then spent on parcels of materials. He is the way out for one who
/// has run dry, not a supplier: a few parcels a day, and only of what the warehouse is short of.
/// </summary>
public sealed partial class ResourceTraderManager : Manager<ResourceTraderManager>, ISaved<ResourceTraderSaveData>
{
    private const float SaveDelay = 3;

    public static IReadOnlyList<ResourceType> TradableLots { get; } = [Wood, Stone, Metal];

    public bool enableDebugLogs = true;

    public Signal OnStateChanged { get; } = new();

    /// <summary>The material, its units and the barrels paid.</summary>
    public Signal<ResourceType, int, int> OnLotPurchased { get; } = new();

    private string _lastResetDateUtc = "";
    private int _lotsUsedToday,
        _metalLotsUsedToday;

    public int DepositedBarrels { get; private set; }
    public bool ExtraLotBoughtToday { get; private set; }
    public bool IsUnlocked => SystemUnlockManager.Instance?.IsUnlocked(SystemUnlockManager.Trader) ?? true;
    public int DepositCap => Math.Max(1, Balance.traderDepositCapBarrels);
    public int DepositRoom => DepositCap - DepositedBarrels;
    public int LotUnits => Math.Max(1, Balance.traderLotUnits);
    public int DailyLotsTotal => Math.Max(1, Balance.traderDailyLots) + (ExtraLotBoughtToday ? 1 : 0);
    public int DailyMetalLotsTotal => Math.Clamp(Balance.traderDailyMetalLots, 0, DailyLotsTotal);
    public int MetalLotsLeftToday => Math.Min(LotsLeftToday, Math.Max(0, DailyMetalLotsTotal - _metalLotsUsedToday));

    /// <summary>0: no extra parcel is offered.</summary>
    public int ExtraLotGemsCost => Math.Max(0, Balance.traderExtraLotGemsCost);

    public int LotsLeftToday
    {
        get
        {
            CheckDayReset();
            return Math.Max(0, DailyLotsTotal - _lotsUsedToday);
        }
    }

    /// <summary>Of any material, for whoever has the barrels.</summary>
    public bool HasOffer => IsUnlocked && (LotsOf(Wood) > 0 || LotsOf(Stone) > 0 || LotsOf(Metal) > 0);

    /// <summary>Why there is none, of what he is short of.</summary>
    public string? NoOfferText => HasOffer ? null : RefusalOf(TradableLots.FirstOrDefault(IsShortOf, Wood));

    /// <summary>It goes into the warehouse.</summary>
    public bool HasRoomForLot => ResourceWarehouse.Instance?.FreeSpace >= LotUnits;

    private static GameBalanceConfig Balance => GameBalanceConfig.Instance;
    private static string LockedText => Loc.GetOr("trader_err_locked", "Торговец пока не работает");
    private static string WarehouseFullText => Loc.GetOr("trader_err_warehouse_full", "Склад полон — освободите место");
    private static string NoLotsText => Loc.GetOr("trader_err_no_lots", "Лимит на сегодня исчерпан");

    protected override void Activated() => WhileActive.Listen(GameClock.OnTimeVerified, CheckDayReset);

    private static bool IsLotType(ResourceType type) => TradableLots.Contains(type);

    /// <summary>In barrels.</summary>
    public int GetLotPrice(ResourceType type) =>
        type switch
        {
            Wood => Math.Max(1, Balance.traderBarrelsPerWoodLot),
            Stone => Math.Max(1, Balance.traderBarrelsPerStoneLot),
            Metal => Math.Max(1, Balance.traderBarrelsPerMetalLot),
            _ => 0,
        };

    /// <summary>The material is offered while the warehouse holds less than this.</summary>
    public int GetStockGate(ResourceType type) =>
        type switch
        {
            Wood => Math.Max(0, Balance.traderStockGateWood),
            Stone => Math.Max(0, Balance.traderStockGateStone),
            Metal => Math.Max(0, Balance.traderStockGateMetal),
            _ => 0,
        };

    /// <summary>Only a later day begins anew: a clock that is set back gains nothing.</summary>
    public void CheckDayReset()
    {
        var today = GameClock.TodayUtc;
        _lastResetDateUtc = KeptMoment.Day(_lastResetDateUtc);
        if (_lastResetDateUtc.Length == 0)
            _lastResetDateUtc = today;
        if (!GameClock.IsIsoDateAfter(today, _lastResetDateUtc))
            return;
        (_lastResetDateUtc, ExtraLotBoughtToday) = (today, false);
        _lotsUsedToday = _metalLotsUsedToday = 0;
        Note($"A new day: {today}");
        OnStateChanged.Raise();
    }

    /// <summary>That he sells now to whoever has the barrels.</summary>
    public int LotsOf(ResourceType type) =>
        !IsShortOf(type) ? 0
        : type == Metal ? MetalLotsLeftToday
        : LotsLeftToday;

    public bool CanTrade(ResourceType type, out string reason) => Passes(RefusalOf(type), out reason);

    public bool TryBuyLot(ResourceType type, out string error)
    {
        if (!CanTrade(type, out error))
            return false;
        var (warehouse, units, barrels) = (ResourceWarehouse.Instance!, LotUnits, GetLotPrice(type));
        if (warehouse.AddResource(type, units) is var added && added < units)
        {
            warehouse.TrySpendResource(type, added);
            return Passes(WarehouseFullText, out error);
        }
        DepositedBarrels -= barrels;
        DoublePress.Paid();
        _lotsUsedToday++;
        if (type == Metal)
            _metalLotsUsedToday++;
        Note($"{units} {type} for {barrels} barrels, parcel {_lotsUsedToday} of {DailyLotsTotal}");
        MarketDealManager.PostNews(
            NewsImportance.Low,
            Loc.GetOr("trader_news_title", "Бартер у торговца"),
            Loc.GetOr("trader_news_body", "Отдано {0} бочек нефти, получено {1} × {2}.", barrels, units, warehouse.GetDisplayName(type))
        );
        OnLotPurchased.Raise(type, units, barrels);
        NotifyAndSave();
        return true;
    }

    public bool CanBuyExtraLot(out string error)
    {
        if (ExtraLotGemsCost < 1)
            return Passes(NoLotsText, out error);
        CheckDayReset();
        return Passes(ExtraLotBoughtToday ? Loc.GetOr("trader_err_extra_used", "Доп. лот сегодня уже брали") : null, out error);
    }

    public bool TryBuyExtraLotWithGems(out string error)
    {
        if (!CanBuyExtraLot(out error))
            return false;
        if (PlayerWallet.Instance?.TrySpendGems(ExtraLotGemsCost) != true)
            return Passes(Loc.GetOr("trader_err_no_gems", "Не хватает слитков"), out error);
        MarkExtraLotBought();
        return true;
    }

    /// <summary>For gems that were taken already; the caller gives them back when this fails.</summary>
    public bool GrantExtraLotPaid(out string error)
    {
        if (!CanBuyExtraLot(out error))
            return false;
        MarkExtraLotBought();
        return true;
    }

    private static bool Passes(string? refusal, out string error)
    {
        error = refusal ?? "";
        return refusal is null;
    }

    private bool IsShortOf(ResourceType type) => ResourceWarehouse.Instance?.GetAmount(type) < GetStockGate(type);

    private string? RefusalOf(ResourceType type)
    {
        if (!IsLotType(type))
            return Loc.GetOr("trader_err_wrong_type", "Этим торговец не занимается");
        if (!IsUnlocked)
            return LockedText;
        if (ResourceWarehouse.Instance is null)
            return WarehouseFullText;
        if (!IsShortOf(type))
            return Loc.GetOr("trader_err_stocked", "У тебя и так полно — приходи, когда закончится");
        if (LotsLeftToday < 1)
            return NoLotsText;
        if (type == Metal && MetalLotsLeftToday < 1)
            return Loc.GetOr("trader_err_no_metal_lots", "Металл сегодня закончился");
        if (GetLotPrice(type) - DepositedBarrels is > 0 and var missing)
            return Loc.GetOr("trader_err_not_enough", "Не хватает бочек: {0}", missing);
        return HasRoomForLot ? null : WarehouseFullText;
    }

    private void MarkExtraLotBought()
    {
        ExtraLotBoughtToday = true;
        EconomyAnalytics.SpendPending("trader", "extra_lot", EconomyAnalytics.Gems, thisFrameOnly: true);
        Note($"An extra parcel for {ExtraLotGemsCost} gems, {DailyLotsTotal} today");
        NotifyAndSave();
    }

    private void NotifyAndSave()
    {
        OnStateChanged.Raise();
        SaveManager.Instance?.RequestDeferredSave(SaveDelay);
    }

    private void Note(string line)
    {
        if (enableDebugLogs)
            Engine.Log.Info($"[ResourceTrader] {line}");
    }

    public void LoadFromSave(ResourceTraderSaveData? record)
    {
        record ??= new();
        DepositedBarrels = Math.Clamp(record.depositedBarrels, 0, DepositCap);
        _lastResetDateUtc = record.lastResetDateUtc ?? "";
        _lotsUsedToday = Math.Max(0, record.lotsUsedToday);
        _metalLotsUsedToday = Math.Max(0, record.metalLotsUsedToday);
        ExtraLotBoughtToday = record.extraLotBoughtToday;
        CheckDayReset();
        Note($"Loaded: {DepositedBarrels} barrels, {_lotsUsedToday} parcels today");
        OnStateChanged.Raise();
    }

    public ResourceTraderSaveData GetSaveData() =>
        new()
        {
            depositedBarrels = DepositedBarrels,
            lastResetDateUtc = _lastResetDateUtc,
            lotsUsedToday = _lotsUsedToday,
            metalLotsUsedToday = _metalLotsUsedToday,
            extraLotBoughtToday = ExtraLotBoughtToday,
        };
}
