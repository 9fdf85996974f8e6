namespace Quarnby;

/// <summary>
/// Moments by the <see cref="GameClock"/> that are kept from one day to another. One that was noted while the device's clock ran
/// ahead would block what waits for it until the true time caught up. So whoever keeps such a moment reads it through here: once a
/// server has confirmed the time, it lies no further ahead than it can.
/// </summary>
public static class KeptMoment
{
    /// <summary>When something has happened.</summary>
    public static long Past(long unix) => EndOfWait(unix, 0);

    /// <summary>When a wait ends that lasts so many seconds in whole.</summary>
    public static long EndOfWait(long unix, double seconds) =>
        GameClock.IsVerified ? Math.Min(unix, GameClock.UtcNowUnix + (long)seconds) : unix;

    /// <summary>The day on which something was last done.</summary>
    public static string Day(string day) =>
        GameClock.IsVerified && GameClock.IsIsoDateAfter(day, GameClock.TodayUtc) ? GameClock.TodayUtc : day;
}
