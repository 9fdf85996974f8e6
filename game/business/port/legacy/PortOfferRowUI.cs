namespace Quarnby;

public sealed class PortOfferRowUI : Widget
{
    public Image iconImage = null!;
    public Label nameText = null!;
    public Label amountText = null!;
    public Label costText = null!;
    public Label timeText = null!;
    public Button orderButton = null!;

    private PortOfferData? _offer;
    private Action<PortOfferData>? _onOrder;

    protected override void Prepare() => Listen(orderButton.Clicked, () => _onOrder?.Invoke(_offer!));

    public void Setup(PortOfferData offer, Action<PortOfferData> onOrder)
    {
        (_offer, _onOrder) = (offer, onOrder);
        iconImage.ShowResource(offer.resourceType);
        nameText.Text = ResourceWarehouse.NameOf(offer.resourceType);
        amountText.Text = $"×{offer.amount}";
        costText.Text = Loc.GetOr("port_cost_orders", "{0} орд.", offer.orderCost);
        timeText.Text = Loc.GetOr("port_delivery_time", "{0} мин", offer.WholeMinutes);
        RefreshInteractable();
    }

    public void RefreshInteractable() => orderButton.IsInteractable = PortManager.Instance?.CanOrder(_offer) == true;
}
