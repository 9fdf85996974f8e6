using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class TraderWindow : WindowSample<ResourceTraderPanelUI>
{
    public override bool ListsFit => true;

    public override void Open(Stage stage)
    {
        ResourceTraderManager.Instance!.LoadFromSave(new() { depositedBarrels = 12 });
        Panel.Open();
    }
}
