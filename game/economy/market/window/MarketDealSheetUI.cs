using static Quarnby.MarketLook;

namespace Quarnby;

/// <summary>The middle of the market's window: one product, a volume, the purchase or three offers, and the button that acts.</summary>
public sealed partial class MarketDealSheetUI : Widget
{
    private const int LargeStep = 10;

    public Node sheetRoot = null!;
    public Node emptyRoot = null!;
    public Image iconImage = null!;
    public Label nameText = null!;
    public Label priceText = null!;
    public Label stockText = null!;
    public Node demandIndicator = null!;
    public Label deltaText = null!;
    public Rectangle gaugeMarker = null!;
    public Label gaugeMinText = null!;
    public Label gaugeMaxText = null!;
    public PriceLineUI priceLine = null!;
    public Slider volumeSlider = null!;
    public Label volumeText = null!;
    public Button volumeMinusButton = null!;
    public Button volumePlusButton = null!;
    public Button preset25Button = null!;
    public Button preset50Button = null!;
    public Button preset100Button = null!;
    public Label volumeRangeText = null!;

    private ResourceType _product;
    private bool _hasProduct,
        _isBuyMode;
    private MarketOfferKind _offer;

    /// <summary>0: the next refresh chooses the usual one.</summary>
    private int _volume;
    private long _lastCooldownMinutes = -1;

    public bool IsOpen => _hasProduct;
    public ResourceType CurrentProduct => _product;
    public bool IsBuyMode => _isBuyMode;

    private static int Step => Input.IsHeld(Key.LeftShift) || Input.IsHeld(Key.RightShift) ? LargeStep : 1;
    private bool SellsAtOnce => !_isBuyMode && _offer == MarketOfferKind.Instant;
    private string StockLine => Loc.GetOr("market_in_stock", "На складе: {0}", StockOf(_product));

    protected override void Prepare()
    {
        volumeSlider.IsWhole = true;
        Listen(volumeSlider.ValueChanged, OnSliderChanged);
        Listen(volumeMinusButton.Clicked, () => NudgeVolume(-Step));
        Listen(volumePlusButton.Clicked, () => NudgeVolume(Step));
        Listen(preset25Button.Clicked, () => SetVolumePreset(0.25f));
        Listen(preset50Button.Clicked, () => SetVolumePreset(0.5f));
        Listen(preset100Button.Clicked, () => SetVolumePreset(1));
        Listen(startDealButton.Clicked, OnConfirmClicked);
        foreach (var card in (MarketOfferCardUI[])[instantOffer, avgOffer, goodOffer])
            card.Init(OnOfferClicked);
    }

    /// <summary>Another product begins with its usual volume, but keeps the chosen offer.</summary>
    public void Open(ResourceType product)
    {
        if (!_hasProduct || _product != product)
            (_product, _hasProduct, _volume) = (product, true, 0);
        Refresh();
    }

    public void Close()
    {
        (_hasProduct, _offer, _volume) = (false, MarketOfferKind.Instant, 0);
        Refresh();
    }

    public void SetMode(bool isBuy)
    {
        if (_isBuyMode == isBuy)
            return;
        (_isBuyMode, _volume) = (isBuy, 0);
        Refresh();
    }

    public void SetVolume(int volume)
    {
        _volume = Math.Max(1, volume);
        Refresh();
    }

    public void NudgeVolume(int delta) => SetVolume(_volume + delta);

    /// <summary>A share of the most that is allowed, and for a purchase of the most that can be paid.</summary>
    public void SetVolumePreset(float fraction)
    {
        if (!_hasProduct || MarketDealManager.Instance is not { } market)
            return;
        var (least, most) = GetVolumeRange(market);
        if (_isBuyMode)
            most = GetAffordableBuyVolume(market, least, most);
        SetVolume(Math.Clamp(Maths.Round(most * fraction), least, most));
    }

