namespace Quarnby;

public sealed class DailyRewardSaveData
{
    public string lastClaimDate = ""; // UTC day
    public int streakDay;
    public int restoreStreakDay;
    public int restoreMissedDays;
    public int lastClaimMoneyMult;
    public string restorePaidDate = ""; // UTC day
}
