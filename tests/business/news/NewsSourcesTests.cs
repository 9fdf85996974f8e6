/*
 * Checks which events in the game become news, with what text and importance. The tests cause an
 * event through its manager or raise it by hand, let the stage run where the news needs time, and
 * read the feed's items. Several also restart or repeat the event to show that nothing is told
 * twice.
 */
using Quarnby.Staging;
using static Quarnby.Tests.StaffSetup;

namespace Quarnby.Tests;

public sealed class NewsSourcesTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static IReadOnlyList<NewsItem> News => NewsFeedManager.Instance!.Items;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_payday_is_one_item_and_loading_repeats_nothing()
    {
        BuildOffice(_stage);
        HireReadyDriver("driver_01");
        GasStationBusinessManager.Instance!.LoadFromSave(new() { owned = true, operatorHired = true });
        Payday();
        _stage.Run(6);
        Assert.Single(News, static item => item.title.StartsWith("New on the team"));
        // Salaries, drivers' income and the station's result must share one item; Assert.Single
        // fails if payday posts a second one.
        Assert.Equal(
            "Salaries: −$900 • Drivers’ income: +$500 • Fuel station: −$5,800",
            Assert.Single(News, static item => item.title.StartsWith("Morning")).body
        );

        var told = News.Select(static item => item.title).ToList();
        _stage.Restart();
        _stage.Run(6);
        // Comparing the whole list of titles catches a repeated item as well as a lost or
        // reordered one.
        Assert.Equal(told, News.Select(static item => item.title));
    }

    /// <summary>
    /// The fuel decides the text: an empty rig has to be fuelled and started, one with 40 only
    /// started.
    /// </summary>
    [Theory]
    [InlineData(0, "Fuel it and start it")]
    [InlineData(40, "It has fuel but isn’t running yet")]
    public void A_new_rig_that_waits_to_be_started_pops_up_and_has_a_row(float fuel, string body)
    {
        _stage.Run(0.1);
        var rig = OilRigController.All[0];
        rig.LoadFromSave(
            new()
            {
                rigId = rig.Node.Name,
                currentFuel = fuel,
                currentCondition = 100,
            }
        );
        // The rig is already there, so the event is raised by hand in place of building one.
        DrillingSiteController.OnRigBuilt.Raise(DrillingSiteController.All[0], rig);
        Assert.Equal((NewsImportance.High, true), (News[^1].Importance, News[^1].body.StartsWith(body)));
        Assert.Contains(
            Scenes.Find<ConstructionHudWidget>()!.Entries,
            row => row is OilProductionHudEntry { TrackedRig: var shown } && shown == rig
        );
    }

    [Fact]
    public void A_surge_is_listed_with_its_price_and_pops_up_once()
    {
        for (var surge = 0; surge < 2; surge++)
        {
            Assert.True(OilPriceManager.Instance!.ForceHighDemand(1, 2, fromAd: false));
            // The surge lasts one second, so two seconds take in both its start and its end.
            _stage.Run(2);
        }
        // Each surge gives four items: demand and price as it starts, then both again as it ends.
        // Only the demand item at the start is of high importance, so it alone pops up.
        Assert.Equal(
            "demand High, price Normal, demand Low, price Normal, demand High, price Normal, demand Low, price Normal",
            string.Join(", ", News.Where(static i => i.Category == NewsCategory.Market).Select(static i => $"{i.iconKey} {i.Importance}"))
        );
    }

    [Fact]
    public void A_price_is_compared_with_the_one_that_the_news_told_last()
    {
        var before = OilPriceManager.Instance!.GetCurrentPricePerUnit();
        for (var surge = 0; surge < 3; surge++)
        {
            // It rises by 30%, and falls back by 23%, which is no news.
            OilPriceManager.Instance.ForceHighDemand(1, 1.3f, fromAd: false);
            _stage.Run(2);
        }
        // The first surge goes from 100% to 130% and is told. The later ones reach the same 130%,
        // which is no rise against the last report, so a single item remains.
        Assert.Equal($"Up 30% since the last report (${before}).", Assert.Single(News, static item => item.iconKey == "price").body);
    }

    [Fact]
    public void An_own_sale_is_listed_and_not_unread_but_a_hire_and_a_finished_city_order_are()
    {
        _stage.Run(0.1);
        OilRefineryTerminal.OnSold.Raise(4, 3000);
        // The sale is in the list, yet the unread count stays at zero.
        Assert.Equal(("A sale of $3,000", 0), (News[^1].title, NewsFeedManager.Instance!.UnreadCount));
        StaffManager.Instance!.OnStaffHired.Raise(new());
        CityDevelopmentManager.Instance!.OnOrderCompleted.Raise(new());
        // The hire and the order add one each; the sale still adds nothing.
        Assert.Equal(2, NewsFeedManager.Instance.UnreadCount);
    }

    [Fact]
    public void The_city_s_rewards_are_announced_once_in_a_game()
    {
        SystemUnlockManager.Instance!.DebugUnlock("city_staff");
        SystemUnlockManager.Instance.DebugUnlock("city_truck");
        _stage.Run(0.1);
        _stage.Restart();
        _stage.Run(0.1);
        // Both unlocks are announced in their order, and the restart in between must not add them
        // again.
        Assert.Equal(
            ["staff", "vehicle"],
            News.Where(static item => item.title.StartsWith("The city’s reward")).Select(static item => item.iconKey)
        );
    }
}