    public void Refresh()
    {
        (sheetRoot.IsActive, emptyRoot.IsActive) = (_hasProduct, !_hasProduct);
        if (!_hasProduct || MarketDealManager.Instance is not { } market)
            return;
        _lastCooldownMinutes = market.GetProductCooldownMinutes(_product);
        RefreshHeader(market);
        RefreshVolume(market);
        (sellRoot.IsActive, buyRoot.IsActive) = (!_isBuyMode, _isBuyMode);
        if (_isBuyMode)
            RefreshBuy(market);
        else
            RefreshSell(market);
        RefreshAction(market);
        RefreshManager(market);
    }

    /// <summary>Once a second: the minutes of a cooldown and the price of its skip follow the clock.</summary>
    public void Tick()
    {
        if (!_hasProduct || MarketDealManager.Instance is not { } market)
            return;
        var skipChanged =
            _action == TicketAction.SkipCooldown && !(market.CanSkipProductCooldown(_product, out var gems) && gems == _actionGems);
        if (skipChanged || market.GetProductCooldownMinutes(_product) != _lastCooldownMinutes)
            Refresh();
    }

    private void OnSliderChanged(float value) => SetVolume(Maths.Round(value));

    private void RefreshHeader(MarketDealManager market)
    {
        var (data, price) = (DataOf(_product), market.GetDealSnapshotPrice(_product, _isBuyMode));
        iconImage.ShowResource(_product);
        nameText.Text = ResourceWarehouse.NameOf(_product);
        priceText.Text = Loc.GetOr("market_row_price", "${0}/ед", Grouped(price));
        stockText.Text = StockLine;
        demandIndicator.IsActive = IsInDemand(_product);
        RefreshDelta(data, price);
        RefreshGauge(data, price);
        priceLine.Show(_product, price);
    }

    private void RefreshDelta(ResourceData? data, int price)
    {
        if (PercentOverBase(data, price) is { } percent)
            deltaText.Show(
                Loc.GetOr("market_price_delta", "{0}% к обычной цене", FormatSigned(percent)),
                ColorOfChange(percent, _isBuyMode)
            );
        else
            deltaText.Text = "";
    }

    private void RefreshGauge(ResourceData? data, int price)
    {
        var (least, most) = (data?.minPrice ?? 0, data?.maxPrice ?? 0);
        var hasCorridor = gaugeMarker.Node.IsActive = least < most;
        (gaugeMinText.Text, gaugeMaxText.Text) = hasCorridor ? (Dollars.Of(least), Dollars.Of(most)) : ("", "");
        if (!hasCorridor)
            return;
        var share = Maths.Clamp01((float)(price - least) / (most - least));
        gaugeMarker.AnchorMin = gaugeMarker.AnchorMin with { X = share };
        gaugeMarker.AnchorMax = gaugeMarker.AnchorMax with { X = share };
    }

    private (int Least, int Most) GetVolumeRange(MarketDealManager market)
    {
        var most = _isBuyMode ? FreeSpace : StockOf(_product);
        if (!SellsAtOnce)
            most = Math.Min(most, market.GetVolumeCap(_product, _isBuyMode));
        return (Math.Min(SellsAtOnce ? 1 : market.GetMinVolume(), most), most);
    }

    private int GetAffordableBuyVolume(MarketDealManager market, int least, int most)
    {
        for (var volume = most; volume > least; volume--)
            if (Money >= BuyTotal(market, volume) && Orders >= BuyOrders(market, volume))
                return volume;
        return least;
    }

    private void RefreshVolume(MarketDealManager market)
    {
        var (least, most) = GetVolumeRange(market);
        var usual = _isBuyMode ? least : most;
        _volume = Math.Clamp(_volume < 1 ? usual : _volume, least, most);

        (volumeSlider.Min, volumeSlider.Max) = (least, most);
        volumeSlider.SetSilently(_volume);
        volumeSlider.IsInteractable = least < most;
        volumeText.Text = Units(_volume);
        volumeMinusButton.IsInteractable = least < _volume;
        volumePlusButton.IsInteractable = _volume < most;
        volumeRangeText.Text = SellsAtOnce ? StockLine : DealLimits(market);
    }

    private string DealLimits(MarketDealManager market) =>
        MarketRefusals.VolumeRange(market.GetMinVolume(), market.GetVolumeCap(_product, _isBuyMode));
}
