namespace Quarnby;

[Pending]
public sealed class MarketDealManager : Manager<MarketDealManager>, ISaved<MarketDealsSaveData>
{
    public sealed record MarketDeal(bool IsWaitingClaim, long RemainingSeconds);

    public MarketDeal? GetDeal(int slotIndex) => null;

    public void LoadFromSave(MarketDealsSaveData? record) { }

    public MarketDealsSaveData GetSaveData() => new();
}
