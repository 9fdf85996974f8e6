/*
 * Plays the world boards from the server's answers to the window, the banners, the passport and
 * the news. Most tests start with OnBoards, put scores on the server through rivals or the game's
 * own service, and run the stage until they have arrived. Run takes seconds and RunFrames single
 * frames, and both matter: the tests of lost sums and of news depend on where the intervals end.
 */
using Quarnby.Staging;
using Quarnby.Wire;
using static Quarnby.Tests.BoardPlay;

namespace Quarnby.Tests;

public sealed class WorldBoardTests
{
    private static GlobalLeaderboardPanelUI Panel => GlobalLeaderboardPanelUI.Instance!;

    [Fact]
    public void Two_games_see_each_other_in_the_rating_and_on_a_banner()
    {
        using var stage = OnBoards();
        // Vera plays a game of her own on the same server. What stands inside vera.Do reads her
        // singletons, and what stands outside reads those of the first game.
        var vera = stage.Meeting.AddPlayer();
        Found("Basin Oil", 4000, barrels: 30);
        vera.Do(static () => Found("Vera & Co", 9000, barrels: 10));
        stage.Run(23);

        stage.OpenApp("App world");
        stage.Run(0.3);
        // Vera leads by money, 9000 to 4000. The banner further down counts barrels, 30 to 10, so
        // there the order is reversed.
        Assert.Equal(["Vera & Co", "Basin Oil"], NamesOn(Panel.Node));
        Assert.Equal($"${PlayerWallet.Instance!.LifetimeEarned:N0}", Panel.rows[1].netWorthText.Text);
        // The second row is this game's own and has the player's colour.
        Assert.Equal([Panel.rows[0].normalColor, Panel.rows[0].playerColor], Panel.rows.Select(static row => row.background.Color));
        vera.Do(static hers =>
        {
            hers.OpenApp("App world", byGamepad: true);
            hers.Press(Key.GamepadRightShoulder);
            hers.Run(0.3);
            Assert.Equal(1, Panel.tabs.Selected);
            Assert.Equal(["Vera & Co", "Basin Oil"], NamesOn(Panel.Node));
        });

        stage.Press(Key.Escape);
        var banner = BannerOf(WorldStatKind.OilSold);
        // The canvas is off while the player is away, so he must be brought there and time must
        // pass before its rows can be read.
        Assert.False(banner.canvasRoot.IsActive);
        StandBefore(banner);
        stage.Run(2);
        Assert.Equal(["Basin Oil", "Vera & Co"], NamesOn(banner.Node));
        Assert.Equal(Loc.Get("wlb_you", 1, WorldStatBoards.FormatValue(WorldStatKind.OilSold, 30)), banner.playerLineText.Text);

        (int, int) standing = default;
        Service.FetchPlayerStanding((rank, total) => standing = (rank, total));
        stage.RunFrames(4);
        Assert.Equal((2, 2), standing);
        // Vera is first of two, which the passport shows as 50; first of one gives 100 in the next
        // test.
        vera.Do(static hers =>
        {
            PassportPanelUI.Open();
            hers.Run(0.3);
            Assert.True(hers.Sees(Loc.Get("passport_global_standing", 50)));
        });
    }

    [Fact]
    public void The_only_player_has_his_standing_too()
    {
        using var stage = OnBoards();
        Found("Basin Oil", 4000, barrels: 30);
        stage.Run(23);
        PassportPanelUI.Open();
        stage.Run(0.3);
        Assert.True(stage.Sees(Loc.Get("passport_global_standing", 100)));
    }

    [Fact]
    public void A_player_below_the_best_is_added_with_his_place_and_a_read_serves_all_who_ask()
    {
        using var stage = OnBoards();
        // The rivals hold 1200 down to 100, so the 5 below comes in thirteenth.
        stage.AddRivals("oil_sold_weekly", 12, least: 100);
        Service.SubmitScore("oil_sold_weekly", 5);
        stage.RunFrames(4);
        List<IReadOnlyList<CloudLeaderboardService.GlobalEntry>?> answers = [];

        // The second request comes before the first is answered and joins its read, though it
        // wants a refresh. The third, some frames later, is served from what was kept. So all get
        // the first one's rows, three and the player's own, whatever number they asked for.
        Service.FetchBoard("oil_sold_weekly", 3, forceRefresh: false, answers.Add);
        Service.FetchBoard("oil_sold_weekly", 50, forceRefresh: true, answers.Add);
        stage.RunFrames(4);
        Service.FetchBoard("oil_sold_weekly", 2, forceRefresh: false, answers.Add);
        Assert.Equal([1, 2, 3, 13], answers[0]!.Select(static entry => entry.rank));
        Assert.Equal([answers[0], answers[0], answers[0]], answers);

        var banner = BannerOf(WorldStatKind.OilSold);
        StandBefore(banner);
        stage.Run(2);
        var rows = banner.Node.GetAllInChildren<GlobalLeaderboardRowUI>();
        // Ten best rows and the player's own make eleven. Among the first three, only the third
        // rival is a VIP.
        Assert.Equal((11, "#13"), (rows.Count, rows[^1].rankText.Text));
        Assert.Equal([false, false, true], rows.Take(3).Select(static row => row.HasVipBadge));
    }

