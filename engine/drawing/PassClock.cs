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
    private static TimeSpan s_last;

    public static bool IsOn { get; set; }

    /// <summary>
    /// Counts the time of all processors together. Drawn by software on a busy machine, it tells more than the time on the wall.
    /// </summary>
    public static bool CountsProcessors { get; set; }

    /// <summary>Milliseconds by pass since <see cref="Begin"/>, in order.</summary>
    public static IReadOnlyDictionary<string, double> Passes => Spent;

    private static TimeSpan Now => CountsProcessors ? Environment.CpuUsage.TotalTime : Stopwatch.GetElapsedTime(Start);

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
        Spent[pass] = Spent.GetValueOrDefault(pass) + (now - s_last).TotalMilliseconds;
        s_last = now;
    }
}
