using System.Diagnostics;

namespace Quarnby.Engine;

/// <summary>
/// Measures the passes of a drawn frame and the steps of its rules when a benchmark asks for it. It waits for each pass to
/// end, which costs time itself.
/// </summary>
public static class PassClock
{
    private static readonly Dictionary<string, double> Spent = [];
    private static double s_last;

    /// <summary>What is measured, as it grows: one of those below, or another. Without one, nothing is.</summary>
    public static Func<double>? Meter { get; set; }

    internal static bool IsOn => Meter is not null;

    /// <summary>Milliseconds on the wall.</summary>
    public static double WallTime => Stopwatch.GetTimestamp() * 1e3 / Stopwatch.Frequency;

    /// <summary>Milliseconds of all processors together. Drawn by software on a busy machine, it tells more than the time on the wall.</summary>
    public static double ProcessorTime => Environment.CpuUsage.TotalTime.TotalMilliseconds;

    /// <summary>Bytes that this thread has allocated.</summary>
    public static double Garbage => GC.GetAllocatedBytesForCurrentThread();

    /// <summary>What was spent by pass since <see cref="Begin"/>, in order.</summary>
    public static IReadOnlyDictionary<string, double> Passes => Spent;

    public static void Begin()
    {
        Spent.Clear();
        s_last = Meter?.Invoke() ?? 0;
    }

    public static void Lap(string pass)
    {
        if (Meter is not { } meter)
            return;
        if (GraphicsSettings.CanDraw)
            Gpu.GL.Finish();
        var now = meter();
        Spent[pass] = Spent.GetValueOrDefault(pass) + (now - s_last);
        s_last = now;
    }
}
