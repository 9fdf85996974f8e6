namespace Quarnby;

[Pending]
public static class DailyLoopAnalytics
{
    public static void TrackPushOpen(string kind) { }

    public static void TrackPushPermission(string platform, bool granted) { }
}
