using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class StockWindow : WindowSample<ResourceWarehousePanelUI>
{
    /// <summary>Those of the small categories do.</summary>
    public override bool ListsFit => true;

    public override void Fill(Stage stage) => TransferWindow.StockEverything();

    public override void Open(Stage stage)
    {
        Panel.OpenRent();
        Panel.Node.FindDeep("Tab_All")!.Get<Button>()!.Click();
    }
}
