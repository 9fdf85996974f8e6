namespace Quarnby;

[Pending]
public static class ResearchInfo
{
    public static string Money(long amount) => $"${amount:N0}";

    public static string Clock(long totalSeconds) => TimeText.Clock(totalSeconds);
}
