using SDL;

namespace Quarnby.Engine;

/// <summary>
/// The system's default recording device, in mono. It is open only between <see cref="Start"/> and <see cref="Stop"/>. A game that is
/// stepped by hand never touches a real one.
/// </summary>
public static class Microphone
{
    public const int Rate = 16000;

    private static bool s_isStandInOpen;
    private static double s_startedAt;
    private static long s_samplesTaken;

    /// <summary>For a game that is stepped by hand: the sound, from −1 to 1, so many seconds into the recording. Null: no microphone.</summary>
    public static Func<double, float>? StandIn { get; set; }

    /// <summary>The stand-in is there, but the system keeps it from the game.</summary>
    public static bool IsStandInLocked { get; set; }
    public static bool IsRecording => RecordingDevice.IsOpen || (s_isStandInOpen && !IsStandInLocked);

    /// <summary>Found out without opening it.</summary>
    public static bool IsPluggedIn => GameLoop.IsSteppedByHand ? StandIn is not null : RecordingDevice.Exists;

    /// <summary>False when there is none, or the system doesn't let the game have it. If that shows only later, <see cref="IsRecording"/> ends.</summary>
    public static bool Start()
    {
        if (IsRecording)
            return true;
        if (!GameLoop.IsSteppedByHand)
            return IsPluggedIn && RecordingDevice.Open(Rate);
        (s_startedAt, s_samplesTaken) = (Time.RealNow, 0);
        return s_isStandInOpen = IsPluggedIn && !IsStandInLocked;
    }

    public static void Stop()
    {
        RecordingDevice.Close();
        s_isStandInOpen = false;
    }

    /// <summary>Shows the system's page on which programs are allowed to record. False where there is none.</summary>
    public static bool OpenSystemSettings()
    {
        var page =
            OperatingSystem.IsWindows() ? "ms-settings:privacy-microphone"
            : OperatingSystem.IsMacOS() ? "x-apple.systempreferences:com.apple.preference.security?Privacy_Microphone"
            : null;
        return page is not null && !GameLoop.IsSteppedByHand && SDL3.SDL_OpenURL(page);
    }

    /// <summary>Takes what was recorded since the last call, as far as it fits, and says how much that is.</summary>
    internal static int Read(Span<short> into) =>
        IsRecording && StandIn is { } sound ? ReadStandIn(sound, into) : RecordingDevice.Read(into);

    [AtStart(StartStage.Clean)]
    private static void Reset()
    {
        Stop();
        (StandIn, IsStandInLocked) = (null, false);
    }

    private static int ReadStandIn(Func<double, float> sound, Span<short> into)
    {
        var count = (int)Math.Min(into.Length, (long)((Time.RealNow - s_startedAt) * Rate) - s_samplesTaken);
        for (var i = 0; i < count; i++)
            into[i] = (short)(Math.Clamp(sound((double)s_samplesTaken++ / Rate), -1, 1) * short.MaxValue);
        return count;
    }
}
