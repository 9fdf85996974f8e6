namespace Quarnby;

[Pending]
public static class RewardedPointsManager
{
    /// <summary>Whether the point exists in this edition of the game.</summary>
    public static bool IsEnabledInBalance(RewardedPointId point) => false;

    /// <summary>For a video whose reward could not be given.</summary>
    public static void RefundUse(RewardedPointId point) { }
}
