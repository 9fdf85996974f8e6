namespace Quarnby;

// What the city offers while no order is active, and how the player gets other offers.
public sealed partial class CityDevelopmentManager
{
    public const int OfferCount = 2;

    private readonly List<CityOrder> _offers = [];
    private readonly List<TradeGoodData> _goodsBuffer = [],
        _localBuffer = [];

    /// <summary>During a reroll: the goods of the offers that it replaces.</summary>
    private readonly List<string?> _avoidGoods = [];
    private int _nextOrderId = 1;
    private string _lastFreeRerollDay = "";

    public IReadOnlyList<CityOrder> Offers => _offers;
    public bool CanRerollChangeOffers => IsChoosing && CountOfferableGoods() > _offers.Count;
    public bool CanRerollFree => HasFreeReroll && CanRerollChangeOffers;

    private bool IsChoosing => ActiveOrder is null && _offers.Count > 0;
    private bool HasFreeReroll => Level >= RerollLevel && _lastFreeRerollDay != GameClock.TodayUtc;

    public int CountOfferableGoods()
    {
        FillPools();
        return _goodsBuffer.Count + _localBuffer.Count;
    }

    /// <summary>Tops the offers up to two: one import and one local good, where both are to be had.</summary>
    public void EnsureOffers()
    {
        var before = _offers.Count;
        if (!IsInitialized || ActiveOrder is not null || before >= OfferCount)
            return;
        FillPools();
        while (_offers.Count < OfferCount && DrawOffer(_offers.FirstOrDefault()) is { } offer)
            _offers.Add(offer);
        if (_offers.Count > before)
            Changed();
    }

    /// <summary>Once a day, by UTC.</summary>
    public bool TryRerollFree(out string error)
    {
        error =
            !HasFreeReroll ? Loc.GetOr("city_err_no_free_reroll", "Бесплатный реролл будет завтра")
            : !CanRerollChangeOffers ? Loc.GetOr("city3_reroll_nothing_err", "Других заказов пока нет — они появятся с новыми товарами")
            : "";
        if (error.Length > 0)
            return false;
        _lastFreeRerollDay = GameClock.TodayUtc;
        RerollOffers();
        return true;
    }

    /// <summary>The present goods come back only where their pool has nothing else.</summary>
    public void RerollOffers()
    {
        _avoidGoods.AddRange(_offers.Select(static offer => offer.FirstLine?.GoodId));
        _offers.Clear();
        EnsureOffers();
        _avoidGoods.Clear();
        if (_offers.Count == 0)
            Changed();
    }

    public void RequestRerollAd()
    {
        if (IsChoosing)
            RewardedPointsManager.Instance?.TryShow(RewardedPointId.CityOrderReroll, ApplyRerollFromAd, null);
    }

    public void ApplyRerollFromAd()
    {
        if (!IsInitialized || ActiveOrder is not null)
            return;
        RerollOffers();
        // The video is counted at once, so what it gave must be kept at once too.
        SaveManager.Instance?.QuickSave();
    }

    private void FillPools()
    {
        _goodsBuffer.Clear();
        _localBuffer.Clear();
        Port?.GetUnlockedImports(_goodsBuffer);
        Port?.GetAvailableLocalGoods(_localBuffer);
    }

    private CityOrder? DrawOffer(CityOrder? other)
    {
        var takesImport = _localBuffer.Count == 0 || (_goodsBuffer.Count > 0 && (other?.IsLocal ?? Chance.Of(0.5f)));
        var (first, second) = takesImport ? (_goodsBuffer, _localBuffer) : (_localBuffer, _goodsBuffer);
        var excluded = other?.FirstLine?.GoodId;
        return (DrawGood(first, excluded) ?? DrawGood(second, excluded)) is { } good ? OrderFor(good) : null;
    }

    private TradeGoodData? DrawGood(List<TradeGoodData> pool, string? excluded)
    {
        var allowed = pool.FindAll(good => good.goodId != excluded);
        var fresh = allowed.FindAll(good => !_avoidGoods.Contains(good.goodId));
        return allowed.Count == 0 ? null : Chance.Pick(fresh.Count > 0 ? fresh : allowed);
    }

    private CityOrder OrderFor(TradeGoodData good)
    {
        var units = UnitsAsked(good);
        return new()
        {
            OrderId = _nextOrderId++,
            Positions = [new() { GoodId = good.goodId, Required = units }],
            PointsReward = PointsOffered(good),
            IsLocal = good.isLocal,
            CratesRequired = good.isLocal ? (int)MathF.Ceiling((float)units / Math.Max(1, Balance.cityCrateUnitsPerCrate)) : 0,
        };
    }

    /// <summary>In one order of this good.</summary>
    public static int UnitsAsked(TradeGoodData good) => Math.Max(1, good.cityRequestUnits);

    public static int PointsOffered(TradeGoodData good) => UnitsAsked(good) * Math.Max(0, good.cityPointsPerUnit);

    /// <summary>Over the goods that can be offered now; 0 when there are none.</summary>
    public int AverageOrderPoints() =>
        CountOfferableGoods() is > 0 and var count
            ? (int)(_goodsBuffer.Concat(_localBuffer).Sum(static good => (long)PointsOffered(good)) / count)
            : 0;
}
