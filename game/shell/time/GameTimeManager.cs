using System.Globalization;

namespace Quarnby;

/// <summary>
/// The time of the game's world: a minute passes in a real second, a day in 24 real minutes. It stands still while the
/// world isn't running.
/// </summary>
public sealed class GameTimeManager : Manager<GameTimeManager>, ISaved<GameTimeSaveData>
{
    public const float REAL_SECONDS_PER_MINUTE = 1;
    public const float REAL_SECONDS_PER_HOUR = 60;
    public const float REAL_SECONDS_PER_DAY = 1440;
    public const float REAL_MINUTES_PER_DAY = 24;
    private const int LongestSkip = 168;
    private const float LongestBacklog = 60;

    public int startDay = 1;
    public int startHour = 8;
    public int startMinute;

    public int CurrentDay { get; private set; }
    public int CurrentHour { get; private set; }
    public int CurrentMinute { get; private set; }
    public bool IsPaused { get; set; }

    /// <summary>Game minutes a real second.</summary>
    public float TimeScale
    {
        get;
        set => field = Math.Max(0, value);
    } = 1;

    /// <summary>Since the first midnight.</summary>
    public int TotalMinutesPassed => ((CurrentDay - 1) * 1440) + (CurrentHour * 60) + CurrentMinute;

    /// <summary>0 at midnight, 0.5 at noon; moves smoothly between the minutes.</summary>
    public float DayFraction01 => (Maths.Clamp01(_minuteAccumulator) + (CurrentHour * 60) + CurrentMinute) / 1440;

    public string FormattedTimeShort => string.Format(CultureInfo.InvariantCulture, "{0:00}:{1:00}", CurrentHour, CurrentMinute);
    public string FormattedTime => Loc.Get("staff_day_time", CurrentDay, FormattedTimeShort);

    public Signal<float> OnSecondTick { get; } = new();
    public Signal<int> OnMinutePassed { get; } = new();
    public Signal<int> OnHourPassed { get; } = new();
    public Signal<int> OnDayStarted { get; } = new();

    /// <summary>The clock was moved forward by so many hours.</summary>
    public Signal<int> OnTimeSkipped { get; } = new();

    private float _secondAccumulator;
    private float _minuteAccumulator;

    protected override void Created() => SetTime(startDay, startHour, startMinute);

    protected override void Frame()
    {
        if (IsPaused)
            return;
        // One step a frame: what a long frame leaves over is worked off in the next ones.
        var passed = Time.Delta * TimeScale;
        _secondAccumulator = Math.Min(_secondAccumulator + passed, LongestBacklog);
        if (_secondAccumulator >= 1)
        {
            _secondAccumulator--;
            OnSecondTick.Raise(1);
        }
        _minuteAccumulator = Math.Min(_minuteAccumulator + passed, LongestBacklog);
        if (_minuteAccumulator < 1)
            return;
        _minuteAccumulator--;
        AdvanceMinute();
    }

    /// <summary>1 to 24 whole hours until the clock next shows this one.</summary>
    public int HoursUntil(int targetHour)
    {
        var hours = (targetHour - CurrentHour) % 24;
        return hours <= 0 ? hours + 24 : hours;
    }

    /// <summary>Goes to the full hour and then forward; the minutes begun are dropped.</summary>
    public void SkipHours(int hours, bool notifyDays)
    {
        (CurrentMinute, _minuteAccumulator, _secondAccumulator) = (0, 0, 0);
        hours = Math.Clamp(hours, 1, LongestSkip);
        for (var i = 0; i < hours; i++)
            AdvanceHour(notifyDays);
        OnMinutePassed.Raise(0);
        OnTimeSkipped.Raise(hours);
    }

    public float GetSecondsUntilNextHour() => 60 - CurrentMinute - _minuteAccumulator;

    public float GetSecondsUntilNextDay() => ((23 - CurrentHour) * 60) + GetSecondsUntilNextHour();

    /// <summary>Reads a real duration by the game's clock: a minute is an hour.</summary>
    public static string FormatRealSecondsAsGameTime(float realSeconds)
    {
        var (hours, minutes) = ((int)(realSeconds / 60), (int)(realSeconds % 60));
        return hours < 1 ? Loc.Get("staff_time_minutes", minutes) : Loc.Get("staff_time_hours_minutes", hours, minutes);
    }

    private void AdvanceMinute()
    {
        CurrentMinute++;
        if (CurrentMinute > 59)
        {
            CurrentMinute = 0;
            AdvanceHour(notifyDays: true);
        }
        OnMinutePassed.Raise(CurrentMinute);
    }

    private void AdvanceHour(bool notifyDays)
    {
        CurrentHour++;
        if (CurrentHour > 23)
        {
            CurrentHour = 0;
            CurrentDay++;
            if (notifyDays)
                OnDayStarted.Raise(CurrentDay);
        }
        OnHourPassed.Raise(CurrentHour);
    }

    private void SetTime(int day, int hour, int minute)
    {
        CurrentDay = Math.Max(1, day);
        CurrentHour = Math.Clamp(hour, 0, 23);
        CurrentMinute = Math.Clamp(minute, 0, 59);
    }

    public void LoadFromSave(GameTimeSaveData? data)
    {
        if (data is null)
            return;
        SetTime(data.day, data.hour, data.minute);
        // A negative or endless rest would stop the clock, a large one would make it race.
        _minuteAccumulator = float.IsFinite(data.minuteAccumulator) ? Maths.Clamp01(data.minuteAccumulator) : 0;
    }

    public GameTimeSaveData GetSaveData() =>
        new()
        {
            day = CurrentDay,
            hour = CurrentHour,
            minute = CurrentMinute,
            minuteAccumulator = _minuteAccumulator,
        };
}
