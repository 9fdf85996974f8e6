namespace Quarnby;

public static class TimeText
{
    /// <summary>"09:05"; the minutes go on beyond an hour. Less than nothing is "00:00".</summary>
    public static string Countdown(long totalSeconds)
    {
        var (minutes, seconds) = Math.DivRem(Math.Max(0, totalSeconds), 60);
        return $"{minutes:00}:{seconds:00}";
    }

    /// <summary>"9:05", or "1:09:05" from an hour on. Less than nothing is "0:00".</summary>
    public static string Clock(long totalSeconds)
    {
        var (minutes, seconds) = Math.DivRem(Math.Max(0, totalSeconds), 60);
        return minutes < 60 ? $"{minutes}:{seconds:00}" : $"{minutes / 60}:{minutes % 60:00}:{seconds:00}";
    }
}
