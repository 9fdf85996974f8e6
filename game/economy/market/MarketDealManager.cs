namespace Quarnby;

[Pending]
public sealed class MarketDealManager : Manager<MarketDealManager>, ISaved<MarketDealsSaveData>
{
    public void LoadFromSave(MarketDealsSaveData? record) { }

    public MarketDealsSaveData GetSaveData() => new();
}
