using System.Globalization;

namespace Quarnby;

/// <summary>A day in the preferences, up to which something daily is used.</summary>
public static class StoredDay
{
    /// <summary>Empty when there is none that can be read.</summary>
    public static string Read(string key)
    {
        var day = Prefs.GetText(key);
        if (StartOf(day) is null)
            return "";
        if (KeptMoment.Day(day) == day)
            return day;
        WriteToday(key);
        return GameClock.TodayUtc;
    }

    public static void WriteToday(string key)
    {
        Prefs.Keep(key, GameClock.TodayUtc);
    }

    /// <summary>In unix seconds; none for a text that is no day.</summary>
    public static long? StartOf(string day) =>
        DateTimeOffset.TryParseExact(day, "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var start)
            ? start.ToUnixTimeSeconds()
            : null;
}
