using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class MinimarketWindow : WindowSample<ItemShopPanelUI>
{
    public override void Open(Stage stage)
    {
        var keeper = ItemShopNPC.All[0];
        keeper.autoCloseDistance = 0;
        ItemShopPanelUI.Show(keeper);
    }
}
