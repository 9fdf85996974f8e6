namespace Quarnby;

/// <summary>Where the city's levels begin, and what is said of their rewards.</summary>
public static class CityRewardTexts
{
    private static GameBalanceConfig Balance => GameBalanceConfig.Instance;

    /// <summary>The points at which a level begins; −1 beyond the highest.</summary>
    public static int Threshold(int level) =>
        level < 2 ? 0
        : level - 2 < Balance.cityLevelPoints.Length ? Balance.cityLevelPoints[level - 2]
        : -1;

    /// <summary>The points from the start of the level before up to this one.</summary>
    public static int SpanToward(int level) => Math.Max(1, Threshold(level) - Threshold(level - 1));

    public static float ProgressToward(int level, int points) => Maths.Clamp01((float)(points - Threshold(level - 1)) / SpanToward(level));
}
