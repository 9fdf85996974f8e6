namespace Quarnby;

/// <summary>A region: its goal, its tiers and its crowd. Barrels are counted as the rigs report them, ten for each.</summary>
public sealed class RegionData
{
    private const string FirstNames =
        "Dale Cody Wyatt Travis Maverick Zeke Easton Nash Boone Clay Colt Dusty Earl Floyd Gus Hank Ike Jed Kirk Lyle "
        + "Mack Ned Otis Pete Quinn Rex Slim Tex Vern Wade Amos Beau Buck Cal Chet Clint Dean Duke Eli Emmett "
        + "Flint Garth Grady Hal Hoyt Jesse Judd Lane Levi Luke Merle Milo Nolan Owen Percy Reed Rhett Roy Russ Saul "
        + "Seth Silas Tate Tucker Virgil Walt Wes Will Zane Abel Arlo Blake Brady Brock Bryce Carl Chase Cliff Cole Dallas "
        + "Darrell Dex Doyle Dwight Ellis Finn Ford Gage Glenn Grant Harlan Heath Holt Hugh Jasper Jonah Keith Kent Lance Lloyd "
        + "Mason Miles Monty Neil Pierce Ray Rory Rufus Shane Stan Todd Trent Troy Vince Warren Wayne Wilbur Woody Easton Nash Orion";

    public string RegionId { get; init; } = "texas";
    public string DisplayName
    {
        get => Loc.GetOr($"region_name_{RegionId}", field);
        init;
    } = "Texas";
    public string ShortName
    {
        get => Loc.GetOr($"region_short_name_{RegionId}", field);
        init;
    } = "Texas";
    public Sprite? Icon { get; init; }
    public long GoalBarrels { get; init; } = 1_000_000;

    /// <summary>What the numbers are tuned for; extraction ends only at the goal.</summary>
    public float ExtractionDurationHours { get; init; } = 168;
    public float PayoutDurationHours { get; init; } = 24;
    public float CooldownDurationHours { get; init; } = 1;

    /// <summary>Also what every cycle asked for before it was kept with the cycle.</summary>
    public static IReadOnlyList<RegionTierConfig> UsualTiers { get; } =
    [
        new(25, 50, 72_000, 100, 0, 5, 10, "Тир I", "72K + 100 XP"),
        new(50, 200, 216_000, 250, 5, 10, 25, "Тир II", "216K + 5 слитков"),
        new(75, 500, 720_000, 500, 15, 25, 50, "Тир III", "720K + 15 слитков"),
        new(100, 1_000, 2_900_000, 1_000, 50, 50, 100, "Тир IV", "2.9M + 50 слитков"),
    ];

    /// <summary>Ascending. The texts "region_tier_reward_…" repeat the rewards.</summary>
    public IReadOnlyList<RegionTierConfig> Tiers { get; init; } = UsualTiers;

    public int BotCount { get; init; } = 124;
    public (int Min, int Max) OnlinePlayersRange { get; init; } = (35, 60);
    public (float Min, float Max) BotTickIntervalSeconds { get; init; } = (8, 20);
    public (int Min, int Max) BotBatchSizeRange { get; init; } = (4, 40);

    /// <summary>What ticks and batches come to; no rule reads it.</summary>
    public float TargetAverageRatePerHour { get; init; } = 5_700;
    public IReadOnlyList<string> BotNamesPool { get; init; } = FirstNames.Split(' ');

    public int TierCount => Tiers.Count;

    public bool HasTier(int tierIndex) => tierIndex >= 0 && tierIndex < TierCount;

    /// <summary>Out of reach for a tier that there isn't.</summary>
    public long GetTierThresholdBarrels(int tierIndex) => HasTier(tierIndex) ? GoalBarrels * Tiers[tierIndex].percent / 100 : long.MaxValue;

    public RegionTierConfig GetTier(int tierIndex) => HasTier(tierIndex) ? Tiers[tierIndex] : RegionTierConfig.None;
}
