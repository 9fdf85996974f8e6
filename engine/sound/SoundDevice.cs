/*
 * Streams 16-bit stereo sound through a few buffers that OpenAL plays one after the other. TryOpen
 * yields the device with its context; from then on the caller asks WantsMore and, while it is
 * true, hands samples to Queue. Buffers come from the unused ones first, and later from those that
 * the source has played.
 */
using Silk.NET.OpenAL;

namespace Quarnby.Engine;

/// <summary>The machine's sound card: one OpenAL source that plays a queue of small buffers.</summary>
internal sealed unsafe class SoundDevice : IDisposable
{
    public const int FramesPerBuffer = 512;
    private const int BufferCount = 5;

    /// <summary>ALC_CONNECTED, which the bindings don't name.</summary>
    private const GetContextInteger Connected = (GetContextInteger)0x313;

    private readonly ALContext _contexts;
    private readonly AL _al;
    private readonly Device* _device;
    private readonly Context* _context;
    private readonly uint[] _buffers;
    private readonly uint _source;
    /// <summary>
    /// Falls from 5 to 0 as buffers are queued for the first time, and never rises again.
    /// </summary>
    private int _unused = BufferCount;

    private SoundDevice(ALContext contexts, Device* device, Context* context)
    {
        _contexts = contexts;
        _device = device;
        _context = context;
        // OpenAL calls act on the current context, so this must come before the source and the
        // buffers are made.
        contexts.MakeContextCurrent(context);
        _al = AL.GetApi(soft: true);
        _source = _al.GenSource();
        _buffers = _al.GenBuffers(BufferCount);
    }

    /// <summary>Null when there is no card to play on.</summary>
    public static SoundDevice? TryOpen()
    {
        var contexts = ALContext.GetApi(soft: true);
        var device = contexts.OpenDevice("");
        if (device is null) return null;
        var context = contexts.CreateContext(device, null);
        if (context is not null) return new SoundDevice(contexts, device, context);
        contexts.CloseDevice(device);
        return null;
    }

    /// <summary>False once the card was taken away.</summary>
    public bool IsConnected
    {
        get
        {
            int connected;
            _contexts.GetContextProperty(_device, Connected, 1, &connected);
            return connected != 0;
        }
    }

    public bool WantsMore
    {
        get
        {
            if (_unused > 0) return true;
            _al.GetSourceProperty(_source, GetSourceInteger.BuffersProcessed, out var played);
            return played > 0;
        }
    }

    /// <summary>
    /// Call it only while WantsMore is true: with no unused buffer left, it has to take back a
    /// played one. Playing starts with the fifth buffer, when 5 times 512 frames, some 53 ms, lie
    /// ready.
    /// </summary>
    public void Queue(short[] samples)
    {
        uint buffer;
        if (_unused > 0) buffer = _buffers[--_unused];
        else _al.SourceUnqueueBuffers(_source, 1, &buffer);
        fixed (short* first = samples) _al.BufferData(buffer, BufferFormat.Stereo16, first, samples.Length * sizeof(short), Mixer.Rate);
        _al.SourceQueueBuffers(_source, 1, &buffer);
        _al.GetSourceProperty(_source, GetSourceInteger.SourceState, out var state);
        // It also stops by itself when the machine was too busy to fill the queue.
        if (_unused == 0 && state != (int)SourceState.Playing) _al.SourcePlay(_source);
    }

    public void Dispose()
    {
        // Buffers can't be deleted while a source holds them, so the source goes first.
        _al.SourceStop(_source);
        _al.DeleteSource(_source);
        _al.DeleteBuffers(_buffers);
        _contexts.MakeContextCurrent(null);
        _contexts.DestroyContext(_context);
        _contexts.CloseDevice(_device);
    }
}
