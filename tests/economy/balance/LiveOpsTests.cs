namespace Quarnby.Tests;

public sealed class LiveOpsTests : IDisposable
{
    private readonly Run _run = new(withGame: true);

    public void Dispose() => _run.Dispose();

    internal static LiveOps.ApplyResult Send(params (string Key, double Value)[] values) =>
        LiveOps.ApplyFromServer(LiveOps.ActivePath, 1, [.. values.Select(v => new LiveOps.RawEntry("", v.Key, v.Value))], null);

    [Fact]
    public void The_version_overrides_the_platform_and_that_the_rest_also_from_the_cache()
    {
        var version = LiveOps.MakeVersionGroup(DeviceFacts.Version);
        List<LiveOps.RawEntry> entries =
        [
            new(version, "a", 3),
            new("p_android", "a", 2),
            new("p_android", "b", 0.1),
            new("", "b", 1),
            new("p_ios", "c", 1),
        ];
        Assert.True(LiveOps.ApplyFromServer("elsewhere", 7, entries, null).Ignored);
        Assert.True(LiveOps.ApplyFromServer(LiveOps.ActivePath, 7, entries, null).ValuesChanged);

        GameLoop.End();
        GameLoop.Start("", [typeof(LiveOps).Assembly], steppedByHand: true);
        Assert.Equal((LiveOpsSource.Cache, 7), (LiveOps.Source, LiveOps.ConfigVersion));
        Assert.Equal((3, 0.1f, false), (LiveOps.GetInt("a", 0, 0, 9), LiveOps.GetFloat("b", 0, 0, 9), LiveOps.Has("c")));
        Assert.Contains($"  a = 3 [{version}]", LiveOps.DescribeForDebug());
        var again = LiveOps.ApplyFromServer(LiveOps.ActivePath, 7, entries, null);
        Assert.Equal((false, false, 0), (again.ValuesChanged, again.ContentChanged, LiveOps.Revision));
    }

    [Fact]
    public void Bad_lines_of_the_cache_are_skipped()
    {
        Prefs.SetText(LiveOps.CacheKey(LiveOps.ProdPath), "LO1\nf\tsoon\nv\t-2\n\tAds_On\t0\nbad key\tx\t1\n\ty-z\t1\n\tw\t1e400\n");
        GameLoop.End();
        GameLoop.Start("", [typeof(LiveOps).Assembly], steppedByHand: true);
        Assert.Equal(("v0 · кэш · ключей 1 · liveops/config", false), (LiveOps.StatusLine, LiveOps.IsOn("ads_on", true)));
    }

    [Fact]
    public void A_number_is_rounded_and_kept_in_range_with_one_warning()
    {
        Send(("half", 2.5), ("high", 150), (GemTimerSkip.KeyPerMinute, 5));
        Assert.Equal([3, 100, 100, 30], new[] { "half", "high", "high", "absent" }.Select(key => LiveOps.GetInt(key, 30, 0, 100)));
        Assert.Single(_run.Lines, line => line.Contains("high = 150 вне [0..100]"));
        Assert.Equal(60, GemTimerSkip.Price(1800));
    }

    [Theory]
    [InlineData(RewardedPointId.TimerSkip, 3, "ads_day_bonus", 2, 5)]
    [InlineData(RewardedPointId.TimerSkip, 3, "ads_on", 0, 0)]
    [InlineData(RewardedPointId.TimerSkip, 3, "ad_point_timer_skip_on", 0, 0)]
    [InlineData(RewardedPointId.TimerSkip, 3, "ad_point_timer_skip_day", 0.4, 0)]
    [InlineData(RewardedPointId.TimerSkip, 3, "ad_point_timer_skip_day", 90, 50)]
    [InlineData(RewardedPointId.TimerSkip, 0, "ad_point_timer_skip_day", 9, 0)]
    [InlineData(RewardedPointId.ShopFreeGems, 3, "ad_point_shop_gems_day", 5, 3)]
    public void The_daily_limit_of_a_video_follows_the_live_values(RewardedPointId id, int usual, string key, double value, int limit)
    {
        Send((key, value));
        Assert.Equal(limit, LiveOps.AdPointLimit(id, usual));
    }
}
