using System.Globalization;

namespace Quarnby;

/// <summary>Shows what the oil of a vehicle is worth, and counts the money up while it is sold.</summary>
public sealed partial class OilRefineryPanelUI : Component
{
    public Node? panelRoot;
    public AlphaGroup? canvasGroup;
    public Label? refineryNameText,
        pricePerUnitText,
        timerText;
    public Image? trendArrowImage;
    public Label? cargoCountText,
        oilAmountText,
        tankAmountText,
        calculationText,
        totalPriceText;
    public Slider? cargoSlider;

    /// <summary>The small line of a surge, and the large one.</summary>
    public Node? bonusContainer,
        highDemandBanner;
    public Label? bonusText,
        highDemandBannerText;
    public Button? sellButton,
        cancelButton;
    public Label? sellButtonText;
    public RewardedButtonUI? adHighDemandButton;

    public Color trendUpColor = new(0.2f, 0.8f, 0.2f),
        trendDownColor = new(0.9f, 0.3f, 0.3f),
        trendStableColor = new(0.7f, 0.7f, 0.7f);
    public float fadeInDuration = 0.3f,
        fadeOutDuration = 0.2f;
    public float totalPopScale = 1.25f,
        totalPopDuration = 0.18f;

    private SaleData? _currentData;
    private Action? _onSell,
        _onCancel;
    private OilPriceManager? _prices;
    private bool _sellInProgress;

    public bool IsOpen => panelRoot.Live is { IsActive: true };
    public Button? SellButtonRef => sellButton;
    public Image? TrendArrowRef => trendArrowImage;

    protected override void Created()
    {
        panelRoot?.IsActive = false;
        highDemandBanner?.IsActive = false;
        if (sellButton is not null)
            sellButton.Clicked += SellClicked;
        if (cancelButton is not null)
            cancelButton.Clicked += CancelClicked;
        PrepareAdButton();
    }

    protected override void Activated()
    {
        FtueManager.OnCoreCompleted += RefreshAdButton;
        ListenToPrices(OilPriceManager.Instance);
        RefreshAdButton();
    }

    protected override void Deactivated()
    {
        FtueManager.OnCoreCompleted -= RefreshAdButton;
        ListenToPrices(null);
    }

    public void Open(SaleData data, Action? onSell, Action? onCancel)
    {
        (_onSell, _onCancel) = (onSell, onCancel);
        Node.IsActive = true;
        panelRoot?.IsActive = true;
        StopSaleAnimations();
        UpdateSaleData(data);
        _sellInProgress = false;
        ListenToPrices(OilPriceManager.Instance);
        RefreshAdButton();
        FadeIn();
    }

    public void Close()
    {
        StopSaleAnimations();
        _sellInProgress = false;
        FadeOut();
        (_onSell, _onCancel) = (null, null);
    }

    public void UpdateSaleData(SaleData data)
    {
        _currentData = data;
        UpdateUI(data);
    }

    public void UpdateUI(SaleData data)
    {
        refineryNameText.Show(data.RefineryName);
        pricePerUnitText.Show(Loc.Get("refinery_price_per_barrel", data.PricePerUnit), TrendColor(data.PriceTrend));
        ShowTrend(data.PriceTrend);
        timerText.Show(Loc.Get("refinery_update_timer", data.TimeUntilPriceUpdate));

        cargoCountText.Show($"{data.BarrelCount} / {data.CargoCapacity}");
        oilAmountText.Show(Loc.Get("refinery_oil_units", data.TotalOilAmount));
        if (cargoSlider.Live is { } slider)
            (slider.Max, slider.Value) = (Math.Max(1, data.CargoCapacity), data.BarrelCount);
        tankAmountText.Live?.Node.IsActive = data.TankAmount > 0;
        tankAmountText.Show(Loc.GetOr("refinery_tank_units", "Цистерна: {0}", data.TankAmount));

        calculationText.Show(
            string.Create(CultureInfo.InvariantCulture, $"{data.TotalOilAmount} × ${data.PricePerUnit} = ${data.FinalTotal}")
        );
        ShowSurge(bonusContainer, bonusText, data.IsHighDemand, data.DemandPercent);
        ShowTotal(data.FinalTotal, data.IsHighDemand);
        SetButtons(canSell: data.TotalOilAmount > 0, canCancel: true);
        sellButtonText.Show(data.TotalOilAmount > 0 ? Loc.Get("refinery_sell_for", data.FinalTotal) : Loc.Get("refinery_no_cargo"));
    }

