/*
 * Tests the player's place among rival companies: what counts as net worth, how rank, league and
 * news follow from it, and how the table of rivals is stored. Tests that need a certain worth call
 * BeWorth, which changes the wallet and then waits for the ranking to notice. The storage tests
 * compare or spoil the table around a restart or kill.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class RankingTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static LeaderboardManager Ranking => LeaderboardManager.Instance!;
    private static IReadOnlyList<NewsItem> News => NewsFeedManager.Instance!.Items;

    public RankingTests() => _stage.Run(0.2);

    public void Dispose() => _stage.Dispose();

    /// <summary>By the money in the wallet; the ranking notices it within five seconds.</summary>
    internal static void BeWorth(Stage stage, long worth)
    {
        var wallet = PlayerWallet.Instance!;
        // Brought up to date first, because the difference is taken from it. With 50,000 in the
        // wallet and a net worth of 150,000, a wish for 800,000 sets the wallet to 700,000, as the
        // other 100,000 lies in possessions.
        Ranking.RecalculatePlayerNetWorth();
        wallet.SetMoney((int)(wallet.Money + worth - Ranking.PlayerNetWorth));
        stage.Run(5.1);
    }

    [Fact]
    public void A_newcomer_is_last_and_owns_his_money_his_rig_and_most_of_his_truck()
    {
        var truck = GarageVehicleInfo.GetData(GarageManager.Instance!.GetAllVehicles().Single())!;
        // The rig counts for 50,000 and the truck for 70 percent of its price.
        Assert.Equal(PlayerWallet.Instance!.Money + 50_000 + (long)(truck.price * 0.7f), Ranking.PlayerNetWorth);
        var last = Ranking.AllCompetitors.Count;
        Assert.Equal(last, Ranking.PlayerRank);
        // Nobody stands below the last, so the three around the player are himself and the two
        // above.
        Assert.Equal([last - 2, last - 1, last], Ranking.GetCompetitorsAroundPlayer(3).Select(static entry => entry.rank));
    }

    [Fact]
    public void A_vehicle_for_chips_makes_nobody_richer()
    {
        var (garage, worth) = (GarageManager.Instance!, Ranking.PlayerNetWorth);
        Assert.NotNull(garage.DeliverPaidVehicle(garage.GetVehicleData("classic_pickup"), out _));
        // Done by hand, so the equal worth cannot come from a ranking that has not looked yet.
        Ranking.RecalculatePlayerNetWorth();
        Assert.Equal(worth, Ranking.PlayerNetWorth);
    }

    [Fact]
    public void Leagues_begin_at_their_bounds_and_a_fall_takes_the_price_but_not_the_rigs()
    {
        // Whatever the limit holds beyond the 2 rigs expected at the start is added to each
        // expectation.
        var extra = OilRigLimitManager.Instance!.MaxRigCount - 2;
        // The order matters: the fall to 750,000 comes last, to show that the bonus goes back to 0
        // while the limit of 15 rigs stays.
        foreach (var (worth, bonus, rigs) in new[] { (1_499_999, 0, 2), (1_500_000, 5, 5), (15_000_000, 15, 15), (750_000, 0, 15) })
        {
            BeWorth(_stage, worth);
            Assert.Equal((bonus, rigs + extra), ((int)OilPriceManager.Instance!.GetLeagueBonus(), OilRigLimitManager.Instance.MaxRigCount));
        }
        // 750,000 is half of the next bound, 1,500,000.
        Assert.Equal(0.5f, Ranking.GetProgressToNextLeague());
    }

    [Fact]
    public void A_change_of_place_names_the_new_neighbour()
    {
        // The rise is reported under trophy and the fall under rival. The second step needs the
        // first, as it falls from the ninth place to the eleventh.
        BeWorth(_stage, 800_000);
        Assert.Equal((9, "Saltwind Pumps"), (Ranking.PlayerRank, News.Last(static item => item.iconKey == "trophy").sourceId));
        BeWorth(_stage, 300_000);
        Assert.Equal((11, "Tin Kettle Crude"), (Ranking.PlayerRank, News.Last(static item => item.iconKey == "rival").sourceId));
    }

    [Fact]
    public void A_league_is_announced_once_and_kept_through_a_power_failure()
    {
        BeWorth(_stage, 1_500_000);
        // The test asks for no save before the kill. The 6 seconds outlast the ranking's five, so
        // a second announcement would have shown by then.
        _stage.Kill();
        _stage.Run(6);
        Assert.Equal(
            (LeagueType.RegionalPlayers, LeagueType.RegionalPlayers),
            (Ranking.PlayerLeague, OilRigLimitManager.Instance!.PeakLeague)
        );
        Assert.Single(News, static item => item.title == "New league: Regional players");
        Assert.DoesNotContain(News, static item => item.iconKey == "crisis");
    }

    [Fact]
    public void Rivals_move_every_minute_and_are_found_as_they_were_left()
    {
        var start = Worths();
        _stage.Run(60);
        var moved = Worths();
        // In a minute each rival moves by at least 1 and at most a thousandth of his worth.
        Assert.All(start.Zip(moved), static pair => Assert.InRange(Math.Abs(pair.Second - pair.First), 1, pair.First / 1000));
        _stage.Restart();
        Assert.Equal(moved, Worths());

        // Copied into an array, so the first figures stay as they were while the game runs on.
        static long[] Worths() => [.. Ranking.AllCompetitors.Where(static entry => !entry.isPlayer).Select(static entry => entry.netWorth)];
    }

    /// <summary>
    /// The table is spoiled in three ways: another schema version, a profile id that does not fit,
    /// and text that is no longer valid JSON. Only the last is expected to log an error.
    /// </summary>
    [Theory]
    [InlineData("\"schemaVersion\":3", "\"schemaVersion\":2")]
    [InlineData("\"kettle\"", "\"nobody\"")]
    [InlineData("{\"competitors\"", "{{")]
    public void A_stored_table_that_does_not_fit_is_made_anew(string good, string bad)
    {
        if (bad == "{{")
            _stage.ExpectError("[LeaderboardManager] Ошибка загрузки");
        // The 5,000 marks the stored table: if that were read back, the value would return, while
        // a new table gives 40,000,000. It would also return if the replacement found nothing to
        // spoil.
        Ranking.GetCompetitorByProfileId("orvane")!.netWorth = 5000;
        Ranking.ForceUpdate();
        Prefs.SetText(Ranking.saveKey, Prefs.GetText(Ranking.saveKey).Replace(good, bad));
        Prefs.Flush();
        _stage.Kill();
        Assert.Equal(40_000_000, Ranking.GetCompetitorByProfileId("orvane")!.netWorth);
    }

    [Fact]
    public void Without_profiles_chance_fills_the_table_and_the_richest_take_the_names()
    {
        Ranking.useOnlyRegistryCompetitors = false;
        Ranking.ResetData();
        // The injector already there is removed first, so that the new one gives out the names
        // over the table filled by chance.
        NamedCompetitorInjector.Instance!.Destroy();
        _stage.Run(0.1);
        var injector = CompetitorRegistry.Instance!.Add<NamedCompetitorInjector>();
        _stage.Run(0.2);
        Assert.Equal((5 + 48 + 1, 8), (Ranking.AllCompetitors.Count, injector.ProfileToCompetitor.Count));
        Assert.Equal(260_000, Ranking.AllCompetitors.Single(static entry => entry.companyName == "Dustwell Brothers").netWorth);
    }
}
