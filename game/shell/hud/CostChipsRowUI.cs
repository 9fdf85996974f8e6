namespace Quarnby;

/// <summary>
/// What an action costs, or brings: a row of chips that follow what the player owns. Call <see cref="Begin"/> first, then
/// what applies.
/// </summary>
public sealed class CostChipsRowUI : Component
{
    public ResourceCostChipUI? moneyChip,
        ordersChip,
        gemsChip,
        expChip;

    /// <summary>Filled from the first on.</summary>
    public ResourceCostChipUI?[] resourceChips = [];

    /// <summary>Shown instead of chips.</summary>
    public Label? messageText;

    /// <summary>Pays the price, and looks like something for later while a part of it is missing.</summary>
    public Button? payButton;

    private int _nextResourceChip,
        _moneyOnButton;
    private Label? _buttonText;

    protected override void Activated()
    {
        WhileActive.Listen(PlayerWallet.Instance?.OnMoneyChanged, MoneyChanged);
        WhileActive.Listen(PlayerWallet.Instance?.OnGemsChanged, GemsChanged);
        WhileActive.Listen(ResourceWarehouse.Instance?.OnResourceChanged, ResourceChanged);
        WhileActive.Listen(ContractManager.Instance?.OnOrdersChanged, OrdersChanged);
        RefreshAll();
    }

    public void Begin()
    {
        _nextResourceChip = 0;
        moneyChip.Live?.Hide();
        ordersChip.Live?.Hide();
        gemsChip.Live?.Hide();
        expChip.Live?.Hide();
        foreach (var chip in resourceChips)
            chip.Live?.Hide();
        messageText.Live?.Node.IsActive = false;
        (_moneyOnButton, _buttonText) = (0, null);
        RefreshButton();
    }

    public void SetMoney(int amount) => Set(moneyChip, amount, static (chip, a) => chip.SetMoney(a));

    /// <summary>For a price in money that the button names itself.</summary>
    public void SetMoneyOnButton(int amount, Label? text)
    {
        SetMoney(0);
        (_moneyOnButton, _buttonText) = (amount, text);
        RefreshButton();
    }

    public void SetOrders(int amount) => Set(ordersChip, amount, static (chip, a) => chip.SetOrders(a));

    public void SetGems(int amount) => Set(gemsChip, amount, static (chip, a) => chip.SetGems(a));

    public void AddResource(ResourceType type, int amount)
    {
        if (amount < 1)
            return;
        NextResourceChip()?.SetResource(type, amount);
        RefreshButton();
    }

    public void SetMoneyReward(int amount) =>
        Set(moneyChip, amount, static (chip, a) => chip.SetDisplay("+$" + ResourceCostChipUI.Grouped(a)));

    public void SetOrdersReward(int amount) => Set(ordersChip, amount, ShowReward);

    public void SetGemsReward(int amount) => Set(gemsChip, amount, ShowReward);

    public void SetExpReward(int amount) => Set(expChip, amount, ShowReward);

    public void AddResourceReward(ResourceType type, int amount)
    {
        if (amount >= 1)
            NextResourceChip()?.SetDisplay(type, "+" + ResourceCostChipUI.Plain(amount));
    }

    /// <summary>Something is missing that money from the shop wouldn't bring.</summary>
    public bool HasNonMoneyShortage() =>
        ordersChip.Live is { IsShortNow: true }
        || gemsChip.Live is { IsShortNow: true }
        || Array.Exists(resourceChips, static chip => chip.Live is { IsShortNow: true });

    public void ShowMessage(string text)
    {
        Begin();
        if (messageText.Live is not { } message)
            return;
        message.Text = text;
        message.Node.IsActive = true;
    }

    private void Set(ResourceCostChipUI? chip, int amount, Action<ResourceCostChipUI, int> show)
    {
        if (chip.Live is not { } known)
            return;
        if (amount < 1)
            known.Hide();
        else
            show(known, amount);
        RefreshButton();
    }

    private static void ShowReward(ResourceCostChipUI chip, int amount) => chip.SetDisplay("+" + ResourceCostChipUI.Plain(amount));

    private ResourceCostChipUI? NextResourceChip() =>
        _nextResourceChip < resourceChips.Length ? resourceChips[_nextResourceChip++].Live : null;

    /// <summary>What changed while the row was hidden.</summary>
    private void RefreshAll()
    {
        MoneyChanged(0);
        GemsChanged(0);
        OrdersChanged(0);
        ResourceChanged(default, 0);
    }

    private void MoneyChanged(int money) => Follow(moneyChip);

    private void GemsChanged(int gems) => Follow(gemsChip);

    private void OrdersChanged(int orders) => Follow(ordersChip);

    private void ResourceChanged(ResourceType type, int amount)
    {
        foreach (var chip in resourceChips)
            chip.Live?.RefreshAffordability();
        RefreshButton();
    }

    private void Follow(ResourceCostChipUI? chip)
    {
        chip.Live?.RefreshAffordability();
        RefreshButton();
    }

    private void RefreshButton()
    {
        var lacksMoney = PlayerWallet.Instance?.Money < _moneyOnButton;
        payButton.Live?.IsReady = !lacksMoney && moneyChip.Live is not { IsShortNow: true } && !HasNonMoneyShortage();
        _buttonText.Live?.Color = lacksMoney ? Theme.InkBad : Theme.Ink;
    }
}
