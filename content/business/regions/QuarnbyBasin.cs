namespace Quarnby.Content;

/// <summary>The game's one region. Its names are the texts "region_name_texas" and "region_short_name_texas".</summary>
internal static class QuarnbyBasin
{
    public const string IconName = "region_shield";

    public static RegionData Data() => new() { Icon = Icons.Get(IconName) };

    [JoinsGame]
    public static void AddTo(Scene scene) =>
        scene
            .Add("RegionProgressManager")
            .Add<RegionProgressManager>(static goal => goal.regionData = Data())
            .Add<RegionNews>()
            .Add<RegionDebugCommands>();
}
