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
    private const int FrameSize = 2 * sizeof(float);
    private const int BufferSize = FramesPerBuffer * FrameSize;
    private const int BuffersAhead = 5;
    private const int BufferMilliseconds = 1000 * FramesPerBuffer / Mixer.Rate;
    private const int PollMilliseconds = 4,
        LongestPlayOut = 200;

    /// <summary>What the system is asked to hold where its usual 21 ms run dry.</summary>
    private const int LongDeviceFrames = 4096;

    private static readonly TimeSpan RetryPause = TimeSpan.FromSeconds(1);
    private static readonly TimeSpan LongestStall = TimeSpan.FromSeconds(2);
    private static readonly float[] Mixed = new float[FramesPerBuffer * 2];
    private static readonly Lock StreamGate = new();

    /// <summary>Null while the system's sound server is away.</summary>
    private static SDL_AudioStream* s_stream;
    private static long s_given,
        s_played,
        s_lastPlayed;
    private static GapWatch s_gaps = new();
    private static bool s_hadGaps;

    /// <summary>Of the last sample that was given. The sound fades before it stops, or it would end with a tick.</summary>
    private static float s_loudness;
    private static Thread? s_thread;
    private static bool s_isEnding;

    /// <summary>Opens again what was open, or has been plugged in, once the sound is no longer held.</summary>
    private static Action? s_goOn;

    /// <summary>Whether anybody hears the game. Nobody: no sound is made at all.</summary>
    public static bool IsOpen { get; private set; }

    /// <summary>The game is in the background: nobody hears it now, but will again.</summary>
    internal static bool IsHeld { get; private set; }

    /// <summary>Without loudspeakers it logs a line and leaves the game silent, until the window hears that some were plugged in.</summary>
    public static void Open()
    {
        if (IsOpen)
            return;
        if (IsHeld)
        {
            s_goOn ??= Open;
            return;
        }
        s_stream = OpenStream();
        if (s_stream is null)
        {
            Log.Info($"[Sound] There is nothing to play on; the game stays silent. {SDL3.SDL_GetError()}");
            return;
        }
        BeginFeeding();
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
        (IsHeld, s_goOn) = (false, null);
        Stop();
        s_thread?.Join();
        s_thread = null;
    }

    /// <summary>
    /// When the sound server of a Linux desktop starts anew, SDL keeps its link to the old one, and plays into nothing for good. No event
    /// tells that from an unplugged headset, so each lost device begins SDL's sound anew. With PipeWire there is no event at all, only a
    /// stream that no longer flows.
    /// </summary>
    internal static void FindServerAgain()
    {
        if (!OperatingSystem.IsLinux() || !IsOpen || s_stream is null)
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

    /// <summary>
    /// Where all cores draw, or gaps were heard, sounds come some 35 ms later for it. Only PulseAudio takes a long buffer in small pieces;
    /// for other systems more would have to be mixed ahead.
    /// </summary>
    public static bool NeedsLongBuffer(string? system, bool isDrawnBySoftware, bool hadGaps) =>
        system == "pulseaudio" && (isDrawnBySoftware || hadGaps);

    /// <summary>Closes the way to the loudspeakers, so that neither the game nor the system works for silence, or opens it again.</summary>
    internal static void Hold(bool held)
    {
        if (held == IsHeld)
            return;
        IsHeld = held;
        if (held && IsOpen)
        {
            s_goOn = s_thread is null ? OpenForRecording : OpenAgain;
            Stop();
        }
        else if (!held)
        {
            var goOn = s_goOn;
            s_goOn = null;
            goOn?.Invoke();
        }
    }

    private static bool HasLongBuffer => NeedsLongBuffer(SDL3.SDL_GetCurrentAudioDriver(), GraphicsSettings.IsSoftware, s_hadGaps);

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
        (s_given, s_played, s_gaps) = (0, 0, new());
        if (HasLongBuffer)
            SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, $"{LongDeviceFrames}");
        var stream = SDL3.SDL_OpenAudioDeviceStream(SDL3.SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, null, 0);
        // A microphone would come later for it.
        SDL3.SDL_ResetHint(SDL3.SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES);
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

    /// <summary>The last sounds fade. Their thread still waits until they were heard.</summary>
    private static void Stop()
    {
        if (!IsOpen)
            return;
        lock (StreamGate)
        {
            FadeOut();
            (IsOpen, s_isEnding) = (false, true);
        }
        Mixer.Clear();
    }

    private static void BeginFeeding()
    {
        (IsOpen, s_isEnding) = (true, false);
        s_thread = new Thread(Feed) { Name = "Sound", IsBackground = true };
        s_thread.Start();
    }

    private static void OpenAgain()
    {
        s_thread?.Join();
        // Nothing told of a new sound server while there was no stream.
        if (OperatingSystem.IsLinux())
            ForgetServer();
        s_stream = OpenStream();
        BeginFeeding();
        if (s_stream is null)
            AfterPause(Reopen);
    }

    private static void Reopen()
    {
        if (!IsOpen || s_stream is not null)
            return;
        var stream = OpenStream();
        lock (StreamGate)
            s_stream = stream;
        if (stream is null)
            AfterPause(Reopen);
        else
            Log.Info("[Sound] The sound goes on through the system's present device.");
    }

    /// <summary>Opens the stream anew, with more sound lying ready at the system, unless it has that already or takes none.</summary>
    private static void Lengthen()
    {
        if (!IsOpen || s_stream is null || HasLongBuffer)
            return;
        s_hadGaps = true;
        if (!HasLongBuffer)
            return;
        lock (StreamGate)
        {
            SDL3.SDL_DestroyAudioStream(s_stream);
            s_stream = null;
        }
        Log.Info("[Sound] The sound had gaps; from now on more of it lies ready.");
        Reopen();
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
        // The runtime's own priorities do nothing on Linux.
        SDL3.SDL_SetCurrentThreadPriority(SDL_ThreadPriority.SDL_THREAD_PRIORITY_HIGH);
        try
        {
            while (FillUp())
                Thread.Sleep(s_stream is null ? BufferMilliseconds : PollMilliseconds);
            PlayOut();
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

    /// <summary>False once nothing more is to follow.</summary>
    private static bool FillUp()
    {
        lock (StreamGate)
        {
            if (s_isEnding)
                return false;
            if (s_stream is null)
                // Unheard, the sounds still come to their end.
                Mixer.Mix(Mixed);
            else
                FillStream();
            return true;
        }
    }

    private static void FillStream()
    {
        var queued = SDL3.SDL_GetAudioStreamQueued(s_stream);
        var taken = s_given - queued;
        WatchFlow(taken);
        if (taken > 0 && s_gaps.Sees((double)taken / (Mixer.Rate * FrameSize), SteadyClock.Seconds))
        {
            s_gaps = new();
            MainThread.Post(Lengthen);
        }
        for (; queued <= (BuffersAhead - 1) * BufferSize; queued += BufferSize)
            Give(loudness: 1);
    }

    private static void FadeOut()
    {
        if (s_stream is null || s_loudness == 0)
            return;
        Give(loudness: 0);
    }

    private static void Give(float loudness)
    {
        Mixer.Mix(Mixed);
        if (s_loudness != loudness)
            Fade(Mixed, s_loudness, loudness);
        s_loudness = loudness;
        fixed (float* first = Mixed)
            SDL3.SDL_PutAudioStreamData(s_stream, (nint)first, BufferSize);
        s_given += BufferSize;
    }

    private static void Fade(Span<float> stereo, float from, float to)
    {
        for (var i = 0; i < stereo.Length; i++)
            stereo[i] *= Maths.Lerp(from, to, (float)i / stereo.Length);
    }

    /// <summary>Waits until what was given has been heard.</summary>
    private static void PlayOut()
    {
        if (s_stream is null)
            return;
        var left = LongestPlayOut;
        while (SDL3.SDL_GetAudioStreamQueued(s_stream) > 0 && (left -= PollMilliseconds) > 0)
            Thread.Sleep(PollMilliseconds);
        SDL_AudioSpec format;
        int framesInDevice;
        if (SDL3.SDL_GetAudioDeviceFormat(SDL3.SDL_GetAudioStreamDevice(s_stream), &format, &framesInDevice))
            Thread.Sleep(1000 * framesInDevice / format.freq);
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