    /// <summary>
    /// A direction mark and a line break are taken out of the name, and a swear word is starred. An
    /// empty name, a number, half a surrogate pair or broken JSON falls back to the nickname, and a
    /// "v" that is text makes no VIP. The stored rank counts from zero, so 4 becomes 5, and the
    /// score 12.9 loses its fraction.
    /// </summary>
    [Theory]
    [InlineData("""{"company":"A\u202E\nB","v":2}""", "AB", true)]
    [InlineData("""{"company":"","v":0}""", "Nick", false)]
    [InlineData("""{"company":"shit inc"}""", "**** inc", false)]
    [InlineData("""{"company":7,"v":"1"}""", "Nick", false)]
    [InlineData("""{"company":"\uD800"}""", "Nick", false)]
    [InlineData("{broken", "Nick", false)]
    public void What_another_has_stored_with_his_score_is_not_trusted(string metadata, string name, bool isVip) =>
        Assert.Equal(
            new(5, name, 12, false, isVip),
            CloudLeaderboardService.ToEntry(new("id", "Nick", 4, 12.9, metadata), isPlayer: false)
        );

    [Fact]
    public void A_sum_that_was_lost_is_sent_again_and_an_answer_for_the_other_tab_is_dropped()
    {
        using var stage = OnBoards();
        stage.AddRival("networth_weekly", 10, "Weekly only");
        stage.Run(1);
        ServerLink.Faults.Cut();
        // With 30 seconds between submissions, the sum is still missing after the 28.2 that pass
        // before the first look at the window. The 3 seconds after it go beyond the interval, and
        // the sum is sent again.
        Service.submitIntervalSeconds = 30;
        PlayerWallet.Instance!.AddMoney(500);
        stage.Run(28);
        Panel.Open();
        stage.Run(0.2);
        Assert.Equal(["Weekly only"], NamesOn(Panel.Node));

        stage.Run(3);
        // The weekly answer takes longer than the other while the player is not among its rows.
        Service.fetchLimit = 1;
        // The leader takes the single row that is fetched, which leaves the player outside it.
        stage.AddRival("networth_weekly", 1e9, "Leader");
        Panel.Close();
        Panel.Open();
        // No frame runs between opening and changing the tab, so the weekly answer is still on its
        // way. If it were shown, the row would have the leader's sum.
        Panel.ShowAllTime();
        stage.Run(0.2);
        Assert.Equal($"${PlayerWallet.Instance.LifetimeEarned:N0}", Assert.Single(Panel.rows).netWorthText.Text);
    }

    [Fact]
    public void Being_passed_is_news_once_in_ten_minutes()
    {
        using var stage = OnBoards();
        var watcher = Scenes.Find<CloudRivalsWatcher>()!;
        (watcher.checkIntervalSeconds, watcher.minNewsIntervalSeconds) = (60, 100);
        stage.AddRival("networth_weekly", 5000, "Old hand");
        Service.SubmitScore("networth_weekly", 1000);
        stage.Run(46);

        // 2000 passes the player's 1000 and moves him from place 2 to 3, which is the first news.
        // The bracket in the name has to come out replaced, so that it can't open a tag.
        stage.AddRival("networth_weekly", 2000, "<b>Upstart");
        stage.Run(60);
        stage.AddRival("networth_weekly", 3000, "Unreported");
        stage.Run(60);
        // 4000 beats both newcomers, 120 seconds after the first news. Only "Unreported", the
        // better of the two, is named, with the new place 2.
        Service.SubmitScore("networth_weekly", 4000);
        stage.Run(60);

        var race = Loc.Get("news_board_weekly");
        Assert.Equal(
            [Loc.Get("news_rival_overtaken_world_body", "‹b>Upstart", race, 3), Loc.Get("news_rival_overtook_body", "Unreported", 2, race)],
            NewsFeedManager
                .Instance!.Items.Where(item => item.body.Contains(race))
                .OrderBy(static item => item.id)
                .Select(static item => item.body)
        );
    }

    [Fact]
    public void Without_a_server_window_and_banner_say_so_and_banners_follow_the_language()
    {
        using var stage = Stage.NewGame();
        var banner = BannerOf(WorldStatKind.PortTrips);
        StandBefore(banner);
        stage.Run(2);
        Panel.Open();

        Assert.All([banner.statusText, Panel.statusText], static status => Assert.Equal(Loc.Get("global_lb_offline"), status.Text));
        // The own count comes from this game's statistics, so it is shown without a server, and at
        // once.
        PlayerLifetimeStats.Instance!.Add(WorldStatKind.PortTrips, 3);
        Assert.Equal((true, "3"), (banner.ownCountText.IsActiveAndEnabled, banner.ownCountText.Text));

        LocalizationManager.Instance!.SetLanguage("de");
        // The text of the open banner and the title of one that nobody stands before must both
        // have changed by then.
        stage.Run(0.6);
        Assert.Equal(Loc.Get("global_lb_offline"), banner.statusText.Text);
        Assert.Equal(Loc.Get("wlb_title_oil_sold"), BannerOf(WorldStatKind.OilSold).titleText.Text);
    }

    /// <summary>
    /// Unlocks the boards, then founds the company at no cost, so that the money earned stays
    /// whole. Money feeds the rating and barrels the oil banner.
    /// </summary>
    private static void Found(string company, int earned, int barrels)
    {
        SystemUnlockManager.Instance!.DebugUnlock(SystemUnlockManager.Leaderboard);
        CompanyManager.Instance!.RegisterCompanyPaid(company, 0);
        PlayerWallet.Instance!.AddMoney(earned);
        PlayerLifetimeStats.Instance!.Add(WorldStatKind.OilSold, barrels);
    }
}
