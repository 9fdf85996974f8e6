using static Quarnby.AnalyticsParam;

namespace Quarnby.Tests;

public sealed class AnalyticsTests : IDisposable
{
    private readonly Run _run = new(withGame: true);

    public void Dispose() => _run.Dispose();

    [Fact]
    public void A_slow_service_gets_the_newest_events_in_order_and_each_property_once()
    {
        var check = new TaskCompletionSource<int>();
        AnalyticsManager.Instance!.service = new AnalyticsFile { Check = check.Task };
        for (var i = 1; i <= 130; i++)
            AnalyticsManager.Track("step", Of("n", i), Of("odd", i % 2 == 1), Of("text", new string('a', 150)));
        AnalyticsManager.SetProperty("name", new string('b', 50));
        Run.Frames(5);
        Assert.Empty(Tracked.Lines());

        check.SetResult(0);
        Run.Frames(1);
        AnalyticsManager.SetProperty("name", new string('b', 40));
        Assert.Equal(Enumerable.Range(3, 128).Select(n => $"{n}"), Tracked.Values("step", "n"));
        Assert.Equal(("1", 100), (Tracked.Values("step", "odd")[0], Tracked.Values("step", "text")[0].Length));
        Assert.Equal(new string('b', 36), (string?)Assert.Single(Tracked.Lines(), line => (string?)line["property"] == "name")["value"]);
    }

    [Fact]
    public void A_service_that_refuses_gets_nothing()
    {
        _run.ExpectError("failed to start");
        AnalyticsManager.Instance!.service = new AnalyticsFile { Check = Task.FromResult(3) };
        Run.Frames(2);
        AnalyticsManager.Track("step");
        Assert.Empty(Tracked.Lines());
    }

    [Fact]
    public void The_files_never_outgrow_their_limit()
    {
        Run.Frames(1);
        var wide = Enumerable.Range(0, 25).Select(i => Of($"p{i}", new string('a', 100))).ToArray();
        for (var i = 0; i < 1000; i++)
            AnalyticsManager.Track("step", [Of("n", i), .. wide]);
        var files = new DirectoryInfo(DataFolder.Path).GetFiles("analytics*");
        Assert.Equal(2, files.Length);
        Assert.All(files, file => Assert.InRange(file.Length, 1, AnalyticsFile.MaxBytes));
        Assert.Equal("999", Tracked.Values("step", "n")[^1]);
    }

    [Theory]
    [InlineData("flow take", "sale 300")]
    [InlineData("take flow", "other 300")]
    [InlineData("flow 0.02 take_now", "other 300")]
    [InlineData("book 1 flow", "sale 300")]
    [InlineData("book flow flow", "sale 300, other 300")]
    [InlineData("book 3 flow", "sale 300, other 300")]
    [InlineData("flow 7 book", "sale 300")]
    [InlineData("flow 14 book", "other 300, sale 300")]
    [InlineData("flow take flow book", "sale 600")]
    [InlineData("chips", "casino 300")]
    public void Wallet_and_feature_may_report_in_any_order(string steps, string booked)
    {
        foreach (var step in steps.Split(' '))
            if (step is "flow" or "chips")
                EconomyAnalytics.RecordFlow(step == "flow" ? EconomyAnalytics.Money : EconomyAnalytics.Chips, 300);
            else if (step is "take" or "take_now")
                EconomyAnalytics.EarnPending("sale", "oil", thisFrameOnly: step == "take_now");
            else if (step == "book")
                EconomyAnalytics.Earn("sale", "oil", EconomyAnalytics.Money, 300);
            else
                Run.Frames((int)(decimal.Parse(step, System.Globalization.CultureInfo.InvariantCulture) * 50));
        Run.Frames(3100, seconds: 0.1);
        Assert.Equal(booked, string.Join(", ", Tracked.Events("earn_virtual_currency").Select(e => $"{e["source"]} {e["value"]}")));
    }

    [Fact]
    public void A_shortfall_is_not_reported_again_within_seconds_or_one_showing()
    {
        var panel = new object();
        Run.Frames(1);
        MonetizationAnalytics.TrackShortfall("gems", "slot", 100, 100);
        MonetizationAnalytics.TrackShortfallOnce("gems", "slot", 120, 100, panel);
        MonetizationAnalytics.TrackShortfall("gems", "slot", 130, 100);
        Run.Frames(160);
        MonetizationAnalytics.TrackShortfallOnce("gems", "slot", 140, 100, panel);
        MonetizationAnalytics.ResetShortfallScope(panel);
        MonetizationAnalytics.TrackShortfallOnce("gems", "slot", 150, 100, panel);
        Assert.Equal(["20", "50"], Tracked.Values("currency_shortfall", "deficit"));
    }

    [Fact]
    public void The_way_to_the_shop_is_kept_while_it_is_open_and_forgotten_when_it_is_not_taken()
    {
        MonetizationAnalytics.SetShopSource("dealer");
        Run.Frames(1810, seconds: 0.1);
        Assert.Equal("unknown", MonetizationAnalytics.ShopSource);
        MonetizationAnalytics.SetShopSource("garage");
        MonetizationAnalytics.TrackShopOpen("gems");
        MonetizationAnalytics.SetShopSource("dealer");
        Run.Frames(1810, seconds: 0.1);
        Assert.Equal("garage", MonetizationAnalytics.ShopSource);
    }
}
