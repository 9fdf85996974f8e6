namespace Quarnby;

[Pending]
public sealed class MarketDealManager : Manager<MarketDealManager>, ISaved<MarketDealsSaveData>
{
    public event Action<ResourceType, int, int, bool, bool>? OnDealCompleted
    {
        add { }
        remove { }
    }

    public static event Action<int, int>? OnOilDealt
    {
        add { }
        remove { }
    }

    public static bool IsTradable(ResourceType type) => false;

    public static bool CanBuy(ResourceType type) => false;

    public bool IsProductUnlocked(ResourceType type) => false;

    public sealed record MarketDeal(bool IsWaitingClaim, long RemainingSeconds);

    public MarketDeal? GetDeal(int slotIndex) => null;

    public int ActiveDealCount => 0;

    public void ResolveAllDealsAsFailure() { }

    public bool IsMarketUnlocked => false;

    public int GetInstantSellPricePerUnit(ResourceType type) => 0;

    public bool TryInstantSell(ResourceType type, int volume, out int money, out string? error, bool requireMarket)
    {
        (money, error) = (0, null);
        return false;
    }

    public void LoadFromSave(MarketDealsSaveData? record) { }

    public MarketDealsSaveData GetSaveData() => new();
}
