using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class ShopConfirmWindow : WindowSample<ShopConfirmDialogUI>
{
    public override void Open(Stage stage)
    {
        GemShopPanelUI.Instance!.OpenTab(GemShopPanelUI.ShopTab.Money);
        GemShopPanelUI.Instance.Cards.OfType<ShopCardOrdersUI>().Last().buyButton.Click();
    }
}
