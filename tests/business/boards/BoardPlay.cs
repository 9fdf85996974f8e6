/*
 * Shared steps for tests of the world leaderboards: start an online game, put the player before a
 * banner, read the names on a board and add rivals. Rivals are bare links to the meeting's server,
 * so they put scores on the boards without a game of their own.
 */
using Quarnby.Staging;
using Quarnby.Wire;

namespace Quarnby.Tests;

internal static class BoardPlay
{
    public static CloudLeaderboardService Service => CloudLeaderboardService.Instance!;

    public static Stage OnBoards(bool draw = false)
    {
        var stage = Stage.NewGame(online: true, draw: draw);
        // Service is looked up anew in each pass, and tests may use the boards as soon as this
        // returns.
        stage.RunUntil(static () => Service.IsAvailable);
        return stage;
    }

    public static WorldLeaderboardBannerUI BannerOf(WorldStatKind stat) =>
        Scenes.Find<WorldLeaderboardBannerUI>(fits: banner => banner.Stat == stat)!;

    /// <summary>
    /// The spot is in the banner's own space, so it follows the banner's rotation; the added 180
    /// degrees turn the player to face it.
    /// </summary>
    public static void StandBefore(WorldLeaderboardBannerUI banner, float metres = 5) =>
        ApartmentInteriorLoader.Instance!.TeleportPlayer(banner.Node.ToWorld(new(0, 0.5f, metres)), Maths.Yaw(banner.Node.Angles.Y + 180));

    public static string[] NamesOn(Node board) =>
        [.. board.GetAllInChildren<GlobalLeaderboardRowUI>().Select(static row => row.nameText.Text)];

    /// <summary>Another installation with a score.</summary>
    public static BareLink AddRival(this Stage stage, string board, double score, string company, bool isVip = false)
    {
        var rival = stage.Meeting.Server.Link();
        rival.Ask(new AddScore(board, score, CloudLeaderboardService.BuildMetadata(company, isVip)));
        return rival;
    }

    /// <summary>"Rival 1" leads, and the last has <paramref name="least"/>.</summary>
    public static void AddRivals(this Stage stage, string board, int count, long least)
    {
        // With count 12 and least 100, place 1 gets 1200 and place 12 gets 100. Every third rival
        // is a VIP.
        for (var place = 1; place <= count; place++)
            stage.AddRival(board, least * (count + 1 - place), $"Rival {place}", isVip: place % 3 == 0);
    }
}
