using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class ShopWindow : WindowSample<GemShopPanelUI>
{
    public override bool ListsFit => true;

    public override void Open(Stage stage) => Panel.OpenForGems(250);
}
