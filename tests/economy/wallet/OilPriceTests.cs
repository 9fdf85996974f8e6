namespace Quarnby.Tests;

public sealed class OilPriceTests : IDisposable
{
    private readonly Run _run = new();
    private readonly OilPriceManager _price;
    private readonly int _usual = GameBalanceConfig.Instance.oilBasePricePerUnit;

    public OilPriceTests()
    {
        Chance.Seed(1);
        _price = _run.Scene.Add("price").Add<OilPriceManager>();
        Run.Frames(1);
    }

    public void Dispose() => _run.Dispose();

    [Fact]
    public void The_price_walks_around_its_reference()
    {
        Assert.Equal((_usual, PriceTrend.Stable), (_price.GetCurrentPricePerUnit(), _price.CurrentTrend));
        var prices = new List<int>();
        _price.OnPriceChanged.Join(
            (price, trend) =>
            {
                if (_price.IsHighDemand)
                    return;
                Assert.Equal(_price.GetBasePricePerUnit(), price);
                Assert.Equal(
                    trend,
                    price > prices.LastOrDefault(_usual) ? PriceTrend.Up
                        : price < prices.LastOrDefault(_usual) ? PriceTrend.Down
                        : PriceTrend.Stable
                );
                prices.Add(price);
            }
        );
        Run.Frames(1800, 0.25);
        Assert.InRange(prices.Count, 3, 7);
        Assert.All(prices, p => Assert.InRange(p, 0.9 * _usual, 1.4 * _usual));
    }

    [Theory]
    [InlineData(true, true, 400)]
    [InlineData(false, true, 300)]
    [InlineData(false, false, 300)]
    public void A_forced_surge_lengthens_the_running_one(bool firstFromAd, bool secondFromAd, float expected)
    {
        _price.ForceHighDemand(100, 1.15f, firstFromAd);
        _price.ForceHighDemand(300, 1.1f, secondFromAd);
        Assert.Equal(expected, _price.HighDemandRemaining, 1);
        Assert.Equal((15, firstFromAd || secondFromAd), (_price.GetHighDemandBonusPercent(), _price.IsAdHighDemand));
        Assert.Equal(Maths.Round(1.15f * _usual), _price.GetCurrentPricePerUnit());
    }

    [Fact]
    public void A_surge_ends_and_the_price_is_the_plain_one_again()
    {
        var heard = new List<bool>();
        _price.OnHighDemandChanged.Join(heard.Add);
        _price.ForceHighDemand(10);
        Run.Frames(11, 1.0 / 3);
        Assert.True(_price.IsHighDemand);
        Run.Frames(20, 1.0 / 3);
        Assert.Equal([true, false], heard);
        Assert.Equal((1f, _usual), (_price.CurrentMultiplier, _price.GetCurrentPricePerUnit()));
    }

    [Fact]
    public void A_huge_sale_stops_at_the_top() => Assert.Equal(int.MaxValue, _price.CalculateSalePrice(100_000_000));
}
