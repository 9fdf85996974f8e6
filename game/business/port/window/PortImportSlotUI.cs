namespace Quarnby;

/// <summary>One delivery slot: free, with a ship under way, or still to be bought.</summary>
public sealed class PortImportSlotUI : Widget
{
    public Node emptyRoot = null!;
    public Node lockedRoot = null!;
    public Button unlockButton = null!;
    public Label unlockButtonText = null!;
    public Node activeRoot = null!;
    public Image goodIcon = null!;
    public Label titleText = null!;
    public Label noteText = null!;
    public Label timerText = null!;
    public Image progressFill = null!;
    public Button speedUpButton = null!;
    public Label speedUpPriceText = null!;
    public RewardedButtonUI adSkipButton = null!;

    private int _slotIndex;
    private float _totalSeconds;
    private bool _refreshedSinceOpen;

    public bool HasTimer { get; private set; }

    protected override void Prepare()
    {
        Listen(unlockButton.Clicked, static () => PortTradeManager.Instance?.RequestUnlockSecondSlot());
        Listen(speedUpButton.Clicked, () => PortTradeManager.Instance?.RequestImportSpeedUp(_slotIndex));
        PortUI.BindAdSkip(adSkipButton, port => port.ApplyImportAdSkip(_slotIndex));
    }

    protected override void Deactivated() => _refreshedSinceOpen = false;

    public void Init(int slotIndex) => _slotIndex = slotIndex;

    public void Refresh(PortTradeManager port)
    {
        var (slot, wasBusy) = (port.GetImportSlot(_slotIndex), HasTimer);
        HasTimer = slot is { IsBusy: true };
        var isLocked = !HasTimer && _slotIndex >= port.ImportSlotCount;
        activeRoot.IsActive = HasTimer;
        lockedRoot.IsActive = isLocked;
        emptyRoot.IsActive = !HasTimer && !isLocked;
        if (HasTimer)
            ShowDelivery(port, slot!.GoodId!);
        if (isLocked)
            unlockButtonText.Text = Loc.GetOr("trade_slot_unlock", "Открыть за {0} слитков", PortTradeManager.Cfg.portSecondSlotGemsCost);
        Tick(port);
        if (HasTimer && !wasBusy && _refreshedSinceOpen)
            Node.Rect.Punch(0.06f, 0.3f);
        _refreshedSinceOpen = true;
    }

    public void Tick(PortTradeManager port)
    {
        var remaining = port.GetImportSlot(_slotIndex)?.RemainingSeconds ?? 0;
        adSkipButton.SetHostVisible(remaining > PortUI.AdSkipMinSeconds);
        if (!HasTimer)
            return;
        timerText.Text = PortUI.FormatTimer(remaining);
        progressFill.FillAmount = 1 - PortUI.Share(remaining, _totalSeconds);
        speedUpPriceText.Text = PortSpeedUp.Price(remaining).ToString();
    }

    /// <summary>What lies before this ship on the way to the city hall doesn't cover the order yet.</summary>
    public bool IsNeededByCity(PortTradeManager port, TradeGoodData? good)
    {
        if (good is null || CityDevelopmentManager.Instance is not { } city)
            return false;
        var covered = port.GetImportStock(good.goodId) + PortDeliveryTask.CountCityUnitsHeld(good.resourceType);
        for (var i = 0; i < _slotIndex; i++)
            covered += port.GetImportSlot(i)?.GoodId == good.goodId ? good.batchUnits : 0;
        return covered < city.GetRemainingNeed(good.goodId);
    }

    private void ShowDelivery(PortTradeManager port, string goodId)
    {
        var good = port.FindImport(goodId);
        _totalSeconds = good?.DeliverySeconds ?? 0;
        PortUI.SetIcon(goodIcon, PortUI.GoodIcon(good));
        titleText.Text = Loc.GetOr("trade_slot_incoming", "{0} ×{1}", good?.LocalizedName ?? goodId, good?.batchUnits ?? 0);
        noteText.Text = IsNeededByCity(port, good)
            ? Loc.GetOr("port3_slot_for_city", "Для мэрии")
            : Loc.GetOr("port3_slot_for_stock", "Про запас");
    }
}
