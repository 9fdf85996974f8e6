/*
 * Formats hours and days for the sleep window and overlay: 6 becomes 06:00.
 */
namespace Quarnby;

public static class SleepTexts
{
    public static string FullHour(int hour) => $"{hour:00}:00";

    public static string Day(int day) => Loc.GetOr("sleep_day_fmt", "День {0}", day);
}
