/*
 * Restores, makes and stores the table of companies for the rest of the manager. At the start
 * LoadData tries the stored record, and when it returns false ResetData deletes that record, makes
 * a new table and stores it. A new table comes from the registry's profiles in registry mode,
 * otherwise from fixed names and random entries for each league, so _leagues must be filled
 * before. SaveData writes the table and the last known rank together, on pausing, quitting and
 * destruction as well as on the manager's own calls.
 */
using System.Text.Json;

namespace Quarnby;

// Where the table comes from: the preferences, or else the profiles, or else chance.
public sealed partial class LeaderboardManager
{
    /// <summary>
    /// LoadData takes a record of exactly this version, so a new number here makes stored tables
    /// give way to fresh ones.
    /// </summary>
    public const int COMPETITOR_SCHEMA_VERSION = 3;

    private const float PauseSaveFreshSeconds = 2;
    private const float GrowthShare = 0.0005f;

    public string saveKey = "Leaderboard_Data";

    // For a table without profiles.
    public int competitorsCount = 50;
    public string[] topCompanyNames =
    [
        "Global Energy Corp",
        "PetroMax International",
        "Atlas Oil Holdings",
        "Titan Petroleum",
        "Crown Energy Ltd",
    ];

    /// <summary>
    /// Far enough below zero that the first pause saves even when the clock has just started.
    /// </summary>
    private double _lastSaveRealtime = -999;

    protected override void AppPaused(bool paused)
    {
        // A save less than two seconds old is fresh enough for a pause. Quitting doesn't ask for
        // its age.
        if (paused && Time.RealNow - _lastSaveRealtime >= PauseSaveFreshSeconds)
            SaveData();
    }

    protected override void AppQuitting() => SaveData();

    protected override void Destroyed() => SaveData();

    /// <summary>
    /// A worth of 1,000,000 at an even temper (1) grows by 500. The cast drops fractions, so 1,000
    /// would give 0 and is lifted to 1.
    /// </summary>
    public static int ComputeGrowthRate(long netWorth, CompetitorPersonality personality) =>
        Math.Max(1, (int)(netWorth * GrowthShare * TemperOf(personality).Growth));

    public static float ComputeVolatility(CompetitorPersonality personality) => TemperOf(personality).Volatility;

    public void ResetData()
    {
        Prefs.Delete(saveKey);
        GenerateCompetitors();
        SaveData();
    }

    private static (float Growth, float Volatility) TemperOf(CompetitorPersonality personality) =>
        personality switch
        {
            CompetitorPersonality.Aggressive => (1.4f, 0.35f),
            CompetitorPersonality.Conservative => (0.7f, 0.12f),
            CompetitorPersonality.Reckless => (1.2f, 0.6f),
            _ => (1, 0.25f),
        };

    private void GenerateCompetitors()
    {
        // Both sources are lazy; the list runs them once, so the random worths are drawn a single
        // time.
        _allCompetitors = [.. UsesRegistryMode ? NamedRivals() : NamelessRivals()];
        CreatePlayerCompetitor();
        UpdateRankings();
    }

    /// <summary>
    /// Needs the registry, which UsesRegistryMode has checked. The worth is bound once, so the
    /// growth rate is counted from the same draw that is stored.
    /// </summary>
    private static IEnumerable<CompetitorData> NamedRivals() =>
        from profile in CompetitorRegistry.Instance!.Profiles
        where profile.profileId.Length > 0
        let worth = profile.startingNetWorth > 0 ? profile.startingNetWorth : Chance.Range(1_000_000, 50_000_000)
        select new CompetitorData
        {
            profileId = profile.profileId,
            companyName = profile.companyName,
            ceoName = profile.GetLocalizedCeoName(),
            netWorth = worth,
            baseGrowthRate = ComputeGrowthRate(worth, profile.personality),
            volatility = ComputeVolatility(profile.personality),
        };

    private IEnumerable<CompetitorData> NamelessRivals()
    {
        // The fixed names start at 500, 450, 400, 350 and 300 million.
        for (var i = 0; i < topCompanyNames.Length; i++)
            yield return new(topCompanyNames[i], 500_000_000 - (i * 50_000_000L), 50_000, 0.1f) { logoIndex = 0 };
        // Whole division: 50 over three leagues gives 16 each, 48 in all, besides the fixed names.
        foreach (var league in _leagues)
            for (var i = 0; i < competitorsCount / _leagues.Length; i++)
                yield return CompetitorData.CreateForLeague(league.type);
    }

    /// <summary>
    /// Compares the number of rivals and their ids, leaving the player out. A changed name or
    /// starting worth in a profile doesn't discard the table.
    /// </summary>
    private static bool CacheMatchesRegistry(List<CompetitorData> table) =>
        CompetitorRegistry.Instance is { } registry
        && table.FindAll(static entry => !entry.isPlayer) is var rivals
        && rivals.Count == registry.Count
        && rivals.TrueForAll(rival => registry.GetById(rival.profileId) is not null);

    private bool LoadData()
    {
        // A missing record, an empty table and another version all fail here, before any field is
        // touched.
        if (ReadStored() is not { competitors: [_, ..] table, schemaVersion: COMPETITOR_SCHEMA_VERSION } stored)
            return false;
        if (UsesRegistryMode && !CacheMatchesRegistry(table))
            return false;
        _allCompetitors = table;
        PlayerData = table.Find(static entry => entry.isPlayer);
        if (PlayerData is null)
            CreatePlayerCompetitor();
        (_lastPlayerRank, _lastPlayerLeague) = (stored.playerRank, PlayerLeague);
        return true;
    }

    /// <summary>
    /// Broken JSON is logged and counts as nothing stored, so the start goes on with a new table.
    /// </summary>
    private LeaderboardSaveData? ReadStored()
    {
        try
        {
            return RecordJson.Read<LeaderboardSaveData>(Prefs.GetText(saveKey));
        }
        catch (JsonException failure)
        {
            Log.Error("[LeaderboardManager] Ошибка загрузки: " + failure.Message);
            return null;
        }
    }

    private void SaveData()
    {
        // Before the start-up there is only an empty table, which must not replace the stored one.
        if (PlayerData is null)
            return;
        var record = new LeaderboardSaveData
        {
            competitors = _allCompetitors,
            playerRank = _lastPlayerRank,
            schemaVersion = COMPETITOR_SCHEMA_VERSION,
        };
        Prefs.Keep(saveKey, RecordJson.Write(record));
        _lastSaveRealtime = Time.RealNow;
    }
}
