namespace Quarnby;

/// <summary>The market of earlier versions: always written empty, read only by the migration.</summary>
public sealed class MarketSaveData
{
    public float lastLotRefreshTime;
    public float lastSellCheckTime;
    public List<MarketLotSaveData> npcLots = [];
    public List<MarketLotSaveData> playerLots = [];
}
