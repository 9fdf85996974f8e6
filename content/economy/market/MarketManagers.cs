namespace Quarnby.Content;

internal static class MarketManagers
{
    [JoinsGame]
    public static void Join(Scene scene)
    {
        scene.Add("ProductPrices").Add<ProductPriceService>(p => p.resourceCatalog = Resources.Load<List<ResourceData>>("ResourceCatalog"));
        scene.Add("MarketDeals").Add<MarketDealManager>();
        scene.Add("ResourceTrader").Add<ResourceTraderManager>();
    }
}
