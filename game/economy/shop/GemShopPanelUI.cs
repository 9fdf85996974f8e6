namespace Quarnby;

[Pending]
public sealed class GemShopPanelUI : Component
{
    public enum ShopTab
    {
        Default,
        Special,
        Gems,
        Money,
        Vehicles,
        Skins,
        Pets,
        Free,
    }

    public static GemShopPanelUI? Instance => null;

    public bool IsOpen => false;

    public bool SellsMoneyPacks => false;

    public void OpenForMoney(int deficit) { }

    public void OpenForGems(int deficit) { }

    public void OpenTab(ShopTab tab) { }

    public void ShowMessage(string text, float seconds) { }
}
