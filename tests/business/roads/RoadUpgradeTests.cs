/*
 * Checks that a road upgrade is paid in full or not at all, and that odd balance numbers or saved
 * levels still give usable costs and times.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class RoadUpgradeTests
{
    private static RoadManager Roads => RoadManager.Instance!;
    private static ResourceWarehouse Warehouse => ResourceWarehouse.Instance!;

    [Fact]
    public void A_level_takes_all_its_asphalt_or_none_and_outlasts_a_power_failure()
    {
        using var stage = Stage.NewGame();
        Warehouse.SetCapacity(500);
        Roads.DebugSetLevel(2);
        Warehouse.AddResource(ResourceType.Asphalt, 34);
        Assert.False(Roads.TryUpgrade(out var error));
        Assert.Contains("35", error);

        // 34 + 2 - 35 leaves 1, which also shows that the failed try took nothing.
        Warehouse.AddResource(ResourceType.Asphalt, 2);
        Assert.True(Roads.TryUpgrade(out _));
        stage.Kill();

        Assert.Equal((3, 1), (Roads.Level, Warehouse.GetAmount(ResourceType.Asphalt)));
        Assert.Equal(0.85f, RoadManager.TripTimeMult);
    }

    /// <summary>
    /// With costs of 0 and 7 and 20 percent a level, the 0 is raised to 1, level 4 reuses the last
    /// cost, and its 1 - 0.8 = 0.2 is held at 0.3. At 9 nothing is left to buy.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 1f)]
    [InlineData(1, 7, 0.8f)]
    [InlineData(4, 7, 0.3f)]
    [InlineData(9, 0, 0.3f)]
    public void Costs_and_times_keep_within_bounds_whatever_the_balance_and_the_save_say(int saved, int cost, float time)
    {
        using var stage = Stage.NewGame();
        GameBalanceConfig.Instance.roadAsphaltCosts = [0, 7];
        GameBalanceConfig.Instance.roadTripTimePctPerLevel = 20;

        Roads.LoadFromSave(new() { level = saved });

        Assert.Equal((cost, time), (Roads.NextCost, RoadManager.TripTimeMult));
        Assert.False(Roads.TryUpgrade(out _));
    }
}
