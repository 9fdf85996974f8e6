/*
 * Links registry profiles to entries of the ranking once both managers exist. In registry mode the
 * entries already carry profile ids and are only looked up; otherwise Inject writes the profiles
 * over the richest rivals and has the table ranked and stored again. Either way the map is filled
 * before OnInjectionCompleted is raised.
 */
namespace Quarnby;

/// <summary>Finds each named rival's entry. In a table that chance has made, the richest entries take their names.</summary>
public sealed class NamedCompetitorInjector : Manager<NamedCompetitorInjector>
{
    public int topCount = 8;

    /// <summary>
    /// Not raised when the run ends in a warning, so a listener can't count on it.
    /// </summary>
    public Signal OnInjectionCompleted { get; } = new();

    private readonly Dictionary<string, CompetitorData> _profileToCompetitor = [];

    public IReadOnlyDictionary<string, CompetitorData> ProfileToCompetitor => _profileToCompetitor;

    protected override void Started() => Run(InjectWhenReady());

    public CompetitorData? GetCompetitorByProfileId(string? profileId) => _profileToCompetitor.GetValueOrDefault(profileId ?? "");

    private IEnumerator<Wait> InjectWhenReady()
    {
        yield return Wait.Until(static () => LeaderboardManager.Instance is not null && CompetitorRegistry.Instance is not null);
        yield return Wait.Frames(2);
        // Either may have gone during the two frames, so both are asked for again.
        if ((LeaderboardManager.Instance, CompetitorRegistry.Instance) is not ({ } ranking, { } registry))
            Log.Warning("[NamedCompetitorInjector] Registry или Leaderboard отсутствуют.");
        else if (ranking.UsesRegistryMode)
            Find(ranking, registry);
        else if (registry.Count == 0)
            Log.Warning("[NamedCompetitorInjector] В реестре пусто.");
        else if (ranking.AllCompetitors.Count == 0)
            Log.Warning("[NamedCompetitorInjector] AllCompetitors пуст — рано вызывать Inject.");
        else
            Inject(ranking, registry);
    }

    private void Find(LeaderboardManager ranking, CompetitorRegistry registry)
    {
        // A profile without an entry is left out of the map.
        foreach (var profile in registry.Profiles)
            if (ranking.GetCompetitorByProfileId(profile.profileId) is { } entry)
                _profileToCompetitor[profile.profileId] = entry;
        OnInjectionCompleted.Raise();
    }

    private void Inject(LeaderboardManager ranking, CompetitorRegistry registry)
    {
        // The whole table is taken first, so that leaving out the player still yields topCount
        // rivals. It is a sorted copy, which new worths don't reorder during the loop.
        var richest = ranking.GetTopCompetitors(int.MaxValue).Where(static entry => !entry.isPlayer).Take(topCount);
        // Zip ends with the shorter side: 12 profiles against 8 entries name 8 rivals.
        foreach (var (profile, entry) in registry.Profiles.Zip(richest))
        {
            // Without a starting worth in the profile, the entry keeps its own.
            if (profile.startingNetWorth > 0)
                entry.netWorth = profile.startingNetWorth;
            (entry.companyName, entry.ceoName) = (profile.companyName, profile.ceoName);
            _profileToCompetitor[profile.profileId] = entry;
        }
        // Ranks and leagues must follow the new worths before listeners read them.
        ranking.ForceUpdate();
        OnInjectionCompleted.Raise();
    }
}
