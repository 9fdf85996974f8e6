namespace Quarnby.Engine;

/// <summary>
/// Brings the mixed sound to the loudspeakers. Without a sound card the game plays on in silence, and a tool may take the
/// sound itself instead.
/// </summary>
public static class SoundOutput
{
    /// <summary>Buffers, of 11 ms each, between two looks for a card in place of a lost one.</summary>
    private const int BuffersToNextTry = 200;

    private static readonly float[] Mixed = new float[SoundDevice.FramesPerBuffer * 2];
    private static readonly short[] Samples = new short[SoundDevice.FramesPerBuffer * 2];
    private static Thread? s_thread;
    private static volatile bool s_isHeld, s_isEnding;

    /// <summary>Whether anybody hears the game. Nobody: no sound is made at all.</summary>
    public static bool IsOpen { get; private set; }

    /// <summary>Opens the sound card; without one it logs a line and leaves the game silent.</summary>
    public static void Open()
    {
        if (IsOpen) return;
        if (TryOpenDevice() is not { } device)
        {
            Log.Info("[Sound] There is no sound card to play on; the game stays silent.");
            return;
        }
        (IsOpen, s_isEnding, s_isHeld) = (true, false, false);
        s_thread = new Thread(() => Feed(device)) { Name = "Sound", IsBackground = true, Priority = ThreadPriority.AboveNormal };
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
        if (!IsOpen) return;
        s_isEnding = true;
        s_thread?.Join();
        (s_thread, IsOpen) = (null, false);
        Mixer.Clear();
    }

    /// <summary>Silence while the game is in the background.</summary>
    internal static void Hold(bool held) => s_isHeld = held;

    private static SoundDevice? TryOpenDevice()
    {
        try { return SoundDevice.TryOpen(); }
        catch (Exception failure) when (failure is DllNotFoundException or FileNotFoundException or EntryPointNotFoundException or BadImageFormatException)
        {
            Log.Warning($"[Sound] OpenAL can't be loaded: {failure.Message}");
            return null;
        }
    }

    private static void Feed(SoundDevice? device)
    {
        try
        {
            while (!s_isEnding)
            {
                if (device is { IsConnected: false })
                {
                    Log.Info("[Sound] The sound card is gone; another one takes over as soon as there is one.");
                    device.Dispose();
                    device = null;
                }
                device ??= PlayToNobody();
                while (device is { WantsMore: true } && !s_isEnding)
                {
                    FillSamples();
                    device.Queue(Samples);
                }
                Thread.Sleep(4);
            }
        }
        catch (Exception failure) { Log.Exception(failure, "Sound"); }
        finally { device?.Dispose(); }
    }

    /// <summary>Lets the sounds run on for a while, then looks for a card.</summary>
    private static SoundDevice? PlayToNobody()
    {
        for (var i = 0; i < BuffersToNextTry && !s_isEnding; i++)
        {
            FillSamples();
            Thread.Sleep(1000 * SoundDevice.FramesPerBuffer / Mixer.Rate);
        }
        return s_isEnding ? null : TryOpenDevice();
    }

    private static void FillSamples()
    {
        if (s_isHeld)
        {
            Array.Clear(Samples);
            return;
        }
        Mixer.Mix(Mixed);
        for (var i = 0; i < Mixed.Length; i++) Samples[i] = (short)Math.Clamp(Mixed[i] * 32767, -32767, 32767);
    }
}
