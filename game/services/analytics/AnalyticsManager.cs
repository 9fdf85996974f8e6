namespace Quarnby;

[Pending]
public static class AnalyticsManager
{
    public static void Track(string eventName, params AnalyticsParam[] parameters) { }
}
