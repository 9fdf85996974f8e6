using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Quarnby.Engine;

/// <summary>
/// Seconds that nobody can set, and that pass while the machine sleeps too. The clock behind <see cref="Stopwatch"/> does so on
/// Windows only.
/// </summary>
internal static class SteadyClock
{
    private static readonly int? SystemClock =
        OperatingSystem.IsLinux() ? 7 // CLOCK_BOOTTIME
        : OperatingSystem.IsMacOS() ? 6 // CLOCK_MONOTONIC
        : null;

    [StructLayout(LayoutKind.Sequential)]
    private struct Moment
    {
        public nint Seconds,
            Nanoseconds;
    }

    public static double Seconds =>
        SystemClock is { } clock && ReadClock(clock, out var now) == 0
            ? now.Seconds + (now.Nanoseconds / 1e9)
            : Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;

    [DllImport("libc", EntryPoint = "clock_gettime"), SuppressGCTransition]
    private static extern int ReadClock(int clock, out Moment now);
}
