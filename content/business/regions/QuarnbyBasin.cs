namespace Quarnby.Content;

/// <summary>The game's one region. Its names are the texts "region_name_texas" and "region_short_name_texas".</summary>
internal static class QuarnbyBasin
{
    public const string IconName = "region_shield";

    /// <summary>What each tier asks of the player: 50, 200, 800 and 2,000 barrels, for some evenings of work.</summary>
    private static readonly long[] MinContributions = [500, 2_000, 8_000, 20_000];

    public static RegionData Data() =>
        new()
        {
            Icon = Icons.Get(IconName),
            Tiers =
            [
                .. RegionData.UsualTiers.Zip(MinContributions, static (tier, minimum) => tier with { minContributionBarrels = minimum }),
            ],
        };

    [JoinsGame]
    public static void AddTo(Scene scene) =>
        scene
            .Add("RegionProgressManager")
            .Add<RegionProgressManager>(static goal => goal.regionData = Data())
            .Add<RegionNews>()
            .Add<RegionDebugCommands>();
}
