using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>All that one canvas shows, ready to be drawn again and again until something on it changes.</summary>
internal sealed class QuadList : IDisposable
{
    /// <summary>Quads that are drawn in one call. Their order among each other is that of painting.</summary>
    private sealed class Batch
    {
        public readonly List<Quad> Quads = [];
        public QuadClass Class;
        public Sprite? Own;
        public Area Bounds;
    }

    /// <summary>Own is the sprite whose own texture the quads show.</summary>
    public readonly record struct Part(int Start, int Count, QuadClass Class, Sprite? Own);

    private readonly List<Batch> _batches = [];
    private readonly List<Quad> _quads = [];
    private readonly List<ClipShape> _clips = [];
    private GpuBuffer? _quadBuffer,
        _clipBuffer;
    private int _batchCount;
    private bool _isSent;

    public List<Part> Parts { get; } = [];
    public bool IsEmpty => _batchCount == 0;

    public void Clear()
    {
        for (var i = 0; i < _batchCount; i++)
            _batches[i].Quads.Clear();
        _batchCount = 0;
        _clips.Clear();
        _clips.Add(default);
        _isSent = false;
    }

    /// <summary>Joins the last call of its kind, unless something painted since lies between.</summary>
    public void Add(in Quad quad, QuadClass kind, Area bounds, Sprite? own)
    {
        for (var i = _batchCount - 1; i >= 0; i--)
        {
            var batch = _batches[i];
            if (batch.Class == kind && batch.Own == own)
            {
                batch.Quads.Add(quad);
                batch.Bounds = batch.Bounds.With(bounds);
                return;
            }
            if (batch.Bounds.Overlaps(bounds))
                break;
        }
        if (_batchCount == _batches.Count)
            _batches.Add(new());
        var added = _batches[_batchCount++];
        added.Class = kind;
        added.Own = own;
        added.Bounds = bounds;
        added.Quads.Add(quad);
    }

    public int Add(in ClipShape clip)
    {
        _clips.Add(clip);
        return _clips.Count - 1;
    }

    public void Bind()
    {
        _quadBuffer ??= new(changesOften: true);
        _clipBuffer ??= new(changesOften: true);
        if (!_isSent)
            Send();
        Gpu.GL.BindBufferBase(BufferTargetARB.ShaderStorageBuffer, 2, _quadBuffer.Id);
        Gpu.GL.BindBufferBase(BufferTargetARB.ShaderStorageBuffer, 3, _clipBuffer.Id);
    }

    private void Send()
    {
        _quads.Clear();
        Parts.Clear();
        for (var i = 0; i < _batchCount; i++)
        {
            var batch = _batches[i];
            Parts.Add(new(_quads.Count, batch.Quads.Count, batch.Class, batch.Own));
            _quads.AddRange(CollectionsMarshal.AsSpan(batch.Quads));
        }
        _quadBuffer!.Replace<Quad>(CollectionsMarshal.AsSpan(_quads));
        _clipBuffer!.Replace<ClipShape>(CollectionsMarshal.AsSpan(_clips));
        _isSent = true;
    }

    public void Dispose()
    {
        _quadBuffer?.Dispose();
        _clipBuffer?.Dispose();
        (_quadBuffer, _clipBuffer) = (null, null);
    }
}
