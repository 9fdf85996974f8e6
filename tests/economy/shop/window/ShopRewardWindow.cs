using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class ShopRewardWindow : WindowSample<ShopRewardPopupUI>
{
    public override void Open(Stage stage)
    {
        var lines = ShopTexts.Purchase(IAPManager.Instance!, "bundle_magnate", 0);
        GemShopPanelUI.Instance!.Open();
        GemShopPanelUI.Instance.ShowReward(Icons.Get("gift"), Loc.Join("\n", lines));
    }
}
