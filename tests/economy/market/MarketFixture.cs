using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>A new game whose market stands.</summary>
public abstract class MarketFixture : IDisposable
{
    protected MarketFixture() => BuildMarket();

    protected Stage Stage { get; } = Stage.NewGame();

    protected static MarketDealManager Market => MarketDealManager.Instance!;
    protected static PlayerWallet Wallet => PlayerWallet.Instance!;
    protected static ResourceWarehouse Warehouse => ResourceWarehouse.Instance!;
    protected static ContractManager Contracts => ContractManager.Instance!;
    protected static IEnumerable<NewsItem> News =>
        NewsFeedManager.Instance!.Items.Where(static item => item.Category == NewsCategory.Market);

    public static BuildingSlot BuildMarket() => Build("slot_market");

    public static BuildingSlot Build(string slotId)
    {
        var construction = ConstructionManager.Instance!;
        var slot = construction.GetSlotById(slotId)!;
        if (!slot.IsBuilt)
            slot.SetBuilt(construction.GetBuildingData(slot.AllowedBuildingType));
        construction.NotifyConstructionCompleted(slot);
        return slot;
    }

    /// <summary>Twenty units at 100.</summary>
    public static MarketDealSaveData Deal(ResourceType product, long secondsLeft, float chance = 40, bool isGood = false, int slot = 0) =>
        new()
        {
            slotIndex = slot,
            resourceTypeInt = (int)product,
            isGood = isGood,
            volume = 20,
            priceSnapshot = 100,
            chanceAtStart = chance,
            startUnix = GameClock.UtcNowUnix - 60,
            endUnix = GameClock.UtcNowUnix + secondsLeft,
        };

    public void Dispose()
    {
        Stage.Dispose();
        GC.SuppressFinalize(this);
    }

    protected static void Load(params MarketDealSaveData[] deals) => Market.LoadFromSave(new() { deals = [.. deals] });

    protected static void SetOrders(int orders)
    {
        Contracts.TrySpendOrders(Contracts.Orders);
        Contracts.AddOrders(orders);
    }
}
