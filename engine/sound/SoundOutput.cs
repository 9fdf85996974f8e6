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

    private static readonly float[] Mixed = new float[FramesPerBuffer * 2];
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
        var stream = OpenStream();
        if (stream is null)
        {
            Log.Info($"[Sound] There is nothing to play on; the game stays silent: {SDL3.SDL_GetError()}");
            return;
        }
        IsOpen = true;
        s_isEnding = false;
        s_isHeld = false;
        s_thread = new Thread(() => Feed(stream))
        {
            Name = "Sound",
            IsBackground = true,
            Priority = ThreadPriority.AboveNormal,
        };
        s_thread.Start();
    }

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
        var stream = SDL3.SDL_OpenAudioDeviceStream(SDL3.SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, null, 0);
        if (stream is not null)
            SDL3.SDL_ResumeAudioStreamDevice(stream);
        return stream;
    }

    private static void Feed(SDL_AudioStream* stream)
    {
        try
        {
            for (; !s_isEnding; Thread.Sleep(4))
                if (!s_isHeld)
                    FillUp(stream);
        }
        catch (Exception failure)
        {
            Log.Exception(failure, "Sound");
        }
        finally
        {
            SDL3.SDL_DestroyAudioStream(stream);
        }
    }

    private static void FillUp(SDL_AudioStream* stream)
    {
        const int size = FramesPerBuffer * 2 * sizeof(float);
        for (var queued = SDL3.SDL_GetAudioStreamQueued(stream); queued <= (BuffersAhead - 1) * size; queued += size)
        {
            Mixer.Mix(Mixed);
            fixed (float* first = Mixed)
                SDL3.SDL_PutAudioStreamData(stream, (nint)first, size);
        }
    }
}
