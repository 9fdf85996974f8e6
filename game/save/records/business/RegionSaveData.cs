/*
 * Groups the cycle, stats, rewards, bots and history; CountSoldOil20 and CountExtractedOil45
 * derive their totals from playerStats.
 */
namespace Quarnby;

public sealed class RegionSaveData
{
    public RegionCycleSaveData currentCycle = new();
    public RegionPlayerStatsSaveData playerStats = new();
    public List<RegionRewardInboxItem> rewardInbox = [];
    public List<RegionBotSaveData> bots = [];
    public List<RegionCycleHistoryEntry> cycleHistory = [];
    public int onlinePlayersDisplay;
}
