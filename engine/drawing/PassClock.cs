using System.Diagnostics;

namespace Quarnby.Engine;

/// <summary>Measures the passes of a frame when a benchmark asks for it. It waits for each to end, which costs time itself.</summary>
public static class PassClock
{
    private static readonly Dictionary<string, double> Spent = [];
    private static long s_last;

    public static bool IsOn { get; set; }

    /// <summary>Milliseconds by pass since <see cref="Begin"/>, in order.</summary>
    public static IReadOnlyDictionary<string, double> Passes => Spent;

    public static void Begin()
    {
        Spent.Clear();
        s_last = Stopwatch.GetTimestamp();
    }

    internal static void Lap(string pass)
    {
        if (!IsOn) return;
        Gpu.GL.Finish();
        var now = Stopwatch.GetTimestamp();
        Spent[pass] = Spent.GetValueOrDefault(pass) + Stopwatch.GetElapsedTime(s_last, now).TotalMilliseconds;
        s_last = now;
    }
}
