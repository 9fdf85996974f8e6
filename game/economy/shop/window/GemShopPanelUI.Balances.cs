namespace Quarnby;

// What the player owns, in the header. The menu has no wallet, and reads the saved slot.
public sealed partial class GemShopPanelUI
{
    public Label currentGemsText = null!,
        currentMoneyText = null!,
        currentOrdersText = null!;
    public Button gemsBalanceButton = null!,
        moneyBalanceButton = null!,
        ordersBalanceButton = null!;

    private static bool IsInMenu => PlayerWallet.Instance is null;

    private void PrepareBalances()
    {
        Listen(gemsBalanceButton.Clicked, () => SwitchToTab(ShopTab.Gems));
        Listen(moneyBalanceButton.Clicked, () => SwitchToTab(ShopTab.Money));
        Listen(ordersBalanceButton.Clicked, GoToOrders);
    }

    private void ListenToBalances(Subscriptions events)
    {
        events.Listen(PlayerWallet.Instance?.OnGemsChanged, ShowGems);
        events.Listen(PlayerWallet.Instance?.OnMoneyChanged, ShowMoney);
        events.Listen(ContractManager.Instance?.OnOrdersChanged, ShowOrders);
    }

    private void ShowBalances()
    {
        var stored = IsInMenu ? SaveManager.Instance?.PeekSlotData(SaveManager.MainSlotId) : null;
        if (IsInMenu)
            ShopFirstPurchaseBonus.SetMenuSnapshot(stored?.purchasedIapBundles);
        ShowGems(PlayerWallet.Instance?.Gems ?? stored?.gems ?? 0);
        ShowMoney(PlayerWallet.Instance?.Money ?? stored?.money ?? 0);
        ShowOrders(ContractManager.Instance?.Orders ?? stored?.contracts?.orders ?? 0);
        ShowPurse();
    }

    private void ShowGems(int gems) => currentGemsText.Text = $"{gems:N0}";

    private void ShowMoney(int money) => currentMoneyText.Text = Dollars.Of(money);

    private void ShowOrders(int orders) => currentOrdersText.Text = $"{orders:N0}";

    /// <summary>Their cards stand last on the page of the money.</summary>
    private void GoToOrders()
    {
        if (!SwitchToTab(ShopTab.Money) || tabs.GetScroll(tabs.CurrentIndex) is not { } list)
            return;
        list.StopMovement();
        list.Progress = 1;
        LeadGamepadTo(_cards.Find(static card => card is ShopCardOrdersUI));
    }
}
