using Quarnby.Staging;

namespace Quarnby.Tests;

public class MarketWindow : WindowSample<MarketPanelUI>
{
    /// <summary>The nine that can be bought do; the tab for selling scrolls.</summary>
    public override bool ListsFit => true;

    public override void Open(Stage stage)
    {
        MarketFixture.BuildMarket();
        MarketDealManager.Instance!.LoadFromSave(new() { deals = [MarketFixture.Deal(ResourceType.FurnitureSet, 900, isGood: true)] });
        Panel.Open();
    }
}
