using System.Diagnostics;
using SDL;

namespace Quarnby.Engine;

/// <summary>
/// Brings the mixed sound to the loudspeakers that the system plays on at the time. Without any the game plays on in silence, and a tool
/// may take the sound itself instead.
/// </summary>
public static unsafe class SoundOutput
{
    private const int FramesPerBuffer = 512;
    private const int BuffersAhead = 5;
    private const int BufferMilliseconds = 1000 * FramesPerBuffer / Mixer.Rate;

    private static readonly TimeSpan RetryPause = TimeSpan.FromSeconds(1);
    private static readonly TimeSpan LongestStall = TimeSpan.FromSeconds(2);
    private static readonly float[] Mixed = new float[FramesPerBuffer * 2];
    private static readonly Lock StreamGate = new();

    /// <summary>Null while the system's sound server is away.</summary>
    private static SDL_AudioStream* s_stream;
    private static long s_given,
        s_played,
        s_lastPlayed;
    private static Thread? s_thread;
    private static volatile bool s_isHeld,
        s_isEnding;

    /// <summary>Whether anybody hears the game. Nobody: no sound is made at all.</summary>
    public static bool IsOpen { get; private set; }

    /// <summary>Without loudspeakers it logs a line and leaves the game silent, until the window hears that some were plugged in.</summary>
    public static void Open()
    {
        if (IsOpen)
            return;
        s_stream = OpenStream();
        if (s_stream is null)
        {
            Log.Info($"[Sound] There is nothing to play on; the game stays silent. {SDL3.SDL_GetError()}");
            return;
        }
        IsOpen = true;
        s_isEnding = false;
        s_isHeld = false;
        s_thread = new Thread(Feed)
        {
            Name = "Sound",
            IsBackground = true,
            Priority = ThreadPriority.AboveNormal,
        };
        s_thread.Start();
    }

    /// <summary>A device that was just plugged in becomes the system's choice only a moment later.</summary>
    internal static void OpenSoon() => AfterPause(Open);

    /// <summary>Gives the sound to the caller, who fetches it with <see cref="Record"/>, in place of a sound card.</summary>
    public static void OpenForRecording()
    {
        Close();
        IsOpen = true;
    }

    /// <summary>The next samples as the player would hear them: 48000 a second, left and right in turn.</summary>
    public static void Record(Span<float> stereo) => Mixer.Mix(stereo);

    public static void Close()
    {
        if (!IsOpen)
            return;
        s_isEnding = true;
        s_thread?.Join();
        (s_thread, IsOpen) = (null, false);
        Mixer.Clear();
    }

    /// <summary>
    /// When the sound server of a Linux desktop starts anew, SDL keeps its link to the old one, and plays into nothing for good. No event
    /// tells that from an unplugged headset, so each lost device begins SDL's sound anew. With PipeWire there is no event at all, only a
    /// stream that no longer flows.
    /// </summary>
    internal static void FindServerAgain()
    {
        if (!OperatingSystem.IsLinux() || s_stream is null)
            return;
        var wasRecording = RecordingDevice.CloseAtOnce();
        lock (StreamGate)
        {
            SDL3.SDL_DestroyAudioStream(s_stream);
            s_stream = null;
            // Another way to the sound card would keep the card from the server.
            SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, SDL3.SDL_GetCurrentAudioDriver());
            ForgetServer();
        }
        // What else was lost with the old link is no news any more.
        SDL3.SDL_FlushEvent((uint)SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED);
        Reopen();
        // Later, the player may have stopped talking.
        if (wasRecording && s_stream is not null)
            RecordingDevice.Open(Microphone.Rate);
    }

    /// <summary>Silence while the game is in the background.</summary>
    internal static void Hold(bool held) => s_isHeld = held;

    /// <summary>The stream goes on when its device is gone; the system's next one then takes it over.</summary>
    private static SDL_AudioStream* OpenStream()
    {
        if (!SDL3.SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            return null;
        var format = new SDL_AudioSpec
        {
            format = SDL3.SDL_AUDIO_F32,
            channels = 2,
            freq = Mixer.Rate,
        };
        (s_given, s_played) = (0, 0);
        var stream = SDL3.SDL_OpenAudioDeviceStream(SDL3.SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, null, 0);
        if (stream is not null)
            SDL3.SDL_ResumeAudioStreamDevice(stream);
        else if (SDL3.SDL_GetCurrentAudioDriver() == "pipewire")
        {
            // It doesn't tell SDL that a new device is the system's choice, only whoever comes later. So the next try will know.
            ForgetServer();
            SDL3.SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        }
        return stream;
    }

    private static void Reopen()
    {
        if (s_thread is null || s_stream is not null)
            return;
        var stream = OpenStream();
        lock (StreamGate)
            s_stream = stream;
        if (stream is null)
            AfterPause(Reopen);
        else
            Log.Info("[Sound] A device was lost; the sound goes on through the system's present one.");
    }

    private static void ForgetServer()
    {
        RecordingDevice.CloseAtOnce();
        while (SDL3.SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) != 0)
            SDL3.SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    private static void AfterPause(Action step) =>
        _ = Task.Delay(RetryPause).ContinueWith(_ => MainThread.Post(step), TaskScheduler.Default);

    private static void Feed()
    {
        try
        {
            for (; !s_isEnding; Thread.Sleep(s_stream is null ? BufferMilliseconds : 4))
                lock (StreamGate)
                    if (!s_isHeld)
                        FillUp();
        }
        catch (Exception failure)
        {
            Log.Exception(failure, "Sound");
        }
        finally
        {
            lock (StreamGate)
            {
                SDL3.SDL_DestroyAudioStream(s_stream);
                s_stream = null;
            }
        }
    }

    private static void FillUp()
    {
        const int size = FramesPerBuffer * 2 * sizeof(float);
        // Unheard, the sounds still come to their end.
        if (s_stream is null)
        {
            Mixer.Mix(Mixed);
            return;
        }
        var queued = SDL3.SDL_GetAudioStreamQueued(s_stream);
        WatchFlow(s_given - queued);
        for (; queued <= (BuffersAhead - 1) * size; queued += size, s_given += size)
        {
            Mixer.Mix(Mixed);
            fixed (float* first = Mixed)
                SDL3.SDL_PutAudioStreamData(s_stream, (nint)first, size);
        }
    }

    /// <summary>A stream that never flowed, as into a headset that is out of reach, would do so no sooner for being opened again.</summary>
    private static void WatchFlow(long played)
    {
        if (played != s_played)
            (s_played, s_lastPlayed) = (played, Stopwatch.GetTimestamp());
        else if (played > 0 && Stopwatch.GetElapsedTime(s_lastPlayed) > LongestStall)
        {
            s_lastPlayed = Stopwatch.GetTimestamp();
            MainThread.Post(FindServerAgain);
        }
    }
}