    public void BeginSellAnimation(bool highDemand, int bonusPercent)
    {
        _sellInProgress = true;
        RefreshAdButton();
        SetButtons(canSell: false, canCancel: false);
        ShowTotal(0, highDemand: false);
        if (totalPriceText is not null)
            totalPriceText.Rect.Scale = Vector2.One;
        if (!highDemand)
            return;
        var (banner, text) = highDemandBanner is not null ? (highDemandBanner, highDemandBannerText) : (bonusContainer, bonusText);
        ShowSurge(banner, text, true, bonusPercent);
        StartPulse(banner);
    }

    /// <summary>What the running sale has paid so far.</summary>
    public void SetRunningTotal(int amount, bool highDemand)
    {
        ShowTotal(amount, highDemand);
        PopTotal();
    }

    private void SellClicked()
    {
        if (_currentData is { TotalOilAmount: > 0 })
            _onSell?.Invoke();
    }

    private void CancelClicked() => _onCancel?.Invoke();

    private void ListenToPrices(OilPriceManager? prices)
    {
        if (_prices == prices || (prices is not null && !IsActiveAndEnabled))
            return;
        if (_prices is not null)
        {
            _prices.OnTimerTick -= TimerTicked;
            _prices.OnHighDemandChanged -= SurgeChanged;
        }
        _prices = prices;
        if (prices is null)
            return;
        prices.OnTimerTick += TimerTicked;
        prices.OnHighDemandChanged += SurgeChanged;
    }

    private void TimerTicked(float secondsLeft)
    {
        if (!IsOpen)
            return;
        timerText.Show(Loc.Get("refinery_update_timer", _prices!.GetTimeUntilUpdateFormatted()));
        if (_demandShownSeconds >= 0 && !_sellInProgress && adHighDemandButton is not null)
            _demandShownSeconds = HighDemandAdOffer.Apply(adHighDemandButton, _demandShownSeconds);
    }

    private void SurgeChanged(bool isSurge) => RefreshAdButton();

    private Color TrendColor(PriceTrend trend) =>
        trend switch
        {
            PriceTrend.Up => trendUpColor,
            PriceTrend.Down => trendDownColor,
            _ => trendStableColor,
        };

    private void ShowTrend(PriceTrend trend)
    {
        if (trendArrowImage.Live is not { } arrow)
            return;
        arrow.Color = TrendColor(trend);
        arrow.Rect.Angle = trend switch
        {
            PriceTrend.Up => 90,
            PriceTrend.Down => -90,
            _ => 0,
        };
        arrow.Node.IsActive = trend != PriceTrend.Stable;
    }

    private void ShowTotal(int amount, bool highDemand) =>
        totalPriceText.Show(string.Create(CultureInfo.InvariantCulture, $"${amount}"), highDemand ? trendUpColor : Color.White);

    private static void ShowSurge(Node? banner, Label? text, bool isSurge, int percent)
    {
        banner.Live?.IsActive = isSurge;
        if (isSurge)
            text.Show(Loc.Get("refinery_demand_bonus", percent));
    }

    private void SetButtons(bool canSell, bool canCancel)
    {
        sellButton.Live?.IsInteractable = canSell;
        cancelButton.Live?.IsInteractable = canCancel;
    }
}
