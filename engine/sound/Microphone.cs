using SDL;

namespace Quarnby.Engine;

/// <summary>
/// The system's default recording device, in mono. It is open only between <see cref="Start"/> and <see cref="Stop"/>. A game that is
/// stepped by hand never touches a real one.
/// </summary>
public static unsafe class Microphone
{
    public const int Rate = 16000;

    private static SDL_AudioStream* s_stream;
    private static double s_startedAt;
    private static long s_samplesTaken;

    /// <summary>For a game that is stepped by hand: the sound, from −1 to 1, so many seconds into the recording. Null: no microphone.</summary>
    public static Func<double, float>? StandIn { get; set; }

    /// <summary>The stand-in is there, but the system keeps it from the game.</summary>
    public static bool IsStandInLocked { get; set; }
    public static bool IsRecording { get; private set; }

    /// <summary>Found out without opening it.</summary>
    public static bool IsPluggedIn => GameLoop.IsSteppedByHand ? StandIn is not null : CountDevices() > 0;

    /// <summary>False when there is none, or the system doesn't let the game have it.</summary>
    public static bool Start()
    {
        if (IsRecording)
            return true;
        (s_startedAt, s_samplesTaken) = (Time.RealNow, 0);
        return IsRecording = IsPluggedIn && (GameLoop.IsSteppedByHand ? !IsStandInLocked : OpenDevice());
    }

    public static void Stop()
    {
        if (s_stream is not null)
            SDL3.SDL_DestroyAudioStream(s_stream);
        s_stream = null;
        IsRecording = false;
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
    internal static int Read(Span<short> into)
    {
        if (s_stream is null)
            return IsRecording && StandIn is { } sound ? ReadStandIn(sound, into) : 0;
        fixed (short* first = into)
            return Math.Max(0, SDL3.SDL_GetAudioStreamData(s_stream, (nint)first, into.Length * sizeof(short))) / sizeof(short);
    }

    internal static void Reset()
    {
        Stop();
        (StandIn, IsStandInLocked) = (null, false);
    }

    private static int CountDevices()
    {
        // Only now: most players never talk.
        if (SDL3.SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) == 0 && !SDL3.SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            return 0;
        using var devices = SDL3.SDL_GetAudioRecordingDevices();
        return devices?.Count ?? 0;
    }

    private static bool OpenDevice()
    {
        var wanted = new SDL_AudioSpec
        {
            format = SDL_AudioFormat.SDL_AUDIO_S16LE,
            channels = 1,
            freq = Rate,
        };
        s_stream = SDL3.SDL_OpenAudioDeviceStream(SDL3.SDL_AUDIO_DEVICE_DEFAULT_RECORDING, &wanted, null, 0);
        if (s_stream is not null && SDL3.SDL_ResumeAudioStreamDevice(s_stream))
            return true;
        Log.Warning($"[Microphone] It can't be opened: {SDL3.SDL_GetError()}");
        Stop();
        return false;
    }

    private static int ReadStandIn(Func<double, float> sound, Span<short> into)
    {
        var count = (int)Math.Min(into.Length, (long)((Time.RealNow - s_startedAt) * Rate) - s_samplesTaken);
        for (var i = 0; i < count; i++)
            into[i] = (short)(Math.Clamp(sound((double)s_samplesTaken++ / Rate), -1, 1) * short.MaxValue);
        return count;
    }
}
