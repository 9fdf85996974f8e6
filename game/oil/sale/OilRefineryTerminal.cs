namespace Quarnby;

/// <summary>Buys the crude oil of the vehicle that it was opened for.</summary>
public sealed partial class OilRefineryTerminal : Component
{
    private const int PriceWithoutMarket = 650;

    public OilRefineryPanelUI? panelUI;
    public SellEffectsController? effectsController;
    public string refineryName = "НПЗ «Нефтегаз»";

    /// <summary>Seconds from barrel to barrel.</summary>
    public float barrelDisappearDelay = 0.15f;
    public int coinsPerBarrel = 2;

    /// <summary>How long the result is shown.</summary>
    public float holdResultSeconds = 1.2f;

    private VehicleCargo? _vehicle;
    private VehicleOilTank? _tank;
    private Action? _onClosed;
    private OilPriceManager? _prices;
    private int _opening;

    /// <summary>Units and money of each sale.</summary>
    public static Signal<int, int> OnSold { get; } = new();

    private bool HasVehicle => _vehicle.Live is not null || _tank.Live is not null;

    protected override void Activated() => WhileActive.Listen(SaveManager.Instance?.OnBeforeQuit, TellWhatWasSold);

    protected override void Deactivated() => _prices = null;

    public void Open(VehicleCargo? vehicle, Action? onClosed) => Open(vehicle, null, onClosed);

    public void Open(VehicleCargo? vehicle, VehicleOilTank? oilTank, Action? onClosed)
    {
        (_vehicle, _tank) = (vehicle.Live, oilTank.Live);
        if (!HasVehicle)
        {
            Log.Error("[OilRefineryTerminal] Попытка открыть терминал без машины!", this);
            return;
        }
        _onClosed = onClosed;
        _opening++;
        if (IsActiveAndEnabled)
            ListenToPrices(OilPriceManager.Instance);
        ShowQuote();
    }

    public SaleData BuildSaleData()
    {
        var (prices, bonus) = (OilPriceManager.Instance, CharacterBonusManager.GetMult(CharacterBonusType.OilSellPrice));
        return new()
        {
            RefineryName = Loc.GetOr("refinery_default_name", refineryName),
            PricePerUnit = prices is null ? PriceWithoutMarket : Maths.Round(bonus * prices.GetCurrentPricePerUnit()),
            BasePricePerUnit = prices is null ? PriceWithoutMarket : Maths.Round(bonus * prices.GetBasePricePerUnit()),
            PriceTrend = prices?.CurrentTrend ?? PriceTrend.Stable,
            IsHighDemand = prices is { IsHighDemand: true },
            BonusPercent = prices?.GetCurrentBonusPercent() ?? 0,
            DemandPercent = prices?.GetHighDemandBonusPercent() ?? 0,
            TimeUntilPriceUpdate = prices?.GetTimeUntilUpdateFormatted() ?? "",
            BarrelCount = _vehicle.Live?.TotalOilAmount ?? 0,
            CargoCapacity = _vehicle.Live?.Capacity ?? 0,
            TankAmount = _tank.Live?.OilUnits ?? 0,
            TankCapacity = _tank.Live?.Capacity ?? 0,
        };
    }

    public void RefreshUI()
    {
        if (HasVehicle)
            panelUI.Live?.UpdateSaleData(BuildSaleData());
    }

    public void OnSellConfirmed()
    {
        if (HasVehicle && !IsSelling)
            _sale = Run(SaleSteps());
    }

    public void OnCancelClicked() => Close();

    public void Close()
    {
        panelUI.Live?.Close();
        (_vehicle, _tank) = (null, null);
        _opening++;
        var onClosed = _onClosed;
        _onClosed = null;
        onClosed?.Invoke();
    }

    private void ShowQuote()
    {
        var data = BuildSaleData();
        panelUI.Live?.Open(data, OnSellConfirmed, OnCancelClicked);
        // The vehicle came back while its last sale still runs: that one goes on here.
        if (IsSelling)
            panelUI.Live?.BeginSellAnimation(data.IsHighDemand, data.DemandPercent);
    }

    private void ListenToPrices(OilPriceManager? prices)
    {
        if (_prices == prices)
            return;
        _prices = prices;
        WhileActive.Listen(prices?.OnPriceChanged, PriceChanged);
    }

    private void PriceChanged(int price, PriceTrend trend)
    {
        if (_sale is null or { IsDone: true })
            RefreshUI();
    }
}
