namespace Quarnby;

/// <summary>One item, or one barter offer, in the shop's list.</summary>
public sealed class ItemShopRowUI : Widget
{
    public Button button = null!;
    public Image iconImage = null!;
    public Label nameText = null!,
        effectText = null!,
        ownedText = null!,
        priceText = null!;

    /// <summary>Without one the ground shows the selection.</summary>
    public Node? selectedFrame;
    public Color rowColor = Theme.Card,
        rowSelectedColor = Theme.Accent.WithAlpha(0.55f),
        priceColor = Theme.Gold,
        priceShortColor = Theme.CannotPay;

    private Action<int>? _onClicked;

    public int Index { get; private set; } = -1;

    protected override void Prepare() => Listen(button.Clicked, () => _onClicked?.Invoke(Index));

    public void Setup(int index, Action<int> onClicked) => (Index, _onClicked) = (index, onClicked);

    public void Refresh(ItemShopCatalog.Entry entry, bool affordable, bool selected)
    {
        var (item, price, isOpen) = (entry.item!, ItemShopCatalog.GetPrice(entry), ItemShopCatalog.IsLevelOk(entry));
        nameText.Text = item.DisplayName;
        effectText.Text = isOpen ? item.EffectLine : ItemShopTexts.LevelNeeded(entry.minPlayerLevel);
        priceText.Text = price < 1 ? Loc.GetOr("item_shop_free", "Бесплатно") : Dollars.Of(price);
        ShowState(item, affordable && isOpen, selected);
    }

    public void RefreshBarter(ItemShopCatalog.BarterOffer offer, bool available, bool selected)
    {
        var isOpen = ItemShopCatalog.IsLevelOk(offer);
        nameText.Text = ItemShopTexts.BarterName(offer);
        effectText.Text = isOpen ? ItemShopTexts.BarterEffectLine(offer) : ItemShopTexts.LevelNeeded(offer.minPlayerLevel);
        priceText.Text = ItemShopTexts.BarterPriceLabel(offer);
        ShowState(offer.item!, available && isOpen, selected);
    }

    private void ShowState(ItemData item, bool canPay, bool selected)
    {
        iconImage.ShowOrHide(item.icon);
        iconImage.Color = item.uiColor;
        ownedText.Text = PlayerInventory.Instance?.GetCount(item) is > 0 and var owned
            ? Loc.GetOr("item_shop_owned_short_fmt", "×{0}", owned)
            : "";
        priceText.Color = canPay ? priceColor : priceShortColor;
        selectedFrame?.IsActive = selected;
        button.BaseColor = selected && selectedFrame is null ? rowSelectedColor : rowColor;
    }
}
