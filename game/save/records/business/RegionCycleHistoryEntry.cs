/*
 * Sums up one completed cycle: the total, the three best contributors in separate fields, and the
 * player's own rank and contribution.
 */
namespace Quarnby;

public sealed class RegionCycleHistoryEntry
{
    public int cycleId;
    public long completedAtUnix;
    public long totalBarrels;
    public string topPlayer1Name = "";
    public long topPlayer1Contribution;
    public string topPlayer2Name = "";
    public long topPlayer2Contribution;
    public string topPlayer3Name = "";
    public long topPlayer3Contribution;
    public int playerRankInCycle;
    public long playerContribution;
}
