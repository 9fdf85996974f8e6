/*
 * Keeps the named rivals and finds them by id, by company name or by chance. Created builds the id
 * lookup once, so profiles must be filled before it runs; GetById won't know of later additions,
 * though the other searches read the array itself.
 */
namespace Quarnby;

/// <summary>The rivals who have a face. The first of them are introduced to the player.</summary>
public sealed class CompetitorRegistry : Manager<CompetitorRegistry>
{
    private const int DrawsForAnother = 8;

    public CompetitorProfile[] profiles = [];

    private readonly Dictionary<string, CompetitorProfile> _byId = [];

    public int Count => profiles.Length;
    public IReadOnlyList<CompetitorProfile> Profiles => profiles;

    protected override void Created()
    {
        // Profiles without an id are left out, and of two with the same id the later one is found.
        foreach (var profile in profiles.Where(static profile => profile.profileId.Length > 0))
            _byId[profile.profileId] = profile;
    }

    public CompetitorProfile? GetById(string? profileId) => profileId is null ? null : _byId.GetValueOrDefault(profileId);

    public CompetitorProfile? GetByCompanyName(string? companyName) => Array.Find(profiles, profile => profile.companyName == companyName);

    public CompetitorProfile? PickRandom() => Count == 0 ? null : Chance.Pick(profiles);

    public CompetitorProfile? PickRandomExcept(CompetitorProfile? exclude)
    {
        // Eight tries, then one last draw that may return the excluded rival. With two rivals and
        // even odds that takes nine hits running, 1 in 512. A lone rival is returned even if
        // excluded, and an empty registry gives null.
        for (var draw = 0; draw < DrawsForAnother && Count > 1; draw++)
            if (PickRandom() is var drawn && drawn != exclude)
                return drawn;
        return PickRandom();
    }
}
