namespace Quarnby.Server;

/// <summary>How grains and servers show each other that they live. In real time: it is about machines, not about the game.</summary>
internal static class Heartbeat
{
    public static readonly TimeSpan Interval = TimeSpan.FromSeconds(5);

    public static GrainTimerCreationOptions KeepingAlive => new(Interval, Interval) { KeepAlive = true, Interleave = true };

    public static long Now => TimeProvider.System.GetTimestamp();

    public static bool HasStopped(long lastBeat) => TimeProvider.System.GetElapsedTime(lastBeat) > 3 * Interval;
}
