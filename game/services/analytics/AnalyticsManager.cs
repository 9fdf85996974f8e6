namespace Quarnby;

[Pending]
public sealed class AnalyticsManager : Manager<AnalyticsManager>, ISparedByHardReset
{
    public static void Track(string eventName, params AnalyticsParam[] parameters) { }
}
