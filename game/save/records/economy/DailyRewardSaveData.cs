/*
 * Tracks the claim streak and its restoring, with days kept as text, empty by default.
 */
namespace Quarnby;

public sealed record DailyRewardSaveData
{
    public string lastClaimDate = ""; // UTC day
    public int streakDay;
    public int restoreStreakDay;
    public int restoreMissedDays;
    public int lastClaimMoneyMult;
    public string restorePaidDate = ""; // UTC day
}
