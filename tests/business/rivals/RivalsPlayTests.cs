/*
 * Plays the ranking, the rivals' news and the league change in a new game for each test. A test
 * moves the player's worth through the wallet or lets days pass, runs the stage so that managers
 * and windows catch up, then reads the panel, the feed or the visible text. The static shortcuts
 * look up the current instance on each use, so they also serve after a restart.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class RivalsPlayTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static LeaderboardManager Ranking => LeaderboardManager.Instance!;
    private static LeaderboardPanelUI Panel => LeaderboardPanelUI.Instance!;
    private static NewsFeedManager Feed => NewsFeedManager.Instance!;

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_next_league_is_reached_once_with_the_ranking_open_or_opening(bool isOpenBefore)
    {
        // Counts only moves to a higher league, so a second promotion raised by opening the window
        // would give 2 and fail.
        var promotions = 0;
        Ranking.OnLeagueChanged.Join((old, now) => promotions += now > old ? 1 : 0);
        if (isOpenBefore)
            _stage.Tap("RankChip");
        PlayerWallet.Instance!.AddMoney(1_400_000);
        if (!isOpenBefore)
            _stage.Tap("RankChip");
        _stage.Run(5.1);

        Assert.Equal((1, "#8", "Regional players"), (promotions, Panel.playerRankText.Text, Panel.playerLeagueText.Text));
        // Places count from 1 and rows from 0, so place #8 is the row at index 7.
        Assert.Equal(
            (Ranking.AllCompetitors.Count, 7),
            (Panel.rows.Count, Panel.rows.ToList().FindIndex(static row => row.playerIndicator.IsActive))
        );
        Assert.Contains("$15.00M", Panel.nextLeagueText.Text);
        Assert.Equal($"Up to {OilRigLimitManager.Instance!.MaxRigCount} rigs, oil +5%", Panel.playerLeagueRewardText.Text);
    }

    [Fact]
    public void A_gamepad_gets_from_the_phone_through_the_passport_to_the_ranking_and_out()
    {
        _stage.OpenApp(PhonePanelUI.Instance!.passportApp.Node.Name, true);
        _stage.SelectByGamepad(Scenes.FindAll<PassportStatCardUI>().Single(static card => card.Id == PassportStats.NetWorth).button);
        _stage.Press(Key.GamepadSouth);
        _stage.Run(0.3);
        Assert.Equal((false, true), (PassportPanelUI.Instance!.IsOpen, Panel.IsOpen));
        _stage.Press(Key.GamepadEast);
        _stage.Run(0.3);
        Assert.Null(Modal.Topmost);
    }

    [Fact]
    public void Overtaking_shows_beside_the_chip_and_goes_again()
    {
        // A worth of 300,000 puts the player at #11, just past Dustwell Brothers; the note about
        // it must be gone five seconds later.
        RankingTests.BeWorth(_stage, 300_000);
        Assert.True(_stage.Sees("Dustwell Brothers falls behind") && _stage.Sees("#11") && _stage.Sees("$300K"));
        _stage.Run(5);
        Assert.False(_stage.Sees("Dustwell Brothers falls behind"));
    }

    [Fact]
    public void Being_overtaken_is_told_once_by_whom_and_which_place_is_left()
    {
        RankingTests.BeWorth(_stage, 300_000);
        _stage.Run(5);
        // Spending 100,000 takes the worth from 300,000 to 200,000 and the place from #11 back to
        // #12.
        Assert.True(PlayerWallet.Instance!.TrySpendMoney(100_000));
        _stage.RunUntil(() => _stage.Sees("Now ahead: Dustwell Brothers"), within: 6);
        _stage.Run(1);
        Assert.Equal(("Now ahead: Dustwell Brothers. Your place: #12.", false), (Feed.Items[^1].body, _stage.Sees("NewsToast")));
    }

    [Fact]
    public void The_player_is_listed_by_his_own_name_and_then_by_his_company_s()
    {
        Panel.Open();
        // Index 11 is place #12, where a new game puts the player.
        Assert.Equal(SaveManager.Instance!.CurrentData!.playerName, Panel.rows[11].companyNameText.Text);
        Assert.True(CompanyManager.Instance!.RegisterCompany("Mirage Wells", 0));
        // The panel is already open, so the new name is brought in by an explicit refresh.
        Panel.Refresh();
        Assert.Equal(("Mirage Wells", false), (Panel.rows[11].companyNameText.Text, Panel.rows[11].logoImage.IsEnabled));
    }

    [Fact]
    public void Three_rivals_introduce_themselves_once()
    {
        // The second pass adds the broadcaster again after a restart and must find the same list,
        // so introductions already given may not be repeated.
        for (var start = 0; start < 2; start++)
        {
            CompetitorRegistry.Instance!.Add<CompetitorIntroBroadcaster>();
            _stage.Run(6);
            Assert.Equal(
                ["", "orvane", "dustwell", "jackal"],
                Feed.Items.Where(static i => i.iconKey == "rival").Select(static i => i.sourceId)
            );
            _stage.Restart();
        }
        Assert.StartsWith("Zhanna Korzh: “", Feed.Items.Single(static item => item.sourceId == "jackal").body);
    }

    [Fact]
    public void A_rival_s_deed_moves_his_worth_as_the_news_say_and_never_is_it_the_same_one_twice()
    {
        CompetitorActionEngine.Instance!.actionChancePerDay = 1;
        var last = "";
        for (var day = 0; day < 12; day++)
        {
            // The worths are copied before the day is skipped, because the change is measured
            // against them afterwards.
            var before = Ranking.AllCompetitors.ToDictionary(static entry => entry.profileId, static entry => entry.netWorth);
            GameTimeManager.Instance!.SkipHours(24, notifyDays: true);
            _stage.Run(0.2);
            var deed = Feed.Items.Last(static item => CompetitorRegistry.Instance!.GetById(item.sourceId) is not null);
            var rival = Ranking.GetCompetitorByProfileId(deed.sourceId)!;
            var change = rival.netWorth - before[deed.sourceId];
            // Arguments are evaluated from left to right: the old value of last is passed before
            // the assignment replaces it, so two deeds running by one rival fail.
            Assert.NotEqual(last, last = deed.sourceId);
            Assert.Equal(deed.iconKey == "crisis", change < 0);
            // A fall of 25,000 must read " 25k$" in the text, without a sign. A rival who stands
            // at exactly 1000 is excused from this comparison.
            Assert.True(rival.netWorth == 1000 || deed.body.Contains($" {Math.Abs(change) / 1000}k$"), deed.body);
            Assert.EndsWith("” — " + rival.ceoName, deed.body);
        }
    }

    [Fact]
    public void Every_saying_and_every_league_has_its_words()
    {
        Assert.All(
            CompetitorRegistry.Instance!.Profiles.SelectMany(static rival => rival.catchphraseKeys),
            static key => Assert.True(Loc.Has(key))
        );
        Assert.All(
            LeagueInfo.CreateDefaultLeagues(),
            static league => Assert.Equal(league.displayName, Loc.Get(LeagueInfo.NameKeyOf(league.type)))
        );
    }
}
