namespace Quarnby;

/// <summary>When the player is reminded that his reward is ready, and that his streak is about to break. Never at night.</summary>
public static class DailyRewardPushPlanner
{
    private const long Hour = 3600,
        Day = 24 * Hour,
        QuarterHour = Hour / 4;
    private const string Ready = "DailyPush_Ready",
        Streak = "DailyPush_Streak";

    // Each reminder's planned time by the trusted clock and by the device's, and the trusted time at which it last came.
    private const string At = "AtUnix",
        AtDevice = "AtDeviceUnix",
        Fired = "FiredUnix";
    private const string DeadlineKey = "DailyPush_StreakDeadlineUnix",
        WarnedDeadlineKey = "DailyPush_StreakWarnedUnix";

    /// <summary>Trusted unix seconds.</summary>
    public sealed record Plan
    {
        public bool HasReady { get; init; }
        public long ReadyAtUnix { get; init; }
        public string ReadyTitle { get; init; } = "";
        public string ReadyBody { get; init; } = "";
        public bool HasStreak { get; init; }
        public long StreakAtUnix { get; init; }
        public long StreakDeadlineUnix { get; init; }
        public string StreakTitle { get; init; } = "";
        public string StreakBody { get; init; } = "";
    }

    private static GameBalanceConfig Balance => GameBalanceConfig.Instance;
    private static long DeviceUnix => (long)(Time.DeviceClock() - DateTime.UnixEpoch).TotalSeconds;

    /// <summary>False comes with an empty plan.</summary>
    public static bool TryBuild(long nowUnix, out Plan plan)
    {
        plan = new();
        if (DailyRewardManager.Instance is not { IsLoaded: true } daily || FtueGates.IsTutorialRunning || Balance.dailyPushMaxPerDay < 1)
            return false;
        try
        {
            // The streak first: where only one of the two has room, it matters more.
            plan = WithReady(WithStreak(plan, daily, nowUnix), daily, nowUnix);
        }
        catch (Exception failure)
        {
            Log.Warning("[DailyRewardPushPlanner] TryBuild: " + failure.Message);
        }
        return plan.HasReady || plan.HasStreak;
    }

    public static bool CoversNextDay(Plan plan, long nowUnix) =>
        (plan.HasReady && plan.ReadyAtUnix - nowUnix is >= 12 * Hour and <= 36 * Hour)
        || (plan.HasStreak && plan.StreakAtUnix - nowUnix is >= 12 * Hour and <= 36 * Hour);

    /// <summary>An empty plan forgets the last one.</summary>
    public static void NoteScheduled(Plan plan, long trustedNowUnix)
    {
        NotePlanned(Ready, plan.HasReady ? plan.ReadyAtUnix : 0, trustedNowUnix);
        NotePlanned(Streak, plan.HasStreak ? plan.StreakAtUnix : 0, trustedNowUnix);
        Write(DeadlineKey, plan.StreakDeadlineUnix);
        Prefs.Flush();
    }

    /// <summary>Notes which of the planned ones have come meanwhile.</summary>
    public static void NoteAppResumed()
    {
        if (Read(Ready + At) == 0 && Read(Streak + At) == 0)
            return;
        try
        {
            NoteIfFired(Ready);
            if (NoteIfFired(Streak))
                Write(WarnedDeadlineKey, Read(DeadlineKey));
            NoteScheduled(new(), 0);
        }
        catch (Exception failure)
        {
            Log.Warning("[DailyRewardPushPlanner] NoteAppResumed: " + failure.Message);
        }
    }

    private static Plan WithStreak(Plan plan, DailyRewardManager daily, long now)
    {
        if (
            !LiveOps.IsOn("daily_push_streak_on", true)
            || daily.StreakDeadlineUnix is not { } deadline
            || deadline == Read(WarnedDeadlineKey)
        )
            return plan;
        var at = OutOfQuiet(deadline - Seconds(Balance.dailyPushStreakLeadHours), -QuarterHour);
        if (at <= Math.Max(now, daily.NextRewardUnix) || !HasRoom(at, plan))
            return plan;
        return plan with
        {
            HasStreak = true,
            StreakAtUnix = at,
            StreakDeadlineUnix = deadline,
            StreakTitle = Loc.Get("notif_daily_streak_title"),
            StreakBody = Loc.Get("notif_daily_streak_body"),
        };
    }

    private static Plan WithReady(Plan plan, DailyRewardManager daily, long now)
    {
        var due = daily.NextRewardUnix > now ? daily.NextRewardUnix : now + Seconds(Balance.dailyPushUnclaimedDelayHours);
        var at = OutOfQuiet(due, QuarterHour);
        if (!LiveOps.IsOn("daily_push_ready_on", true) || !HasRoom(at, plan))
            return plan;
        return plan with
        {
            HasReady = true,
            ReadyAtUnix = at,
            ReadyTitle = Loc.Get("daily_title"),
            ReadyBody = Loc.Get("notif_daily_ready_body"),
        };
    }

    /// <summary>Beside those that have come and the one that is planned.</summary>
    private static bool HasRoom(long at, Plan plan)
    {
        long[] others = [Read(Ready + Fired), Read(Streak + Fired), plan.StreakAtUnix];
        return others.All(other => Math.Abs(at - other) >= Seconds(Balance.dailyPushMinGapHours))
            && others.Count(other => LocalTime(other).Date == LocalTime(at).Date) < Balance.dailyPushMaxPerDay;
    }

    private static long OutOfQuiet(long unix, long step)
    {
        for (var moved = 0L; moved < Day && IsQuiet(LocalTime(unix).Hour); moved += QuarterHour)
            unix += step;
        return unix;
    }

    private static bool IsQuiet(int hour)
    {
        var (start, end) = (Balance.pushQuietStartHour, Balance.pushQuietEndHour);
        return start <= end ? hour >= start && hour < end : hour >= start || hour < end;
    }

    private static DateTime LocalTime(long unix) => DateTime.UnixEpoch.AddSeconds(unix).ToLocalTime();

    private static long Seconds(float hours) => (long)(hours * Hour);

    private static void NotePlanned(string reminder, long at, long trustedNow)
    {
        Write(reminder + At, at);
        Write(reminder + AtDevice, at == 0 ? 0 : DeviceUnix + at - trustedNow);
    }

    private static bool NoteIfFired(string reminder)
    {
        var hasFired = Read(reminder + AtDevice) is > 0 and var at && at <= DeviceUnix;
        if (hasFired)
            Write(reminder + Fired, Read(reminder + At));
        return hasFired;
    }

    private static long Read(string key) => long.TryParse(Prefs.GetText(key), out var unix) ? unix : 0;

    private static void Write(string key, long unix)
    {
        if (unix == 0)
            Prefs.Delete(key);
        else
            Prefs.SetText(key, $"{unix}");
    }
}
