namespace Quarnby;

/// <summary>
/// What a unit of each traded product is worth now. Every price walks inside its own corridor and is lifted now and then by a
/// demand event; that of crude is the <see cref="OilPriceManager"/>'s. Nothing of it is saved.
/// </summary>
public sealed class ProductPriceService : Manager<ProductPriceService>
{
    public const int HistoryLength = 16;
    public const int PriceWithoutData = 10;

    private const float PullToBase = 0.35f;

    public List<ResourceData>? resourceCatalog = [];
    public float priceUpdateIntervalMin = 60;
    public float priceUpdateIntervalMax = 180;
    public float priceStepPercentOfCorridor = 20;
    public float demandMultiplierMin = 1.4f;
    public float demandMultiplierMax = 2;
    public float demandDurationMinutesMin = 20;
    public float demandDurationMinutesMax = 40;
    public float demandIntervalMinutesMin = 60;
    public float demandIntervalMinutesMax = 150;
    public bool enableDebugLogs;

    public Signal<ResourceType, int, PriceTrend> OnProductPriceChanged { get; } = new();
    public Signal<ResourceType, bool> OnDemandEventChanged { get; } = new();

    private readonly Dictionary<ResourceType, ProductState> _states = [];
    private readonly PriceHistory _oilHistory = new();
    private int _lastOilPrice;
    private float _tickTimer;

    private float StepPause => Chance.Range(priceUpdateIntervalMin, priceUpdateIntervalMax);
    private float CalmSeconds => Chance.Range(demandIntervalMinutesMin, demandIntervalMinutesMax) * 60;
    private float DemandSeconds => Chance.Range(demandDurationMinutesMin, demandDurationMinutesMax) * 60;

    protected override void Created() => BuildStates();

    protected override void Frame()
    {
        _tickTimer += Time.RealDelta;
        if (_tickTimer < 1)
            return;
        _tickTimer = 0;
        var now = Time.RealNow;
        foreach (var (type, state) in _states)
        {
            if (now >= state.NextUpdateAt)
            {
                StepPrice(type, state);
                state.NextUpdateAt = now + StepPause;
            }
            if (now >= state.DemandChangeAt)
                ToggleDemand(type, state, now);
        }
        SampleOilPrice();
    }

    public int GetPrice(ResourceType type) =>
        (type == ResourceType.Oil ? OilPriceManager.Instance?.GetCurrentPricePerUnit() : StateOf(type)?.ShownPrice)
        ?? GetFallbackBase(type);

    /// <summary>What the market asks of the player: for crude without the surge and bonuses that raise its sale.</summary>
    public int GetCleanBuyPrice(ResourceType type) =>
        type == ResourceType.Oil ? OilPriceManager.Instance?.GetBasePricePerUnit() ?? GetFallbackBase(type) : GetPrice(type);

    public PriceTrend GetTrend(ResourceType type) =>
        (type == ResourceType.Oil ? OilPriceManager.Instance?.CurrentTrend : StateOf(type)?.Trend) ?? PriceTrend.Stable;

    public bool IsDemandEvent(ResourceType type) =>
        (type == ResourceType.Oil ? OilPriceManager.Instance?.IsHighDemand : StateOf(type)?.DemandActive) ?? false;

    /// <summary>Fills the caller's list with the recent prices, oldest first.</summary>
    public void GetHistory(ResourceType type, List<int>? buffer)
    {
        if (buffer is null)
            return;
        buffer.Clear();
        (type == ResourceType.Oil ? _oilHistory : StateOf(type)?.History)?.AddTo(buffer);
    }

    public ResourceData? GetData(ResourceType type)
    {
        if (resourceCatalog is null)
            return null;
        foreach (var data in resourceCatalog)
            if (data?.resourceType == type)
                return data;
        return null;
    }

    private ProductState? StateOf(ResourceType type) => _states.GetValueOrDefault(type);

    private int GetFallbackBase(ResourceType type) => GetData(type)?.basePrice ?? PriceWithoutData;

