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

    /// <summary>Up to when time away has been settled. The hours that a clock set ahead has brought count once.</summary>
    public static long Settled(long unix) => EndOfWait(unix, GameClock.OfflineGraceSeconds);

    /// <summary>
    /// The day on which something was last done. One that a clock set ahead can have brought stays, or what is given once a day would
    /// be given again after each time that the clock is put right.
    /// </summary>
    public static string Day(string day) =>
        GameClock.IsVerified && GameClock.IsIsoDateAfter(day, LastDayWithinGrace) ? GameClock.TodayUtc : day;

    private static string LastDayWithinGrace => GameClock.UnixToDateString(GameClock.UtcNowUnix + (long)GameClock.OfflineGraceSeconds);
}
