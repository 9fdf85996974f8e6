namespace Quarnby;

/// <summary>
/// The port's window: it tells where ships and goods are and what to do next, and sells what needs no walking.
/// Loading, sending and delivering happen in the world.
/// </summary>
public sealed partial class PortDispatcherPanelUI : WindowPanel<PortDispatcherPanelUI>, ICityOrderCardHost
{
    private const float MessageFadeSeconds = 0.15f;

    /// <summary>All that lies under the cover of a closed port.</summary>
    public Node tradeRoot = null!;
    public PortShipCardUI shipCard = null!;
    public RowList<PortExportRowUI> exportRows = null!;
    public PortCityCardUI cityCard = null!;
    public Button cityHallButton = null!;
    public PortImportSlotUI[] importSlots = [];
    public Label slotsCountText = null!;
    public RowList<PortImportRowUI> importRows = null!;
    public Node lockedOverlay = null!;
    public Label lockedText = null!;
    public Button feeButton = null!;
    public Label feeButtonText = null!;
    public TimedMessage message = null!;
    public float stateSeconds = 5;
    public Color messageInfoColor = Theme.Text;
    public Color messageErrorColor = new(1, 0.74f, 0.68f, 1);

    private bool _dirty;
    private bool _textsStale = true;
    private float _tickTimer;

    private static bool IsFeeDue => PortManager.Instance is { IsPortUnlocked: true, IsFeePaid: false };

    /// <summary>Its button has gone with an order, or was that of the question for gems.</summary>
    private bool HasLostGamepad => Input.Device == InputDevice.Gamepad && Modal.Topmost == window.modal && Interface.Selected is null;

