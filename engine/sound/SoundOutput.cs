using Silk.NET.OpenAL;

namespace Quarnby.Engine;

/// <summary>
/// Brings the mixed sound to the loudspeakers. Without a sound card the game plays on in silence, and a tool may take the
/// sound itself instead.
/// </summary>
public static unsafe class SoundOutput
{
    private const int FramesPerBuffer = 512;
    private const int BufferCount = 5;

    private static readonly float[] Mixed = new float[FramesPerBuffer * 2];
    private static readonly short[] Samples = new short[FramesPerBuffer * 2];
    private static Thread? s_thread;
    private static volatile bool s_isHeld,
        s_isEnding;

    /// <summary>Whether anybody hears the game. Nobody: no sound is made at all.</summary>
    public static bool IsOpen { get; private set; }

    /// <summary>Opens the sound card; without one it logs a line and leaves the game silent.</summary>
    public static void Open()
    {
        if (IsOpen)
            return;
        Device? device = null;
        try
        {
            device = Device.TryOpen();
        }
        catch (Exception failure)
            when (failure is DllNotFoundException or FileNotFoundException or EntryPointNotFoundException or BadImageFormatException)
        {
            Log.Warning($"[Sound] OpenAL can't be loaded: {failure.Message}");
        }
        if (device is null)
        {
            Log.Info("[Sound] There is no sound card to play on; the game stays silent.");
            return;
        }
        IsOpen = true;
        s_isEnding = false;
        s_isHeld = false;
        s_thread = new Thread(() => Feed(device))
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

    private static void Feed(Device device)
    {
        try
        {
            while (!s_isEnding)
            {
                while (device.WantsMore && !s_isEnding)
                {
                    if (s_isHeld)
                        Array.Clear(Samples);
                    else
                        MixSamples();
                    device.Queue(Samples);
                }
                Thread.Sleep(4);
            }
        }
        catch (Exception failure)
        {
            Log.Exception(failure, "Sound");
        }
        finally
        {
            device.Dispose();
        }
    }

    private static void MixSamples()
    {
        Mixer.Mix(Mixed);
        for (var i = 0; i < Mixed.Length; i++)
            Samples[i] = (short)Math.Clamp(Mixed[i] * 32767, -32767, 32767);
    }

    /// <summary>One OpenAL source that plays a queue of small buffers.</summary>
    private sealed class Device : IDisposable
    {
        private readonly ALContext _contexts;
        private readonly AL _al;
        private readonly uint[] _buffers;
        private readonly uint _source;
        private readonly Silk.NET.OpenAL.Device* _device;
        private readonly Context* _context;
        private int _unused = BufferCount;

        private Device(ALContext contexts, Silk.NET.OpenAL.Device* device, Context* context)
        {
            _contexts = contexts;
            _device = device;
            _context = context;
            contexts.MakeContextCurrent(context);
            _al = AL.GetApi(soft: true);
            _source = _al.GenSource();
            _buffers = _al.GenBuffers(BufferCount);
        }

        public static Device? TryOpen()
        {
            var contexts = ALContext.GetApi(soft: true);
            var device = contexts.OpenDevice("");
            if (device is null)
                return null;
            var context = contexts.CreateContext(device, null);
            if (context is not null)
                return new Device(contexts, device, context);
            contexts.CloseDevice(device);
            return null;
        }

        public bool WantsMore
        {
            get
            {
                if (_unused > 0)
                    return true;
                _al.GetSourceProperty(_source, GetSourceInteger.BuffersProcessed, out var played);
                return played > 0;
            }
        }

        public void Queue(short[] samples)
        {
            uint buffer;
            if (_unused > 0)
                buffer = _buffers[--_unused];
            else
                _al.SourceUnqueueBuffers(_source, 1, &buffer);
            fixed (short* first = samples)
                _al.BufferData(buffer, BufferFormat.Stereo16, first, samples.Length * sizeof(short), Mixer.Rate);
            _al.SourceQueueBuffers(_source, 1, &buffer);
            _al.GetSourceProperty(_source, GetSourceInteger.SourceState, out var state);
            // It also stops by itself when the machine was too busy to fill the queue.
            if (_unused == 0 && state != (int)SourceState.Playing)
                _al.SourcePlay(_source);
        }

        public void Dispose()
        {
            _al.SourceStop(_source);
            _al.DeleteSource(_source);
            _al.DeleteBuffers(_buffers);
            _contexts.MakeContextCurrent(null);
            _contexts.DestroyContext(_context);
            _contexts.CloseDevice(_device);
        }
    }
}
