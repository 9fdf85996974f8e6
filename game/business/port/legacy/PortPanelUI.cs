namespace Quarnby;

/// <summary>The window of the earlier port. Where the trade is open, it hands over to the dispatcher's at once.</summary>
public sealed class PortPanelUI : WindowPanel<PortPanelUI>
{
    public Node lockedRoot = null!;
    public Label lockedText = null!;
    public Node feeRoot = null!;
    public Label feeText = null!;
    public Button feeButton = null!;
    public Label feeButtonText = null!;
    public Node mainRoot = null!;
    public Label ordersText = null!;
    public RowList<PortOfferRowUI> offerRows = null!;
    public PortDeliverySlotUI[] deliverySlots = [];
    public Button tradeButton = null!;
    public Label stateText = null!;

    private float _tickTimer;

    public Label headerText => window.title;

    protected override void Prepare()
    {
        Listen(feeButton.Clicked, PayFee);
        Listen(tradeButton.Clicked, GoToDispatcher);
    }

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(PortManager.Instance?.OnStateChanged, RefreshAll);
        events.Listen(ContractManager.Instance?.OnOrdersChanged, OnOrdersChanged);
    }

    protected override void Frame()
    {
        if (!IsOpen || (_tickTimer += Time.RealDelta) < 1)
            return;
        _tickTimer = 0;
        foreach (var slot in deliverySlots)
            slot.Refresh();
    }

    public void Open()
    {
        ShowWindow();
        RefreshAll();
    }

    public void Toggle() => Toggle(Open);

    private void RefreshAll()
    {
        stateText.ShowOrHide(null);
        if (PortDispatcherPanelUI.Instance is not null && PortTradeManager.Instance is { IsTradeAvailable: true })
        {
            GoToDispatcher();
            return;
        }
        var port = PortManager.Instance;
        lockedRoot.IsActive = port is not { IsPortUnlocked: true };
        feeRoot.IsActive = port is { IsPortUnlocked: true, IsFeePaid: false };
        mainRoot.IsActive = port is { IsPortUnlocked: true, IsFeePaid: true };
        lockedText.Text = PortUI.ClosedHint(isFeeDue: false);
        (feeText.Text, feeButtonText.Text) = (PortUI.ClosedHint(isFeeDue: true), PortUI.FeeLabel());
        if (!mainRoot.IsActive)
            return;
        ordersText.Text = PortUI.OrdersLine();
        offerRows.Show(port!.Offers, (row, offer) => row.Setup(offer, Order));
        for (var i = 0; i < deliverySlots.Length; i++)
            deliverySlots[i].Bind(i);
    }

    private void OnOrdersChanged(int orders)
    {
        ordersText.Text = PortUI.OrdersLine();
        foreach (var row in offerRows)
            row.RefreshInteractable();
    }

    private void PayFee()
    {
        if (PortManager.Instance is { } port && !port.TryPayFee(out var error))
            feeText.Text = error;
    }

    private void Order(PortOfferData offer)
    {
        if (PortManager.Instance is { } port && !port.TryOrder(offer, out var error))
            stateText.ShowOrHide(error);
    }

    private void GoToDispatcher()
    {
        if (PortDispatcherPanelUI.Instance is null)
        {
            Log.Warning("[PortPanelUI] Диспетчерской порта нет в сцене!");
            return;
        }
        Close();
        PortUI.OpenPort();
    }
}
