/*
 * Holds one tier's reward and whether it was claimed; RebalanceMoney27 scales the money but not
 * the gems or XP.
 */
namespace Quarnby;

public sealed record RegionRewardInboxItem
{
    public int cycleId;
    public int tierIndex;
    public int tierPercent;
    public int rankAtTier;
    public bool isTopThree;
    public bool isTopTen; // the first three too
    public int rewardMoney;
    public int rewardGems;
    public int rewardXp;
    public bool claimed;
    public long earnedAtUnix;
}
