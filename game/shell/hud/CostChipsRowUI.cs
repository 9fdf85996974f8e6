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

    private int _nextResourceChip;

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
    }

    public void SetMoney(int amount) => Set(moneyChip, amount, static (chip, a) => chip.SetMoney(a));

    public void SetOrders(int amount) => Set(ordersChip, amount, static (chip, a) => chip.SetOrders(a));

    public void SetGems(int amount) => Set(gemsChip, amount, static (chip, a) => chip.SetGems(a));

    public void AddResource(ResourceType type, int amount)
    {
        if (amount >= 1)
            NextResourceChip()?.SetResource(type, amount);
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

    private static void Set(ResourceCostChipUI? chip, int amount, Action<ResourceCostChipUI, int> show)
    {
        if (chip.Live is not { } known)
            return;
        if (amount < 1)
            known.Hide();
        else
            show(known, amount);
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

    private void MoneyChanged(int money) => moneyChip.Live?.RefreshAffordability();

    private void GemsChanged(int gems) => gemsChip.Live?.RefreshAffordability();

    private void OrdersChanged(int orders) => ordersChip.Live?.RefreshAffordability();

    private void ResourceChanged(ResourceType type, int amount)
    {
        foreach (var chip in resourceChips)
            chip.Live?.RefreshAffordability();
    }
}
