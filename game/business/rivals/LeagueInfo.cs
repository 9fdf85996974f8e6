/*
 * Describes the three leagues: their thresholds, rewards, looks and texts. CreateDefaultLeagues
 * builds the table that the ranking looks up by type, while GetLeagueByNetWorth places a company
 * by worth alone. EstimateRankByNetWorth needs no table: 1,000 gives place 10000 and 100,000 gives
 * place 1000.
 */
namespace Quarnby;

/// <summary>What a league asks for and what it brings. Its texts follow the language.</summary>
public sealed class LeagueInfo
{
    /// <summary>
    /// Used both in the table and in GetLeagueByNetWorth, so the progress shown and the actual
    /// promotion agree on one number.
    /// </summary>
    private const long RegionalFrom = 1_500_000,
        QuarnbyesFrom = 15_000_000;

    public LeagueType type;
    /// <summary>
    /// The better end of the range, as place 1 is the top. GetLeagueByNetWorth doesn't look at
    /// these ranks.
    /// </summary>
    public int minRank;
    public int maxRank;
    public long minNetWorth;
    public Color leagueColor;
    public Sprite? leagueIcon;
    public Sprite? leagueBadge;

    /// <summary>Percent on the price of crude.</summary>
    public float oilPriceBonus;
    public List<string> unlockedContent = [];
    /// <summary>
    /// Without the extra slots. The reward text adds them itself when there is no
    /// OilRigLimitManager to ask.
    /// </summary>
    public int maxOilRigs;

    /// <summary>
    /// Looked up at each reading, so nothing has to be rebuilt when the language changes.
    /// </summary>
    public string displayName => TextOf("name");
    public string description => TextOf("desc");
    public string ShortName => TextOf("short");

    /// <summary>With the rigs that come on top, as the HUD counts them.</summary>
    public string rewardDescription =>
        TextOf("reward", OilRigLimitManager.Instance?.LimitIn(type) ?? maxOilRigs + GameBalanceConfig.Instance.extraRigSlotsForAll);

    /// <summary>The key under which news and passport know a league's name.</summary>
    public static string NameKeyOf(LeagueType league) => "league_" + league.ToString().ToLowerInvariant();

    /// <summary>In the order of <see cref="LeagueType"/>.</summary>
    public static LeagueInfo[] CreateDefaultLeagues() =>
        [
            new()
            {
                // The ranking uses the type's number as an index into this array, so a league out
                // of its place would be taken for another. The lowest one sets no minNetWorth and
                // so starts from 0.
                type = LeagueType.GarageStartups,
                minRank = 1000,
                maxRank = 10000,
                leagueColor = new(0.6f, 0.4f, 0.2f),
                leagueIcon = Icons.Get("workshop"),
                maxOilRigs = GetMaxOilRigsByLeague(LeagueType.GarageStartups),
            },
            new()
            {
                type = LeagueType.RegionalPlayers,
                minRank = 100,
                maxRank = 999,
                minNetWorth = RegionalFrom,
                leagueColor = new(0.75f, 0.75f, 0.8f),
                leagueIcon = Icons.Get("factory"),
                oilPriceBonus = 5,
                unlockedContent = ["advanced_rigs", "tanker_truck"],
                maxOilRigs = GetMaxOilRigsByLeague(LeagueType.RegionalPlayers),
            },
            new()
            {
                type = LeagueType.Quarnbyes,
                minRank = 1,
                maxRank = 99,
                minNetWorth = QuarnbyesFrom,
                leagueColor = new(1, 0.84f, 0),
                leagueIcon = Icons.Get("crown"),
                oilPriceBonus = 15,
                unlockedContent = ["offshore_platform", "private_refinery", "oil_tanker"],
                maxOilRigs = GetMaxOilRigsByLeague(LeagueType.Quarnbyes),
            },
        ];

    /// <summary>
    /// The thresholds belong to the higher league: 1,500,000 is regional, 1,499,999 is not. Zero
    /// and negative worths fall to the lowest.
    /// </summary>
    public static LeagueType GetLeagueByNetWorth(long netWorth) =>
        netWorth switch
        {
            >= QuarnbyesFrom => LeagueType.Quarnbyes,
            >= RegionalFrom => LeagueType.RegionalPlayers,
            _ => LeagueType.GarageStartups,
        };

    public static int GetMaxOilRigsByLeague(LeagueType league) =>
        league switch
        {
            LeagueType.Quarnbyes => 15,
            LeagueType.RegionalPlayers => 5,
            _ => 2,
        };

    /// <summary>A hundred times the worth makes a tenth of the place.</summary>
    public static int EstimateRankByNetWorth(long netWorth) =>
        netWorth < 1 ? 10000 : (int)Math.Clamp(10000 / Math.Pow(10, (Math.Log10(netWorth) - 3) * 0.5), 1, 10000);

    /// <summary>
    /// The part is the end of the key: "name" for the lowest league reads
    /// leaderboard_league_garage_name. A new league needs its own arm, or it would get the texts of
    /// the top one.
    /// </summary>
    private string TextOf(string part, params object[] args) =>
        type switch
        {
            LeagueType.GarageStartups => Loc.Get("leaderboard_league_garage_" + part, args),
            LeagueType.RegionalPlayers => Loc.Get("leaderboard_league_regional_" + part, args),
            _ => Loc.Get("leaderboard_league_quarnbyes_" + part, args),
        };
}
