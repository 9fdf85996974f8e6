using System.Diagnostics;

namespace Quarnby.Engine;

/// <summary>
/// Measures the passes of a drawn frame and the steps of its rules when a benchmark asks for it. It waits for each pass to
/// end, which costs time itself.
/// </summary>
public static class PassClock
{
    private static readonly Dictionary<string, double> Spent = [];
    private static readonly long Start = Stopwatch.GetTimestamp();
    private static double s_last;

    public static bool IsOn { get; set; }

    /// <summary>
    /// Counts the time of all processors together. Drawn by software on a busy machine, it tells more than the time on the wall.
    /// </summary>
    public static bool CountsProcessors { get; set; }

    /// <summary>Counts the bytes that this thread allocates, in place of time.</summary>
    public static bool CountsGarbage { get; set; }

    /// <summary>Milliseconds by pass since <see cref="Begin"/>, in order.</summary>
    public static IReadOnlyDictionary<string, double> Passes => Spent;

    private static double Now =>
        CountsGarbage
            ? GC.GetAllocatedBytesForCurrentThread()
            : (CountsProcessors ? Environment.CpuUsage.TotalTime : Stopwatch.GetElapsedTime(Start)).TotalMilliseconds;

    public static void Begin()
    {
        Spent.Clear();
        s_last = Now;
    }

    public static void Lap(string pass)
    {
        if (!IsOn)
            return;
        if (GraphicsSettings.CanDraw)
            Gpu.GL.Finish();
        var now = Now;
        Spent[pass] = Spent.GetValueOrDefault(pass) + (now - s_last);
        s_last = now;
    }
}
