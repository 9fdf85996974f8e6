namespace Quarnby;

/// <summary>The control desk of a refinery. It keeps nothing: it shows the refinery and hands the player's taps to it.</summary>
public sealed partial class RefineryPanelUI : WindowPanel
{
    private const float LiveInterval = 0.2f;

    public Label levelText = null!,
        moneyText = null!;
    public RewardedButtonUI adHighDemandButton = null!;
    public Label headerCrudeText = null!,
        crudeHintText = null!,
        crudePriceText = null!;
    public Image headerCrudeFill = null!;
    public Label headerQueueText = null!,
        columnNoteText = null!,
        incomeText = null!;
    public RowList<RefineryRecipeItemUI> recipeItems = null!;
    public BuildingUpgradeBlockUI buildingUpgradeBlock = null!,
        speedUpgradeBlock = null!,
        yieldUpgradeBlock = null!;
    public Label buildingCapacityText = null!;
    public TimedMessage message = null!;
    public float messageSeconds = 2.2f;
    public Color messageInfoColor = Color.White,
        messageErrorColor = new(1, 0.62f, 0.55f);

    public Signal<RefineryController> OnOpened { get; } = new();
    public Signal OnClosed { get; } = new();

    private RefineryController? _current;
    private bool _dirty;
    private float _liveTimer;
    private int _demandShownSeconds = -1;

    protected override void Prepare()
    {
        Listen(boostButton.Clicked, BoostTapped);
        Listen(gemSkipButton.Clicked, () => _current.Live?.RequestSkipBatchesForGems(GemSkipDone));
        adHighDemandButton.Bind(static () => HighDemandAdOffer.Grant("refinery_panel"), null);
    }

    protected override void Frame()
    {
        if (_current.Live is not { } plant)
            return;
        if (_dirty)
            RefreshAll(plant);
        _liveTimer += Time.RealDelta;
        if (_liveTimer >= LiveInterval)
            RefreshLive(plant);
    }

    /// <summary>Without access it is offered for sale, and the panel opens when it is bought.</summary>
    public void Open(RefineryController? controller)
    {
        if (controller.Live is not { } plant)
            Log.Warning("[RefineryPanelUI] Open() с пустым контроллером — отмена.", this);
        else if (!plant.HasAccess)
            plant.RequestAccessPurchase(openPanelAfter: true);
        else
            Show(plant);
    }

    public override void Close()
    {
        base.Close();
        _current = null;
        OnClosed.Raise();
    }

    public void ShowNotification(string? text, bool isError)
    {
        if (!string.IsNullOrEmpty(text))
            message.Show(text, MathF.Max(1, messageSeconds), isError ? messageErrorColor : messageInfoColor);
    }

    public void OpenResearch(ResourceType product)
    {
        if (ResearchLabPanelUI.Instance is not { } lab)
        {
            ShowNotification(Loc.GetOr("refinery_recipe_lock_research", "Требуется исследование"), isError: true);
            return;
        }
        Close();
        lab.OpenAtResource(product);
    }

    public void MarkDirty() => _dirty = true;

