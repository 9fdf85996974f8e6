/*
 * Puts the rivals into the game: one node gets the registry with the table from Profiles and three
 * more components, another gets the leaderboard with its pace. Each line of the table goes through
 * Rival, which derives the portrait, logo, phrase keys and first league from the few values given.
 * The id ties a rival to its look in RivalLooks and to its phrase keys, so a new id must be
 * carried over there too.
 */
using static Quarnby.CompetitorPersonality;

namespace Quarnby.Content;

/// <summary>
/// Eleven, so that they fill the ranking's window together with the player. The first three are introduced. One more or
/// less, or another id, and every device begins its table anew.
/// </summary>
internal static class Rivals
{
    /// <summary>
    /// Each rival has this many phrase keys, numbered from 1: for kettle they run from
    /// rival_kettle_phrase_1 to rival_kettle_phrase_3.
    /// </summary>
    private const int Sayings = 3;

    [JoinsGame]
    private static void AddTo(Scene scene)
    {
        scene
            .Add("Rivals")
            .Add<CompetitorRegistry>(static registry => registry.profiles = Profiles())
            .Add<NamedCompetitorInjector>()
            .Add<CompetitorActionEngine>()
            .Add<CompetitorIntroBroadcaster>();
        // By the world's own clock; any faster, and the leaders would gain more than all rigs can earn.
        scene
            .Add("LeaderboardManager")
            .Add<LeaderboardManager>(static r => r.gameHoursPerSecond = 1 / GameTimeManager.REAL_SECONDS_PER_HOUR);
    }

    private static CompetitorProfile[] Profiles() =>
        [
            Rival("orvane", "Orvane Crown Oil", "Augusta Orvane", Conservative, 40_000_000, "#C9A227", "crown"),
            Rival("dustwell", "Dustwell Brothers", "Grisha Dustwell", Conservative, 260_000, "#B5793F", "barrel"),
            Rival("jackal", "Red Jackal Drilling", "Zhanna Korzh", Aggressive, 1_800_000, "#D9483B", "flash"),
            Rival("kettle", "Tin Kettle Crude", "Foma Lutik", Aggressive, 420_000, "#8FA3AD", "canister"),
            Rival("saltwind", "Saltwind Pumps", "Aigul Terem", Conservative, 700_000, "#4FB3BF", "water"),
            Rival("seventh", "Seventh Hole Co.", "Rico Balmas", Reckless, 1_100_000, "#F08A24", "chip"),
            Rival("velmar", "Velmar & Daughters", "Irma Velmar", Cunning, 3_200_000, "#9A62C9", "key"),
            Rival("northbeam", "Northbeam Tar", "Olaf Grimsund", Conservative, 5_500_000, "#3F7FD1", "star"),
            Rival("mirage", "Mirage Wells", "Samir al-Dahri", Cunning, 9_000_000, "#2FA37A", "sun"),
            Rival("blazko", "Blazko Gushers", "Tosha Blazko", Reckless, 15_500_000, "#E0568A", "fire"),
            Rival("ironmoor", "Ironmoor Basin", "Viktor Halden", Aggressive, 24_000_000, "#6B7785", "shield"),
        ];

    /// <summary>
    /// The portrait is a function, so the picture is asked for only when something calls it, while
    /// the logo is made at once from the icon and the brand's colour. The league is worked out from
    /// the starting worth, so the table cannot set the two at odds.
    /// </summary>
    private static CompetitorProfile Rival(
        string id,
        string company,
        string chief,
        CompetitorPersonality kind,
        long worth,
        string color,
        string logo
    ) =>
        new()
        {
            profileId = id,
            companyName = company,
            ceoName = chief,
            portrait = () => Pictures.Of(FigureKinds.Human, RivalLooks.ById[id], Photo.Portrait),
            logoSprite = Icons.Get(logo).OnDisc(Color.Hex(color)),
            brandColor = Color.Hex(color),
            personality = kind,
            catchphraseKeys = [.. Enumerable.Range(1, Sayings).Select(number => $"rival_{id}_phrase_{number}")],
            startingNetWorth = worth,
            startingLeague = LeagueInfo.GetLeagueByNetWorth(worth),
        };
}
