using System.Runtime;

namespace Quarnby.Engine;

/// <summary>No desktop warns a program that memory runs out, so the window's loop looks now and then.</summary>
public static class MemoryWatch
{
    private const double Interval = 5;

    private static double s_nextLook;
    private static MemoryUsage s_usage;

    /// <summary>Raised at every look while it is critical.</summary>
    public static Signal<MemoryUsage> UsageChanged { get; } = new();

    /// <param name="share">Of the machine's memory, 0 to 1.</param>
    public static void Report(double share)
    {
        var before = s_usage;
        s_usage = share switch
        {
            >= 0.7 => MemoryUsage.Critical,
            >= 0.5 => MemoryUsage.High,
            >= 0.25 => MemoryUsage.Medium,
            _ => MemoryUsage.Low,
        };
        if (s_usage != before || s_usage == MemoryUsage.Critical)
            UsageChanged.Raise(s_usage);
    }

    /// <summary>Drops what is made again when it is next needed. The game stands still for a moment.</summary>
    public static void FreeUnused()
    {
        Pictures.ForgetUnshown();
        if (GraphicsSettings.CanDraw)
            MeshStore.DropIdle(frames: 60);
        GCSettings.LargeObjectHeapCompactionMode = GCLargeObjectHeapCompactionMode.CompactOnce;
        GC.Collect();
    }

    internal static void Look()
    {
        if (Time.RealNow < s_nextLook)
            return;
        s_nextLook = Time.RealNow + Interval;
        if (DeviceFacts.MemoryMb is > 0 and var total)
            Report(Environment.WorkingSet / (total * 1024.0 * 1024));
    }

    [AtStart(StartStage.Clean)]
    private static void Reset() => (s_nextLook, s_usage) = (0, MemoryUsage.Unknown);
}
