namespace Quarnby.Bench;

// The market's bolder offer, for some planks.
internal partial class CareerPlayer
{
    private const int PlanksToSell = 20;

    private static MarketDealManager Market => MarketDealManager.Instance!;

    private static bool CanNegotiate() =>
        Market is { IsMarketUnlocked: true, HasFreeSlot: true }
        && Contracts.HasOrders(Market.GetDealOrdersCost(ResourceType.Wood, PlanksToSell, isGood: true, isBuy: false));

    private void Negotiate()
    {
        Stock(ResourceType.Wood, PlanksToSell);
        diary.Trade = "a negotiation";
        Must(Market.TryStartDeal(ResourceType.Wood, PlanksToSell, isGood: true, isBuy: false, out var refusal), "negotiate", refusal);
        WaitFor(static () => Market.ActiveDealCount == 0, MarketDealManager.GetDealDurationSeconds(isGood: true) + 5, "the deal is done");
    }
}
