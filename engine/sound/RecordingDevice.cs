using SDL;

namespace Quarnby.Engine;

/// <summary>The device behind the <see cref="Microphone"/>. Opening and closing it take a frame's time each, so they happen beside the main thread.</summary>
internal static class RecordingDevice
{
    private static Task s_lastJob = Task.CompletedTask;

    /// <summary>The newest opening. It gives the stream, or 0.</summary>
    private static Task<nint> s_opening = Task.FromResult<nint>(0);
    private static bool s_isWanted;

    public static bool Exists
    {
        get
        {
            // Only now: most players never talk.
            if (SDL3.SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) == 0 && !SDL3.SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
                return false;
            using var devices = SDL3.SDL_GetAudioRecordingDevices();
            return devices?.Count > 0;
        }
    }

    /// <summary>Also while it is still opening.</summary>
    public static bool IsOpen => s_isWanted && !GaveNoStream;

    private static bool GaveNoStream => s_opening is { IsCompleted: true, Result: 0 };

    /// <summary>Waits for the system's answer only the first time, and after a refusal.</summary>
    public static bool Open(int rate)
    {
        Close();
        var isInDoubt = GaveNoStream;
        s_lastJob = s_opening = s_lastJob.ContinueWith(_ => OpenStream(rate), TaskScheduler.Default);
        return s_isWanted = !isInDoubt || s_opening.Result != 0;
    }

    public static void Close()
    {
        if (!s_isWanted)
            return;
        s_isWanted = false;
        s_lastJob = s_opening.ContinueWith(static opening => CloseStream(opening.Result), TaskScheduler.Default);
    }

    /// <summary>Before SDL's sound ends, which would take the stream away under its reader. Says whether it was open.</summary>
    public static bool CloseAtOnce()
    {
        var wasOpen = IsOpen;
        Close();
        s_lastJob.Wait();
        return wasOpen;
    }

    public static unsafe int Read(Span<short> into)
    {
        if (!s_isWanted || s_opening is not { IsCompleted: true, Result: not 0 } opened)
            return 0;
        fixed (short* first = into)
            return Math.Max(0, SDL3.SDL_GetAudioStreamData((SDL_AudioStream*)opened.Result, (nint)first, into.Length * sizeof(short)))
                / sizeof(short);
    }

    private static unsafe nint OpenStream(int rate)
    {
        var wanted = new SDL_AudioSpec
        {
            format = SDL_AudioFormat.SDL_AUDIO_S16LE,
            channels = 1,
            freq = rate,
        };
        var stream = SDL3.SDL_OpenAudioDeviceStream(SDL3.SDL_AUDIO_DEVICE_DEFAULT_RECORDING, &wanted, null, 0);
        if (stream is not null && SDL3.SDL_ResumeAudioStreamDevice(stream))
            return (nint)stream;
        Log.Warning($"[Microphone] It can't be opened: {SDL3.SDL_GetError()}");
        CloseStream((nint)stream);
        return 0;
    }

    private static unsafe void CloseStream(nint stream)
    {
        if (stream != 0)
            SDL3.SDL_DestroyAudioStream((SDL_AudioStream*)stream);
    }
}
