namespace Quarnby;

[Pending]
public static class ResearchInfo
{
    public static string Money(long amount) => $"${amount:N0}";

    /// <summary>"9:05", or "1:09:05" from an hour on.</summary>
    public static string Clock(long totalSeconds)
    {
        var seconds = Math.Max(0, totalSeconds);
        return seconds < 3600 ? $"{seconds / 60}:{seconds % 60:00}" : $"{seconds / 3600}:{seconds / 60 % 60:00}:{seconds % 60:00}";
    }
}
