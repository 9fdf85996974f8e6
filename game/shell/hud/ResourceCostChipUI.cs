using System.Globalization;

namespace Quarnby;

/// <summary>One part of a price: an icon and an amount, which is red while the player can't pay it. It may show any other text too.</summary>
public sealed class ResourceCostChipUI : Component
{
    public enum Mode
    {
        None,
        Resource,
        Money,
        Orders,
        Display,
        Gems,
    }

    public Image? iconImage;
    public Label? amountText;
    public Color enoughColor = Color.White;
    public Color notEnoughColor = new(1, 0.4f, 0.4f);

    private Mode _mode;
    private ResourceType _resourceType;
    private int _requiredAmount;
    private bool? _lastEnough;

    /// <summary>The player can't pay this part at the moment.</summary>
    public bool IsShortNow => _mode is not (Mode.None or Mode.Display) && !IsEnough();

    public void SetResource(ResourceType type, int amount) => Set(Mode.Resource, amount, Plain(amount), type);

    public void SetMoney(int amount) => Set(Mode.Money, amount, "$" + Grouped(amount));

    public void SetOrders(int amount) => Set(Mode.Orders, amount, Plain(amount));

    public void SetGems(int amount) => Set(Mode.Gems, amount, Grouped(amount));

    public void SetDisplay(string text) => Set(Mode.Display, 0, text);

    public void SetDisplay(ResourceType type, string text) => Set(Mode.Display, 0, text, type);

    public void Hide()
    {
        _mode = Mode.None;
        Node.IsActive = false;
    }

    public void RefreshAffordability()
    {
        if (_mode is Mode.None or Mode.Display || amountText.Live is not { } text)
            return;
        var enough = IsEnough();
        if (_mode == Mode.Resource && !enough)
            AdvisorSignals.NoteResourceShortage(_resourceType);
        if (_lastEnough == enough)
            return;
        _lastEnough = enough;
        text.Color = enough ? enoughColor : notEnoughColor;
    }

    internal static string Plain(int amount) => amount.ToString(CultureInfo.InvariantCulture);

    internal static string Grouped(int amount) => amount.ToString("N0", CultureInfo.CurrentCulture);

    private void Set(Mode mode, int amount, string text, ResourceType? type = null)
    {
        (_mode, _requiredAmount, _lastEnough) = (mode, amount, null);
        _resourceType = type ?? _resourceType;
        ShowIcon(type);
        if (amountText.Live is { } label)
            (label.Text, label.Color) = (text, enoughColor);
        Node.IsActive = true;
        RefreshAffordability();
    }

    private void ShowIcon(ResourceType? type)
    {
        if (iconImage.Live is not { } image)
            return;
        if (type is { } resource)
        {
            var data = ResourceWarehouse.Instance?.GetResourceData(resource);
            image.Sprite = data is { icon.Length: > 0 } ? Icons.Get(data.icon) : null;
            image.Color = data?.uiColor ?? image.Color;
        }
        image.Node.IsActive = image.Sprite is not null;
    }

    private bool IsEnough() =>
        _mode switch
        {
            Mode.Gems => PlayerWallet.Instance?.Gems >= _requiredAmount,
            Mode.Orders => ContractManager.Instance?.Orders >= _requiredAmount,
            Mode.Money => PlayerWallet.Instance?.Money >= _requiredAmount,
            _ => ResourceWarehouse.Instance?.GetAmount(_resourceType) >= _requiredAmount,
        };
}