    public void RefreshAdHighDemandButton() => _demandShownSeconds = HighDemandAdOffer.Apply(adHighDemandButton, -1);

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(_current?.OnStateChanged, MarkDirty);
        events.Listen(PlayerWallet.Instance?.OnMoneyChanged, ShowMoney);
        events.Listen(ProductPriceService.Instance?.OnProductPriceChanged, PriceMoved);
        events.Listen(OilPriceManager.Instance?.OnPriceChanged, CrudePriceMoved);
        events.Listen(OilPriceManager.Instance?.OnHighDemandChanged, DemandChanged);
        events.Listen(AdsManager.Instance?.OnRewardedAvailabilityChanged, RefreshBoostAdState);
    }

    private void Show(RefineryController plant)
    {
        (_current, _boostLimitTapReported) = (plant, false);
        speedUpgradeBlock.Bind(new RefineryBranchUpgradeSource(plant, RefineryBranchUpgradeSource.Branch.Speed));
        yieldUpgradeBlock.Bind(new RefineryBranchUpgradeSource(plant, RefineryBranchUpgradeSource.Branch.Yield));
        ShowWindow();
        buildingUpgradeBlock.Refresh();
        message.Hide();
        recipeItems.Show(plant.Lines, (row, line) => row.Setup(line, plant, this));
        RefreshAll(plant);
        // Enter opens a line rather than close one.
        StartKeysAt(recipeItems.FirstOrDefault(static row => row.startButton.IsUsable && !row.Line!.valveOpen)?.startButton ?? closeButton);
        RefreshAdHighDemandButton();
        OnOpened.Raise(plant);
    }

    private void PriceMoved(ResourceType type, int price, PriceTrend trend) => MarkDirty();

    private void CrudePriceMoved(int price, PriceTrend trend) => MarkDirty();

    private void DemandChanged(bool isHigh)
    {
        RefreshAdHighDemandButton();
        MarkDirty();
    }

    private void RefreshAll(RefineryController plant)
    {
        _dirty = false;
        levelText.Text = Loc.GetOr("refinery3_level", "УРОВЕНЬ {0}", plant.BuildingLevel);
        ShowMoney(PlayerWallet.Instance?.Money ?? 0);
        ShowCrude(plant);
        ShowColumn(plant);
        ShowBoost(plant, forced: true);
        ShowGemSkip(plant, forced: true);
        ShowCapacities(plant);
        foreach (var row in recipeItems)
            row.Refresh();
    }

    private void RefreshLive(RefineryController plant)
    {
        _liveTimer = 0;
        for (var i = 0; i < recipeItems.Count; i++)
            recipeItems[i].RefreshLive();
        ShowBoost(plant, forced: false);
        ShowGemSkip(plant, forced: false);
        if (_demandShownSeconds >= 0)
            _demandShownSeconds = HighDemandAdOffer.Apply(adHighDemandButton, _demandShownSeconds);
    }

    private void ShowMoney(int money) => moneyText.Text = RefineryEconomy.Money(money);

    private void ShowCrude(RefineryController plant)
    {
        var price = RefineryEconomy.UnitPrice(ResourceType.Oil);
        headerCrudeText.Text = $"{plant.CrudeUnits} / {plant.CrudeCapacity}";
        headerCrudeFill.FillAmount = RefineryEconomy.Share(plant.CrudeUnits, plant.CrudeCapacity);
        crudePriceText.Text =
            price < 1 ? "" : Loc.GetOr("refinery3_crude_price", "Продажа сырьём: {0} за ед.", RefineryEconomy.Money(price));
        if (CrudeHint(plant) is var (hint, isWarning))
            crudeHintText.Show(hint, isWarning ? Theme.InkBad : Theme.Ink);
    }

    /// <summary>None in the moment between opening a valve and the start of its line.</summary>
    private static (string Text, bool IsWarning)? CrudeHint(RefineryController plant)
    {
        if (plant is { CrudeUnits: < 1, IsRunning: false })
            return (Loc.GetOr("refinery_sign_crude_empty", "Нет нефти — привези"), true);
        if (!plant.HasOpenLine)
            return (Loc.GetOr("refinery3_hint_open_valve", "Открой задвижку линии — колонна начнёт переработку"), false);
        if (plant is { IsRunning: false, CrudeNeededToStart: > 0 and var needed })
            return (Loc.GetOr("refinery_sign_crude_low", "Мало нефти: нужно {0}", needed), true);
        if (RefineryEconomy.CrudeSecondsLeft(plant, out var isLastBatch) is >= 0 and var seconds)
            return isLastBatch
                ? (Loc.GetOr("refinery3_hint_last_batch", "Идут последние партии — привези нефть"), true)
                : (Loc.GetOr("refinery3_hint_lasts", "Нефти хватит на ~{0}", RefineryEconomy.Duration(seconds)), false);
        if (plant.Lines.Any(line => plant.GetLineState(line) == RefineryController.LineState.Full))
            return (Loc.GetOr("refinery3_hint_all_full", "Резервуары продукта полны — забери продукт"), true);
        return null;
    }

    private void ShowColumn(RefineryController plant)
    {
        headerQueueText.Text = $"{plant.RunningLineCount} / {plant.Lines.Count(plant.IsLineUnlocked)}";
        columnNoteText.Text = plant.RunningLineCount switch
        {
            0 => Loc.GetOr("refinery3_col_idle", "Колонна стоит"),
            1 => Loc.GetOr("refinery3_col_single", "Вся мощность колонны — одной линии"),
            var lines => Loc.GetOr("refinery3_col_split", "Мощность делится поровну: скорость каждой линии 1/{0}", lines),
        };
        incomeText.Text = RefineryEconomy.IncomePerHour(plant) is > 0 and var income ? "~" + RefineryEconomy.Money(income) : "$0";
    }

    private void ShowCapacities(RefineryController plant)
    {
        var next = plant.BuildingLevel + 1;
        buildingCapacityText.Text =
            next <= BuildingLevelManager.Instance?.MaxLevel
                ? Loc.GetOr(
                    "refinery3_bld_caps",
                    "Резервуары: нефть {0} » {1} · продукт {2} » {3}",
                    plant.CrudeCapacity,
                    plant.GetCrudeCapacityAt(next),
                    plant.ProductCapacity,
                    plant.GetProductCapacityAt(next)
                )
                : Loc.GetOr("refinery3_bld_caps_max", "Резервуары: нефть {0} · продукт {1}", plant.CrudeCapacity, plant.ProductCapacity);
    }
}
