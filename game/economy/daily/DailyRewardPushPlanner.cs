namespace Quarnby;

[Pending]
public static class DailyRewardPushPlanner
{
    public sealed record Plan
    {
        public bool HasReady { get; init; }
        public long ReadyAtUnix { get; init; }
        public string ReadyTitle { get; init; } = "";
        public string ReadyBody { get; init; } = "";
        public bool HasStreak { get; init; }
        public long StreakAtUnix { get; init; }
        public string StreakTitle { get; init; } = "";
        public string StreakBody { get; init; } = "";
    }

    /// <summary>False comes with an empty plan.</summary>
    public static bool TryBuild(long nowUnix, out Plan plan)
    {
        plan = new();
        return false;
    }

    public static bool CoversNextDay(Plan plan, long nowUnix) => false;

    public static void NoteScheduled(Plan plan, long trustedNowUnix) { }

    public static void NoteAppResumed() { }
}
