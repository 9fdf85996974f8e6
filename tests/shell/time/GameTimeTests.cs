namespace Quarnby.Tests;

public sealed class GameTimeTests : IDisposable
{
    private readonly Run _run = new();
    private readonly GameTimeManager _time;
    private readonly List<string> _heard = [];

    public GameTimeTests()
    {
        _time = _run.Scene.Add("time").Add<GameTimeManager>();
        _time.OnMinutePassed.Join(minute => _heard.Add($"minute {minute}"));
        _time.OnHourPassed.Join(hour => _heard.Add($"hour {hour}"));
        _time.OnDayStarted.Join(day => _heard.Add($"day {day}"));
        _time.OnTimeSkipped.Join(hours => _heard.Add($"skipped {hours}"));
    }

    public void Dispose() => _run.Dispose();

    private void Set(int day, int hour, int minute, float rest = 0) =>
        _time.LoadFromSave(
            new()
            {
                day = day,
                hour = hour,
                minute = minute,
                minuteAccumulator = rest,
            }
        );

    [Fact]
    public void Midnight_tells_day_hour_and_minute_in_this_order()
    {
        Set(3, 23, 59);
        Run.Frames(51);
        Assert.Equal(["day 4", "hour 0", "minute 0"], _heard);
        Assert.Equal(3 * 1440, _time.TotalMinutesPassed);
    }

    [Theory]
    [InlineData(true, "hour 23, day 6, hour 0, hour 1, minute 0, skipped 3")]
    [InlineData(false, "hour 23, hour 0, hour 1, minute 0, skipped 3")]
    public void A_skip_passes_every_hour(bool notifyDays, string expected)
    {
        Set(5, 22, 47);
        _time.SkipHours(3, notifyDays);
        Assert.Equal(expected, string.Join(", ", _heard));
        Assert.Equal((6, "01:00"), (_time.CurrentDay, _time.FormattedTimeShort));
    }

    [Fact]
    public void Damaged_times_become_real_ones()
    {
        Set(0, 30, -5, float.NaN);
        Assert.Equal((1, 23, 0), (_time.CurrentDay, _time.CurrentHour, _time.CurrentMinute));
        Run.Frames(51);
        Assert.Equal("minute 1", Assert.Single(_heard));
        Set(1, 12, 0, 0.7f);
        Assert.Equal(720.7f / 1440, _time.DayFraction01, 6);
    }

    [Theory]
    [InlineData(8, 30, 24)]
    [InlineData(7, 59, 1)]
    [InlineData(9, 0, 23)]
    public void Hours_until_eight(int hour, int minute, int expected)
    {
        Set(1, hour, minute);
        Assert.Equal(expected, _time.HoursUntil(8));
    }
}
