namespace Quarnby.Tests;

public sealed class PointBudgetTests : IDisposable
{
    private const double Length = 1 / 60.0;

    /// <summary>What the settings ask for at medium quality.</summary>
    private const float Asked = 0.755f;

    private PointBudget _budget = new();

    private float Drawn => Math.Max(Asked, _budget.Scale);

    public PointBudgetTests() => Screen.Resize(1920, 1080);

    public void Dispose() => Screen.Resize(1280, 720);

    /// <summary>Speeds are milliseconds for each million points, beside three for what doesn't grow with them.</summary>
    [Theory]
    [InlineData(1920, 1080, 0.3, 2)]
    [InlineData(1920, 1080, 1, 1.5)]
    [InlineData(1920, 1080, 3, 1)]
    [InlineData(1920, 1080, 8, 0)]
    [InlineData(3840, 2160, 0.3, 1)]
    [InlineData(3840, 2160, 2, 0)]
    [InlineData(3840, 2160, 5, 0)]
    public void A_card_begins_with_the_windows_points_and_has_after_half_a_minute_what_it_has_time_for(
        int width,
        int height,
        double speed,
        float scale
    )
    {
        Screen.Resize(width, height);
        Assert.Equal(1, _budget.Scale);
        Assert.InRange(SecondsLateIn(30, speed), 0, 1);
        Assert.Equal(scale, _budget.Scale);
    }

    [Fact]
    public void What_was_too_slow_is_tried_again_ever_more_seldom_and_not_at_the_next_start()
    {
        const double speed = 2;
        Screen.Resize(3840, 2160);
        Assert.InRange(SecondsLateIn(3600, speed), 1, 5);
        _budget = new() { Points = _budget.Points, TooMany = _budget.TooMany };
        Assert.Equal(0, SecondsLateIn(200, speed));
        // A smaller window has other needs.
        Screen.Resize(1920, 1080);
        Assert.Equal(1, _budget.Scale);
    }

    [Fact]
    public void Late_frames_take_what_is_beyond_the_windows_points_then_what_is_beyond_the_settings()
    {
        _budget.Points = 4 * 1920 * 1080;
        foreach (var (before, after) in ((float, float)[])[(2, 1), (1, 0)])
        {
            Assert.Equal(before, _budget.Scale);
            Assert.InRange(SecondsUntilChange(work: 0.03, seconds: 0.03), 0.1, 0.5);
            Assert.Equal(after, _budget.Scale);
        }
        for (var frame = 0; frame < 1000; frame++)
            Assert.False(_budget.Count(0.03, Length, 0.03, Asked));
    }

    [Fact]
    public void A_minute_of_kept_frames_counts_where_the_driver_says_nothing_or_waiting_is_work()
    {
        Assert.InRange(SecondsUntilChange(work: 0), 59, 62);
        Assert.InRange(SecondsUntilChange(work: Length), 59, 62);
        Assert.Equal(1.5f, _budget.Scale);
    }

    [Theory]
    [InlineData(1 / 54.0)]
    [InlineData(1 / 30.0)]
    public void A_card_that_waits_for_the_processor_keeps_its_points(double seconds)
    {
        for (var now = 0.0; now < 300; now += seconds)
            Assert.False(_budget.Count(seconds, Length, deviceSeconds: 0.004, Drawn));
    }

    [Fact]
    public void A_hitch_now_and_then_takes_no_points()
    {
        for (var frame = 0; frame < 2000; frame++)
            _budget.Count(frame % 100 == 0 ? 0.4 : Length, Length, Length, Drawn);
        Assert.Equal(1, _budget.Scale);
    }

    [Theory]
    [InlineData(1280, 720, 2)]
    [InlineData(1920, 1080, 2)]
    [InlineData(2560, 1440, 1.5)]
    [InlineData(3840, 2160, 1)]
    [InlineData(7680, 4320, 1)]
    public void Another_window_begins_with_as_many_points_but_never_below_its_own(int width, int height, float scale)
    {
        _budget.Points = 4 * 1920 * 1080;
        Screen.Resize(width, height);
        Assert.Equal(scale, _budget.Scale);
    }

    /// <summary>Plays so long, and answers how much of it was late for points beyond the settings'.</summary>
    private double SecondsLateIn(double seconds, double speed)
    {
        var late = 0.0;
        for (var now = 0.0; now < seconds; )
        {
            var work = 0.003 + (speed * Drawn * Drawn * Screen.Width * Screen.Height * 1e-9);
            var lasted = Math.Max(work, Length);
            if (work > Length && Drawn > Asked)
                late += lasted;
            now += lasted;
            _budget.Count(lasted, Length, work, Drawn);
        }
        return late;
    }

    private double SecondsUntilChange(double work, double seconds = Length)
    {
        var now = seconds;
        for (; !_budget.Count(seconds, Length, work, Drawn); now += seconds)
            Assert.True(now < 300);
        return now;
    }
}
