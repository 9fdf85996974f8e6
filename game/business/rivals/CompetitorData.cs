/*
 * Holds one entry of the ranking, a rival's or the player's, and makes random rivals to fill a
 * league. CreateForLeague draws worth and growth to suit the league, and the constructor adds a
 * random head and logo. Later, SimulateGrowth turns hours into a gain or a loss, and Gain applies
 * it without letting the worth fall below the floor.
 */
namespace Quarnby;

/// <summary>A company in the ranking. It is stored as it stands here.</summary>
public sealed class CompetitorData
{
    /// <summary>
    /// Applied in Gain only; a worth set directly or through the constructor may be lower.
    /// </summary>
    private const long LeastNetWorth = 1000;
    private const float BadTickChance = 0.1f;
    private const int LogoCount = 6;

    /// <summary>
    /// The lists are split at spaces, so each name has to be a single word. A hyphen is fine, as in
    /// Al-Rashid.
    /// </summary>
    private static readonly string[] companyPrefixes = (
        "Black Golden Red Blue North South East West Royal Prime Ultra Mega Super Rapid Swift Fast "
        + "Texas Alaska Siberia Desert Arctic Pacific Atlantic Eagle Tiger Wolf Bear Phoenix Dragon Lion"
    ).Split(' ');
    private static readonly string[] companySuffixes = (
        "Oil Petroleum Energy Fuel Resources Drilling Logistics Transport Trading Industries Corp Ltd "
        + "Holdings Ventures Solutions Global International"
    ).Split(' ');
    private static readonly string[] firstNames = (
        "John Mike David James Robert William Richard Alex Max Sam Tom Jack Chris Dan Steve "
        + "Ivan Sergei Dmitry Boris Viktor Andrei Pavel Ahmed Hassan Omar Ali Mohammed Yusuf Rashid"
    ).Split(' ');
    private static readonly string[] lastNames = (
        "Smith Johnson Williams Brown Jones Miller Davis Wilson Anderson Taylor Thomas Jackson White Harris "
        + "Petrov Ivanov Kuznetsov Volkov Sokolov Popov Al-Rashid Al-Farsi Yamamoto Chen Kim Singh Patel"
    ).Split(' ');

    public string companyName = "";
    public string ceoName = "";
    public int logoIndex;

    /// <summary>Empty unless it was made from a <see cref="CompetitorProfile"/>.</summary>
    public string profileId = "";
    public long netWorth;

    /// <summary>1 is the richest; 0 until it has been ranked.</summary>
    public int rank;

    /// <summary>Money in an hour of the world, and the share by which that varies.</summary>
    public int baseGrowthRate;
    /// <summary>
    /// With 0.2, growth varies between 80 and 120 percent of the base rate.
    /// </summary>
    public float volatility;
    public bool isPlayer;
    public LeagueType league;

    /// <summary>
    /// Draws nothing by chance, unlike the constructor below, so the caller sets the names itself.
    /// </summary>
    public CompetitorData() { }

    public CompetitorData(string name, long netWorth, int growthRate, float volatility)
    {
        companyName = name;
        ceoName = GenerateRandomCeoName();
        logoIndex = Chance.Range(0, LogoCount);
        this.netWorth = netWorth;
        baseGrowthRate = growthRate;
        this.volatility = volatility;
    }

    public static string GenerateCompanyName() => $"{Chance.Pick(companyPrefixes)} {Chance.Pick(companySuffixes)}";

    public static string GenerateRandomCeoName() => $"{Chance.Pick(firstNames)} {Chance.Pick(lastNames)}";

    public static CompetitorData CreateForLeague(LeagueType league)
    {
        // A league not listed here gives a rival with no worth and no growth. His first simulated
        // tick still lifts him to 1000, through the floor in Gain.
        var (worth, growth, volatility) = league switch
        {
            LeagueType.GarageStartups => (Chance.Range(5_000, 100_000), Chance.Range(50, 200), 0.4f),
            LeagueType.RegionalPlayers => (Chance.Range(100_000, 1_000_000), Chance.Range(200, 1_000), 0.3f),
            LeagueType.Quarnbyes => (Chance.Range(1_000_000, 100_000_000), Chance.Range(1_000, 10_000), 0.2f),
            _ => (0, 0, 0),
        };
        return new(GenerateCompanyName(), worth, growth, volatility) { league = league };
    }

    public void SimulateGrowth(float hours)
    {
        // At a rate of 1,000, two hours and a volatility of 0.2, this gives 1,600 to 2,400.
        var growth = (long)((1 + Chance.Range(-volatility, volatility)) * (baseGrowthRate * hours));
        // One tick in ten is bad and costs half of what it would have brought, so 2,000 becomes a
        // loss of 1,000. Abs keeps it a loss even if the growth came out negative. The chance is
        // per call, however many hours the call covers.
        Gain(Chance.Of(BadTickChance) ? -(Math.Abs(growth) / 2) : growth);
    }

    /// <summary>Or lose; no rival goes broke.</summary>
    public void Gain(long change) => netWorth = Math.Max(LeastNetWorth, netWorth + change);
}
