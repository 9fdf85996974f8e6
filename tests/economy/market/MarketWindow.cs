using Quarnby.Staging;

namespace Quarnby.Tests;

public class MarketWindow : WindowSample<MarketPanelUI>
{
    public override void Open(Stage stage)
    {
        MarketFixture.BuildMarket();
        MarketDealManager.Instance!.LoadFromSave(new() { deals = [MarketFixture.Deal(ResourceType.FurnitureSet, 900, isGood: true)] });
        Panel.Open();
    }
}
