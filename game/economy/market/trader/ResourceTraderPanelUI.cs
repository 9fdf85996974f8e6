namespace Quarnby;

/// <summary>The trader's window. It asks, acts and shows the answers; the rules are the <see cref="ResourceTraderManager"/>'s.</summary>
public sealed class ResourceTraderPanelUI : WindowPanel<ResourceTraderPanelUI>
{
    /// <summary>Vehicles come and go without telling.</summary>
    private const float DepositInterval = 0.5f;

    public Image portrait = null!;
    public Label depositText = null!;
    public RowList<Image> depositMarks = null!;
    public Label availableText = null!;
    public Button unloadButton = null!;
    public RowList<ResourceTraderLotRowUI> rows = null!;
    public Label limitText = null!;
    public Label metalLimitText = null!;
    public Button extraLotButton = null!;
    public Label extraLotText = null!;
    public Label comparePortText = null!;
    public Label stateText = null!;

    private float _tickTimer;

    public Label headerText => window.title;

    private static ResourceTraderManager? Trader => ResourceTraderManager.Instance;
    private static string ExtraLotBought => Loc.GetOr("trader_extra_lot_bought", "Лимит на сегодня расширен");

    protected override float OpeningVolume => 1;

    protected override void Prepare()
    {
        Listen(unloadButton.Clicked, OnUnloadPressed);
        Listen(extraLotButton.Clicked, OnExtraLotPressed);
    }

    protected override void Frame()
    {
        if (!IsOpen)
            return;
        ReadKeys();
        _tickTimer += Time.RealDelta;
        if (_tickTimer >= DepositInterval && Trader is { } trader)
            RefreshDeposit(trader);
    }

    public void Open()
    {
        ShowWindow();
        portrait.ShowOrHide(ResourceTraderNpc.Current?.portrait?.Invoke());
        if (rows.Count == 0)
            foreach (var type in ResourceTraderManager.TradableLots)
                rows.Add($"Lot_{type}").Setup(type, OnBuyLot);
        RefreshAll();
        StartKeysAt(rows.Select(static row => row.buyButton).Prepend(unloadButton).FirstOrDefault(static b => b.IsUsable) ?? closeButton);
    }

    public void Toggle() => Toggle(Open);

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(Trader?.OnStateChanged, RefreshAll);
        events.Listen(ResourceWarehouse.Instance?.OnResourceChanged, OnStored);
    }

    private void ReadKeys()
    {
        if (!Modal.LetsKeysReach(panelRoot))
            return;
        if (WindowKeys.TakeNumber() is { } place && place < rows.Count)
            rows[place].buyButton.Press(Key.Digit1 + place);
    }

    private void OnStored(ResourceType type, int amount) => RefreshRows();

    private void RefreshAll()
    {
        stateText.ShowOrHide(null);
        if (Trader is { } trader)
        {
            RefreshDeposit(trader);
            RefreshLimits(trader);
        }
        RefreshRows();
        comparePortText.Text = Loc.GetOr("trader_compare_market", "Оптом дешевле на рынке — торговец нужен на крайний случай");
    }

    private void RefreshDeposit(ResourceTraderManager trader)
    {
        _tickTimer = 0;
        var (held, cap, available) = (trader.DepositedBarrels, trader.DepositCap, trader.CountAvailableBarrels());
        depositText.Text = Loc.GetOr("trader_deposit_label", "Сдано бочек: {0} / {1}", held, cap);
        depositMarks.Show(Enumerable.Range(0, cap), (mark, place) => mark.Color = place < held ? Theme.Ink : Theme.Idle);
        availableText.Text =
            available > 0 || trader.IsVehicleNearby()
                ? Loc.GetOr("trader_available_label", "Бочек рядом: {0}", available)
                : ResourceTraderManager.NoVehicleText;
        unloadButton.IsInteractable = available > 0 && held < cap;
    }

    private void RefreshLimits(ResourceTraderManager trader)
    {
        limitText.Text = Loc.GetOr("trader_limit_left", "Лотов сегодня: {0} / {1}", trader.LotsLeftToday, trader.DailyLotsTotal);
        metalLimitText.Text = Loc.GetOr(
            "trader_limit_metal_left",
            "Металл: {0} / {1}",
            trader.MetalLotsLeftToday,
            trader.DailyMetalLotsTotal
        );
        extraLotButton.Node.IsActive = trader.CanBuyExtraLot(out _);
        extraLotText.Text = Loc.GetOr("trader_extra_lot_gems", "+1 лот за {0} слитков", trader.ExtraLotGemsCost);
    }

    private void RefreshRows()
    {
        foreach (var row in rows)
            row.Refresh();
    }

    /// <param name="error">Empty when it has worked.</param>
    private void Report(string error, string success)
    {
        RefreshAll();
        stateText.ShowOrHide(error.Length > 0 ? error : success);
        stateText.Color = error.Length > 0 ? Theme.InkBad : Theme.InkGood;
        if (error.Length > 0)
            GameSfx.Play2D("ui_error");
    }

    private void OnUnloadPressed()
    {
        if (Trader is not { } trader)
            return;
        if (trader.TryDepositBarrels(out var taken, out var error))
            GameSfx.Play2D("barrel_load");
        Report(error, Loc.GetOr("trader_unloaded", "Принято бочек: {0}", taken));
    }

    private void OnBuyLot(ResourceType type)
    {
        if (Trader is not { } trader)
            return;
        trader.TryBuyLot(type, out var error);
        Report(error, Loc.GetOr("trader_bought", "Получено {0} × {1}", trader.LotUnits, ResourceWarehouse.NameOf(type)));
    }

    private void OnExtraLotPressed()
    {
        if (Trader is not { } trader)
            return;
        if (!trader.CanBuyExtraLot(out var error) || HardCurrencyConfirmUI.Instance is not { } dialog)
        {
            trader.TryBuyExtraLotWithGems(out error);
            Report(error, ExtraLotBought);
            return;
        }
        var cost = trader.ExtraLotGemsCost;
        dialog.Show(
            Loc.GetOr("trader_extra_lot_title", "Ещё один лот"),
            Loc.GetOr("trader_extra_lot_desc", "+1 лот сверх дневного лимита. Доступно раз в сутки."),
            cost,
            () => OnExtraLotPaid(cost),
            source: "trader_extra_lot"
        );
    }

    private void OnExtraLotPaid(int cost)
    {
        var error = "";
        var isGranted = Trader?.GrantExtraLotPaid(out error) == true;
        if (!isGranted)
        {
            PlayerWallet.Instance?.AddGems(cost);
            Log.Warning($"[ResourceTraderPanelUI] The extra parcel was refused; {cost} gems are given back.");
        }
        if (IsOpen)
            Report(error, isGranted ? ExtraLotBought : "");
    }
}