    private void BuildStates()
    {
        _states.Clear();
        if (resourceCatalog is null)
        {
            Log.Warning("[ProductPriceService] Каталог ресурсов пуст — цены будут fallback-константами");
            return;
        }
        foreach (var data in resourceCatalog)
        {
            if (data is null || data.resourceType == ResourceType.Oil || !MarketDealManager.IsTradable(data.resourceType))
                continue;
            var state = new ProductState(data)
            {
                CurrentPrice = InCorridor(data, Maths.Round(data.basePrice * Chance.Range(0.9f, 1.1f))),
                NextUpdateAt = Time.RealNow + StepPause,
                DemandChangeAt = Time.RealNow + CalmSeconds,
            };
            state.History.Push(state.CurrentPrice);
            _states[data.resourceType] = state;
        }
        Note($"Инициализировано товаров: {_states.Count}");
    }

    private static int InCorridor(ResourceData data, int price) => price < data.minPrice ? data.minPrice : Math.Min(price, data.maxPrice);

    private void StepPrice(ResourceType type, ProductState state)
    {
        var (data, old) = (state.Data, state.CurrentPrice);
        var corridor = Math.Max(1, data.maxPrice - data.minPrice);
        var most = Math.Max(1, Maths.Round(priceStepPercentOfCorridor * corridor / 100));
        var delta = Chance.Range(-most, most + 1);
        var leadsAway = Math.Sign(old - data.basePrice) * Math.Sign(delta) > 0;
        if (leadsAway && Chance.Value < PullToBase)
            delta = -delta;

        state.CurrentPrice = InCorridor(data, old + delta);
        state.Trend =
            state.CurrentPrice > old ? PriceTrend.Up
            : state.CurrentPrice < old ? PriceTrend.Down
            : PriceTrend.Stable;
        state.History.Push(state.ShownPrice);
        OnProductPriceChanged.Raise(type, state.ShownPrice, state.Trend);
    }

    private void ToggleDemand(ResourceType type, ProductState state, double now)
    {
        var begins = state.DemandActive = !state.DemandActive;
        state.DemandMultiplier = begins ? Chance.Range(demandMultiplierMin, demandMultiplierMax) : 1;
        state.DemandChangeAt = now + (begins ? DemandSeconds : CalmSeconds);
        Note(begins ? $"🔥 Спрос на {type}! ×{state.DemandMultiplier:0.0}" : $"Спрос на {type} нормализовался");
        OnDemandEventChanged.Raise(type, begins);
        OnProductPriceChanged.Raise(type, state.ShownPrice, state.Trend);
        if (begins && IsDemandNewsRelevant(type))
        {
            MarketDealManager.PostNews(
                NewsImportance.Normal,
                Loc.GetOr("market_news_demand_title", "Спрос на товар: {0}", ResourceWarehouse.NameOf(type)),
                Loc.GetOr("market_news_demand_body", "Цена выросла до ${0}/ед. Удачный момент для сделки!", state.ShownPrice)
            );
        }
    }

    private static bool IsDemandNewsRelevant(ResourceType type) =>
        !ResourceTypeUtil.IsCraftedGood(type)
        || ResourceWarehouse.Instance?.GetAmount(type) > 0
        || RecipeBookManager.CanProduceStatic(type);

    private void SampleOilPrice()
    {
        if (OilPriceManager.Instance?.GetCurrentPricePerUnit() is not { } price || price == _lastOilPrice)
            return;
        _lastOilPrice = price;
        _oilHistory.Push(price);
    }

    private void Note(string line)
    {
        if (enableDebugLogs)
            Log.Info($"[ProductPriceService] {line}");
    }

    private sealed class ProductState(ResourceData data)
    {
        public ResourceData Data => data;

        /// <summary>Without demand, and always inside the corridor.</summary>
        public int CurrentPrice { get; set; }
        public PriceTrend Trend { get; set; } = PriceTrend.Stable;
        public double NextUpdateAt { get; set; }
        public bool DemandActive { get; set; }
        public float DemandMultiplier { get; set; } = 1;
        public double DemandChangeAt { get; set; }
        public PriceHistory History { get; } = new();

        public int ShownPrice => Math.Max(1, Maths.Round(CurrentPrice * DemandMultiplier));
    }
}
