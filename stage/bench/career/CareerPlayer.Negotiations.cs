namespace Quarnby.Bench;

// The market's bolder offer, for the good of which he has most. It takes a while, in which he plays on.
internal sealed partial class CareerPlayer
{
    /// <summary>What the next import may cost.</summary>
    private const int OrdersKept = 20;

    private static MarketDealManager Market => MarketDealManager.Instance!;

    private static bool CanNegotiate() =>
        Market is { IsMarketUnlocked: true, HasFreeSlot: true }
        && BestStock() is { Volume: > 0 } and var (good, volume)
        && Contracts.HasOrders(Market.GetDealOrdersCost(good, volume, isGood: true, isBuy: false) + OrdersKept);

    /// <summary>Materials stay for what he builds.</summary>
    private static (ResourceType Good, int Volume) BestStock() =>
        MarketDealManager
            .TradableProducts.Where(static good => !Sources.ContainsKey(good))
            .Select(static good => (good, Math.Min(Warehouse.GetAmount(good), Market.GetVolumeCap(good, isBuy: false))))
            .Where(static one => Market.CanStartDeal(one.good, one.Item2, isBuy: false))
            .DefaultIfEmpty()
            .MaxBy(static one => one.Item2 * Market.GetMarketPrice(one.good));

    private void Negotiate()
    {
        var (good, volume) = BestStock();
        Must(Market.TryStartDeal(good, volume, isGood: true, isBuy: false, out var refusal), $"negotiate about {volume} {good}", refusal);
        diary.Count("negotiations");
        Skip(WindowSeconds);
    }
}
