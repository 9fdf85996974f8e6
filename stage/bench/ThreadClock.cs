using System.Runtime.InteropServices;

namespace Quarnby.Bench;

/// <summary>Processor time of the calling thread alone, which other work on the machine doesn't lengthen. Linux only.</summary>
internal static partial class ThreadClock
{
    private const int ThisThread = 3;

    public static double Milliseconds
    {
        get
        {
            if (!OperatingSystem.IsLinux())
                return 0;
            Span<long> time = stackalloc long[2];
            _ = GetTime(ThisThread, ref time[0]);
            return (time[0] * 1e3) + (time[1] / 1e6);
        }
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, ref long secondsAndNanoseconds);
}
