namespace Quarnby.Tests;

public sealed class ProductPriceTests : MarketFixture
{
    private static ProductPriceService Prices => ProductPriceService.Instance!;

    [Fact]
    public void Prices_walk_inside_their_corridors_back_to_the_usual_and_the_history_keeps_the_newest()
    {
        (Prices.priceUpdateIntervalMin, Prices.priceUpdateIntervalMax) = (0, 0);
        var (seen, history) = (new List<int>(), new List<int>());
        var (last, toward, away) = (new Dictionary<ResourceType, int>(), 0, 0);
        Prices.OnProductPriceChanged.Join(
            (type, price, _) =>
            {
                Assert.InRange(price, Prices.GetData(type)!.minPrice, Prices.GetData(type)!.maxPrice);
                if (type == ResourceType.Steel)
                    seen.Add(price);
                var (usual, before) = (Prices.GetData(type)!.basePrice, last.GetValueOrDefault(type, price));
                last[type] = price;
                var way = Math.Sign(price - before) * Math.Sign(usual - before);
                (toward, away) = (toward + Math.Max(0, way), away - Math.Min(0, way));
            }
        );
        Stage.RunUntil(() => seen.Count == 20, within: 220);

        Prices.GetHistory(ResourceType.Steel, history);
        Assert.Equal(seen.TakeLast(ProductPriceService.HistoryLength), history);
        Assert.True(seen.Distinct().Count() > 5);
        Assert.True(toward > away, $"{toward} steps toward the usual price, {away} away");
        Prices.GetHistory(ResourceType.Oil, history);
        Assert.Equal(Prices.GetPrice(ResourceType.Oil), history[^1]);
        Assert.All(history.Zip(history.Skip(1)), static pair => Assert.NotEqual(pair.First, pair.Second));
    }

    [Fact]
    public void Demand_lifts_a_price_for_a_while_and_is_news_only_where_it_matters()
    {
        Warehouse.AddResource(ResourceType.Table, 1);
        var catalog = Prices.resourceCatalog;
        Prices.Node.Destroy();
        Stage.RunFrames(1);
        Scenes
            .Active.Add("Prices")
            .Add<ProductPriceService>(prices =>
            {
                prices.resourceCatalog = catalog;
                prices.demandIntervalMinutesMin =
                    prices.demandIntervalMinutesMax =
                    prices.demandDurationMinutesMin =
                    prices.demandDurationMinutesMax =
                        0.05f;
                prices.demandMultiplierMin = prices.demandMultiplierMax = 2;
            });
        var calm = Prices.GetPrice(ResourceType.Wood);

        Stage.RunUntil(static () => Prices.IsDemandEvent(ResourceType.Wood));
        Assert.Equal((2 * calm, 2 * calm), (Prices.GetPrice(ResourceType.Wood), Prices.GetCleanBuyPrice(ResourceType.Wood)));
        Assert.Equal([true, true, false], new[] { ResourceType.Wood, ResourceType.Table, ResourceType.TurboPump }.Select(IsNews));
        Stage.RunUntil(static () => !Prices.IsDemandEvent(ResourceType.Wood));
        Assert.Equal(calm, Prices.GetPrice(ResourceType.Wood));

        static bool IsNews(ResourceType type) =>
            News.Any(item => item.title == Loc.Get("market_news_demand_title", Warehouse.GetDisplayName(type)));
    }

    [Fact]
    public void A_surge_raises_what_crude_brings_but_not_what_it_costs()
    {
        var (sale, purchase) = (Market.GetInstantSellPricePerUnit(ResourceType.Oil), Market.GetBuyTotalCost(ResourceType.Oil, 20, true));
        OilPriceManager.Instance!.ForceHighDemand(60);
        Assert.True(Market.GetInstantSellPricePerUnit(ResourceType.Oil) > sale);
        var twentyBarrels = Maths.Round(20 * 1.05 * GameBalanceConfig.Instance.oilBasePricePerUnit);
        Assert.Equal((twentyBarrels, twentyBarrels), (purchase, Market.GetBuyTotalCost(ResourceType.Oil, 20, true)));
    }
}
