namespace Quarnby.Tests;

public sealed class GameClockTests : IDisposable
{
    private const long Saturday = 1_750_000_000;
    private readonly CaughtLog _log = new();
    private readonly Run _run = new();
    private long _device;

    public void Dispose()
    {
        _run.Dispose();
        _log.Dispose();
    }

    private void Start(long device, long lastKnown = 0, long anchor = 0, string? serverDate = null)
    {
        _device = device;
        Time.DeviceClock = () => DateTime.UnixEpoch.AddSeconds(_device);
        Prefs.SetText("gameclock.lastKnownUnix", lastKnown.ToString());
        Prefs.SetText("gameclock.anchorUnix", anchor.ToString());
        GameClock.AskForDate = _ => Task.FromResult(serverDate);
        _run.Scene.Add("clock").Add<GameClock>();
        Run.Frames(1, seconds: 0);
    }

    [Theory]
    [InlineData(Saturday - 1_000_000, Saturday, 0, Saturday)] // set back
    [InlineData(Saturday + 10_000_000, Saturday, Saturday, Saturday + 93_600)] // set forward
    [InlineData(Saturday, 0, 0, Saturday)] // nothing known
    [InlineData(Saturday, 99, 99, Saturday)] // nonsense stored
    public void An_unconfirmed_clock_stays_within_what_is_known(long device, long lastKnown, long anchor, long expected)
    {
        Start(device, lastKnown, anchor);
        Assert.Equal((expected, false), (GameClock.UtcNowUnix, GameClock.IsVerified));
        Run.Frames(10, 1);
        Assert.Equal(expected + 10, GameClock.UtcNowUnix);
    }

    [Fact]
    public void A_server_s_date_rules_also_after_the_window_was_minimised()
    {
        Start(Saturday + 500_000, serverDate: "Sun, 15 Jun 2025 15:06:40 GMT");
        Assert.Equal(
            (Saturday, true, "2025-06-15", 500_000),
            (GameClock.UtcNowUnix, GameClock.IsVerified, GameClock.TodayUtc, GameClock.DeviceDriftSeconds)
        );
        Assert.Contains("расходятся", Assert.Single(_log.Warnings));

        GameClock.AskForDate = _ => Task.FromResult<string?>("no date");
        Run.Frames(3199, 10);
        Assert.Equal("2025-06-15", GameClock.TodayUtc);
        Run.Frames(1, 10);
        Assert.Equal(("2025-06-16", true), (GameClock.TodayUtc, GameClock.IsVerified));

        GameLoop.Pause(true);
        var before = GameClock.UtcNowUnix;
        GameLoop.Pause(false);
        Assert.Equal((before, true), (GameClock.UtcNowUnix, GameClock.IsVerified));
    }

    [Theory]
    [InlineData("Wed, 01 Jan 2025 00:00:00 GMT", true)]
    [InlineData("Tue, 31 Dec 2024 23:59:59 GMT", false)]
    [InlineData("", false)]
    public void Only_a_plausible_date_confirms(string date, bool expected)
    {
        Start(Saturday, serverDate: date);
        Assert.Equal(expected, GameClock.IsVerified);
    }

    [Fact]
    public void Days_compare_as_texts()
    {
        Assert.True(GameClock.IsIsoDateAfter("2025-03-02", "2025-03-01"));
        Assert.False(GameClock.IsIsoDateAfter("2025-03-01", "2025-03-01"));
        Assert.False(GameClock.IsIsoDateAfter("", "2025-03-01"));
        Assert.True(GameClock.IsIsoDateAfter("2025-03-01", ""));
    }
}
