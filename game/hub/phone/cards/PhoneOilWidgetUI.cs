namespace Quarnby;

/// <summary>What crude sells for, where its price is going and how much is in stock. A press opens the market.</summary>
public sealed class PhoneOilWidgetUI : Widget
{
    public Label priceText = null!,
        trendText = null!,
        updateTimerText = null!,
        stockText = null!;
    public Image trendBackground = null!,
        trendArrowImage = null!;
    public Button button = null!;

    private Shown<int> _shownPrice,
        _shownUpdateSeconds,
        _shownStock;
    private Shown<(PriceTrend, int?)> _shownTrend;

    protected override void Prepare() => Listen(button.Clicked, static () => PhonePanelUI.Instance?.TryOpenApp(PhonePanelUI.App.Market));

    public void Refresh(bool force)
    {
        if (force)
        {
            _shownPrice = _shownUpdateSeconds = _shownStock = default;
            _shownTrend = default;
        }
        var price = GetSellPrice();
        if (_shownPrice.Changes(price))
            priceText.Text = $"${price}";
        RefreshTrend(OilPriceManager.Instance);
        var seconds = WholeSeconds(OilPriceManager.Instance?.TimeUntilUpdate ?? 0);
        if (_shownUpdateSeconds.Changes(seconds))
            updateTimerText.Text = TimeText.Countdown(seconds);
        var stock = ResourceWarehouse.Instance?.GetAmount(ResourceType.Oil) ?? 0;
        if (_shownStock.Changes(stock))
            stockText.Text = Loc.GetOr("market_in_stock", "На складе: {0}", stock);
    }

    private static int GetSellPrice() =>
        MarketDealManager.Instance?.GetInstantSellPricePerUnit(ResourceType.Oil)
        ?? Maths.Round(
            (OilPriceManager.Instance?.GetCurrentPricePerUnit() ?? 0) * CharacterBonusManager.GetMult(CharacterBonusType.OilSellPrice)
        );

    private static int WholeSeconds(float seconds) => Math.Max(0, (int)MathF.Ceiling(seconds));

    private void RefreshTrend(OilPriceManager? prices)
    {
        int? surge = prices is { IsHighDemand: true } ? WholeSeconds(prices.HighDemandRemaining) : null;
        var trend = surge is null ? prices?.CurrentTrend ?? PriceTrend.Stable : PriceTrend.Up;
        if (!_shownTrend.Changes((trend, surge)))
            return;
        var (inks, text) = (surge, trend) switch
        {
            ({ } left, _) => (
                PhoneInks.Demand,
                Loc.Line($"{Loc.GetOr("phone_hub_oil_demand", "Ажиотаж")} {PhoneHubFeed.FormatTimer(left)}")
            ),
            (_, PriceTrend.Up) => (PhoneInks.Ready, Loc.GetOr("phone_hub_oil_up", "растёт")),
            (_, PriceTrend.Down) => (PhoneInks.Critical, Loc.GetOr("phone_hub_oil_down", "падает")),
            _ => (PhoneInks.Stable, Loc.GetOr("phone_hub_oil_stable", "стабильно")),
        };
        trendText.Show(text, inks.Ink);
        (trendBackground.Color, trendArrowImage.Color) = (inks.Back, inks.Ink);
        trendArrowImage.Node.IsActive = trend != PriceTrend.Stable;
        trendArrowImage.Rect.Angle = trend == PriceTrend.Down ? 180 : 0;
    }
}
