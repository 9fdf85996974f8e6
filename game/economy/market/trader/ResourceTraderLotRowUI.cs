namespace Quarnby;

/// <summary>One parcel of the trader: so many barrels for so much of a material, or why not.</summary>
public sealed class ResourceTraderLotRowUI : Widget
{
    public Image iconImage = null!;
    public Label nameText = null!;
    public Label amountText = null!;
    public Label priceText = null!;
    public Label reasonText = null!;
    public Button buyButton = null!;

    private ResourceType _type;
    private Action<ResourceType>? _onBuy;

    protected override void Prepare() => Listen(buyButton.Clicked, () => _onBuy?.Invoke(_type));

    public void Setup(ResourceType type, Action<ResourceType> onBuy)
    {
        (_type, _onBuy) = (type, onBuy);
        iconImage.ShowResource(type);
        Refresh();
    }

    public void Refresh()
    {
        nameText.Text = ResourceWarehouse.NameOf(_type);
        if (ResourceTraderManager.Instance is not { } trader)
        {
            buyButton.IsInteractable = false;
            return;
        }
        amountText.Text = $"×{trader.LotUnits}";
        priceText.Text = Loc.GetOr("trader_lot_price", "{0} бочек", trader.GetLotPrice(_type));
        buyButton.IsInteractable = trader.CanTrade(_type, out var reason);
        reasonText.ShowOrHide(reason);
    }
}
