using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>With the three offers open, and a product that rests.</summary>
public sealed class MarketSaleWindow : MarketWindow
{
    public override void Open(Stage stage)
    {
        base.Open(stage);
        var resting = new MarketProductCooldownSaveData
        {
            resourceTypeInt = (int)ResourceType.Diesel,
            untilUnix = GameClock.UtcNowUnix + 1500,
        };
        MarketDealManager.Instance!.LoadFromSave(new() { unlockedProducts = [resting.resourceTypeInt], productCooldowns = [resting] });
        Panel.SetMode(isBuy: false);
        Panel.SelectProduct(ResourceType.Wood);
    }
}
