using System.Runtime.InteropServices;

namespace Quarnby.Engine;

/// <summary>All that one canvas shows, ready to be drawn again and again until something on it changes.</summary>
internal sealed class QuadList : IDisposable
{
    /// <summary>Quads that show the same live picture, or none.</summary>
    public readonly record struct Part(int Start, int Count, CameraPicture? Live);

    private readonly List<Quad> _quads = [];
    private readonly List<ClipShape> _clips = [];
    private GpuBuffer? _quadBuffer, _clipBuffer;
    private bool _isSent;

    public List<Part> Parts { get; } = [];
    public int Count => _quads.Count;

    public void Clear()
    {
        _quads.Clear();
        _clips.Clear();
        Parts.Clear();
        _clips.Add(default);
        _isSent = false;
    }

    public void Add(in Quad quad, CameraPicture? live = null)
    {
        var last = Parts.Count - 1;
        // A quad without a live picture can be drawn with any.
        if (last >= 0 && (live is null || Parts[last].Live is null || Parts[last].Live == live))
            Parts[last] = new(Parts[last].Start, Parts[last].Count + 1, live ?? Parts[last].Live);
        else Parts.Add(new(_quads.Count, 1, live));
        _quads.Add(quad);
    }

    public int Add(in ClipShape clip)
    {
        _clips.Add(clip);
        return _clips.Count - 1;
    }

    public ClipShape ClipAt(int index) => _clips[index];

    public void Bind()
    {
        _quadBuffer ??= new(changesOften: true);
        _clipBuffer ??= new(changesOften: true);
        if (!_isSent)
        {
            _quadBuffer.Replace<Quad>(CollectionsMarshal.AsSpan(_quads));
            _clipBuffer.Replace<ClipShape>(CollectionsMarshal.AsSpan(_clips));
            _isSent = true;
        }
        Gpu.GL.BindBufferBase(Silk.NET.OpenGL.BufferTargetARB.ShaderStorageBuffer, 8, _quadBuffer.Id);
        Gpu.GL.BindBufferBase(Silk.NET.OpenGL.BufferTargetARB.ShaderStorageBuffer, 9, _clipBuffer.Id);
    }

    public void Dispose()
    {
        _quadBuffer?.Dispose();
        _clipBuffer?.Dispose();
        (_quadBuffer, _clipBuffer) = (null, null);
    }
}
