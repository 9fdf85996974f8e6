using static Quarnby.AnalyticsParam;

namespace Quarnby;

/// <summary>Whether reminders are allowed, and whether they bring the player back.</summary>
public static class DailyLoopAnalytics
{
    private const string PermissionKey = "Push_PermissionTracked";

    public static void TrackPushOpen(string? kind) =>
        AnalyticsManager.Track("push_open", Of("kind", string.IsNullOrEmpty(kind) ? "other" : kind));

    /// <summary>Once for an installation.</summary>
    public static void TrackPushPermission(string platform, bool granted)
    {
        if (Prefs.GetInt(PermissionKey) != 0)
            return;
        Prefs.Keep(PermissionKey, 1);
        AnalyticsManager.Track("push_permission", Of("platform", platform), Of("granted", granted), Of("trigger", "after_ftue"));
    }
}