    protected override void Prepare()
    {
        Listen(cityHallButton.Clicked, OpenCityHall);
        Listen(feeButton.Clicked, OnFeeClicked);
        shipCard.Init(this);
        cityCard.Init(this);
        for (var i = 0; i < importSlots.Length; i++)
            importSlots[i].Init(i);
        Listen(LocalizationManager.OnLanguageChanged, OnLanguageChanged);
    }

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(PortTradeManager.Instance?.OnStateChanged, MarkDirty);
        events.Listen(PortManager.Instance?.OnStateChanged, MarkDirty);
        events.Listen(CityDevelopmentManager.Instance?.OnStateChanged, MarkDirty);
        events.Listen(ContractManager.Instance?.OnOrdersChanged, OnOrdersChanged);
        events.Listen(PlayerWallet.Instance?.OnMoneyChanged, OnMoneyChanged);
        events.Listen(ResourceWarehouse.Instance?.OnResourceChanged, OnResourceChanged);
        events.Listen(OilPriceManager.Instance?.OnPriceChanged, OnOilPriceChanged);
        events.Listen(OilPriceManager.Instance?.OnHighDemandChanged, OnOilDemandChanged);
        events.Listen(MiniFactoryController.Instance?.OnStateChanged, MarkDirty);
    }

    protected override void Frame()
    {
        if (!IsOpen)
            return;
        if (_dirty)
            RefreshAll();
        if (HasLostGamepad)
            SelectNextStep();
        _tickTimer += Time.RealDelta;
        if (_tickTimer < 1)
            return;
        _tickTimer = 0;
        TickTimers();
    }

    public void Open()
    {
        if (PortTradeManager.Instance is not { } port)
        {
            Log.Warning("[PortPanel] В сцене нет PortTradeManager.");
            PortPanelUI.Instance?.Open();
            return;
        }
        if (IsOpen)
        {
            RefreshAll();
            return;
        }
        (_tickTimer, _lastMoney) = (0, PlayerWallet.Instance?.Money ?? 0);
        CityDevelopmentManager.Instance?.EnsureOffers();
        BuildRowsIfNeeded(port);
        HideMessage();
        ShowWindow();
        RefreshAll();
        SelectNextStep();
    }

    public void MarkDirty() => _dirty = true;

    public void RefreshAll()
    {
        _dirty = false;
        if (!IsOpen || PortTradeManager.Instance is not { } port)
            return;
        BuildRowsIfNeeded(port);
        RefreshHeader(port);
        RefreshLocked(port);
        RefreshExports(port);
        cityCard.Refresh(port);
        cityHallButton.Node.IsActive = CityUI.HasPanel;
        RefreshImports(port);
    }

    public void ShowMessage(string text, bool isError)
    {
        if (string.IsNullOrEmpty(text))
        {
            HideMessage();
            return;
        }
        message.Show(text, Math.Max(1, stateSeconds), isError ? messageErrorColor : messageInfoColor);
        message.Node.GetOrAdd<AlphaGroup>().FadeTo(1, MessageFadeSeconds, from: 0);
        if (isError)
            GameSfx.Play2D("ui_error");
    }

    public void HideMessage() => message.Hide();

    public void MarkAndClose(Node? target) => PortUI.MarkAndClose(this, target);

    public void OpenCityHall()
    {
        if (!CityUI.HasPanel)
            return;
        Close();
        CityUI.Open();
    }

    /// <summary>Orders a ship, and tells the player in his window how it went.</summary>
    public static void OrderImport(TradeGoodData good, ICityOrderCardHost host)
    {
        if (PortTradeManager.Instance is not { } port)
            return;
        if (port.TryOrderImport(good, out var error))
        {
            var news = Loc.GetOr(
                "port_disp_ordered",
                "Судно с товаром «{0}» придёт через {1:0} мин",
                good.LocalizedName,
                good.deliveryMinutes
            );
            host.ShowMessage(news, isError: false);
            return;
        }
        host.ShowMessage(error, isError: true);
        TrackImportOrdersShortfall(port, good);
    }

    public static void TrackImportOrdersShortfall(PortTradeManager? port, TradeGoodData? good)
    {
        if (
            good is not null
            && ContractManager.Instance is { } contracts
            && port?.EvaluateImportOrder(good, out _, out _) == PortTradeManager.ImportOrderState.NoOrders
        )
            MonetizationAnalytics.TrackShortfall(
                MonetizationAnalytics.Orders,
                "port_import",
                port.GetImportOrderCost(good),
                contracts.Orders,
                good.goodId
            );
    }

    /// <summary>At the first opening, and again in a new language.</summary>
    private void BuildRowsIfNeeded(PortTradeManager port)
    {
        if (!_textsStale)
            return;
        _textsStale = false;
        exportRows.Show(port.ExportCatalog.OrderBy(static good => good.sortOrder), static (row, good) => row.Bind(good));
        importRows.Show(
            port.ImportCatalog.Where(static good => !good.isLocal).OrderBy(static good => good.sortOrder),
            (row, good) => row.Bind(good, OnImportOrderClicked)
        );
        foreach (var (place, row) in importRows.Take(9).Index())
            row.orderKey.Key = Key.Digit1 + place;
    }

    private void SelectNextStep() =>
        StartKeysAt(
            lockedOverlay.IsActive && IsFeeDue ? feeButton
            : lockedOverlay.IsActive ? closeButton
            : cityCard.Action == PortCityCardUI.CardAction.None || PortTradeManager.Instance is { CanSendTanker: true }
                ? shipCard.actionButton
            : cityCard.actionButton
        );

    private void RefreshLocked(PortTradeManager port)
    {
        (tradeRoot.IsActive, lockedOverlay.IsActive) = (port.IsTradeAvailable, !port.IsTradeAvailable);
        if (port.IsTradeAvailable)
            return;
        lockedText.Text = PortUI.ClosedHint(IsFeeDue);
        feeButton.Node.IsActive = IsFeeDue;
        feeButtonText.Text = PortUI.FeeLabel();
    }

    private void RefreshExports(PortTradeManager port)
    {
        var highDemand = OilPriceManager.Instance is { IsHighDemand: true };
        var voyageGood = port.ActiveExport ?? port.TankerGood;
        shipCard.Refresh(port, highDemand);
        foreach (var row in exportRows)
            row.Refresh(port, row.Good == voyageGood, highDemand);
    }

    private void RefreshImports(PortTradeManager port)
    {
        foreach (var slot in importSlots)
            slot.Refresh(port);
        slotsCountText.Text = Loc.GetOr("garage_occupied_value", "{0} / {1}", port.CountBusyImportSlots(), port.ImportSlotCount);
        foreach (var row in importRows)
            row.Refresh(port);
    }

    private void TickTimers()
    {
        if (PortTradeManager.Instance is not { } port)
            return;
        shipCard.Tick(port);
        foreach (var slot in importSlots)
            slot.Tick(port);
        if (cityCard.HasTimer)
            cityCard.Refresh(port);
    }

    private void OnImportOrderClicked(TradeGoodData good) => OrderImport(good, this);

    private void OnFeeClicked()
    {
        if (PortManager.Instance is not { } gate || gate.TryPayFee(out var error))
            return;
        ShowMessage(error, isError: true);
        if (IsFeeDue && PlayerWallet.Instance is { } wallet)
            MonetizationAnalytics.TrackShortfall(MonetizationAnalytics.Money, "port_fee", gate.OpenFeeMoney, wallet.Money);
    }

    private void OnLanguageChanged() => (_textsStale, _shownTrips, _dirty) = (true, -1, true);

    private void OnOrdersChanged(int orders) => MarkDirty();

    private void OnResourceChanged(ResourceType type, int amount) => MarkDirty();

    private void OnOilPriceChanged(int price, PriceTrend trend) => MarkDirty();

    private void OnOilDemandChanged(bool isHigh) => MarkDirty();
}
