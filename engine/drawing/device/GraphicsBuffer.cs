using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>
/// Memory of the graphics device that kernels read and write. It has a fixed size and starts zeroed; without a window it only
/// knows its size.
/// </summary>
public sealed unsafe class GraphicsBuffer : IDisposable
{
    private uint _words,
        _wordRows,
        _vectors;

    public int Count { get; }
    public int Stride { get; }
    internal string Name { get; }
    public long Bytes => (long)Count * Stride;
    internal bool IsDisposed { get; private set; }

    /// <summary>Of all buffers that were made and not given back.</summary>
    public static long BytesInUse { get; private set; }

    /// <summary>For tests: beyond so many <see cref="BytesInUse"/> a new buffer fails as if the device's memory were full.</summary>
    public static long MostBytes { get; set; } = long.MaxValue;

    internal uint Id { get; private set; }

    /// <summary>The buffer as a "usamplerBuffer" of single words, which doesn't count among a kernel's storage buffers.</summary>
    internal uint Words => _words != 0 ? _words : _words = ViewAs(SizedInternalFormat.R32ui);

    /// <summary>The buffer as an "isamplerBuffer" of four words each.</summary>
    internal uint WordRows => _wordRows != 0 ? _wordRows : _wordRows = ViewAs(SizedInternalFormat.Rgba32i);

    /// <summary>The buffer as a "samplerBuffer" of four floats each.</summary>
    internal uint Vectors => _vectors != 0 ? _vectors : _vectors = ViewAs(SizedInternalFormat.Rgba32f);

    /// <exception cref="InsufficientMemoryException">The device has no room for it.</exception>
    public GraphicsBuffer(int count, int stride, string name)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(count);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(stride);
        (Count, Stride, Name) = (count, stride, name);
        if (Bytes > MostBytes - BytesInUse || (GraphicsSettings.CanDraw && !TryAllocate()))
            throw new InsufficientMemoryException($"The graphics device has no room for the {Bytes} bytes of {name}.");
        BytesInUse += Bytes;
    }

    /// <summary>The offset counts in <typeparamref name="T"/>, which need not have the buffer's stride.</summary>
    public void Write<T>(int offset, ReadOnlySpan<T> data)
        where T : unmanaged
    {
        CheckRange(offset, data.Length, sizeof(T));
        if (Id == 0 || data.IsEmpty)
            return;
        Bound.Write(Id);
        fixed (T* from = data)
            Gpu.GL.BufferSubData(Bound.ForWriting, (nint)offset * sizeof(T), (nuint)data.Length * (nuint)sizeof(T), from);
    }

    /// <summary>Waits for the device to finish, so never in a frame. Zeros without a window.</summary>
    public void Read<T>(int offset, Span<T> into)
        where T : unmanaged
    {
        CheckRange(offset, into.Length, sizeof(T));
        into.Clear();
        if (Id == 0 || into.IsEmpty)
            return;
        Bound.Write(Id);
        fixed (T* to = into)
            Gpu.GL.GetBufferSubData(Bound.ForWriting, (nint)offset * sizeof(T), (nuint)into.Length * (nuint)sizeof(T), to);
    }

    public void Dispose()
    {
        if (IsDisposed)
            return;
        IsDisposed = true;
        BytesInUse -= Bytes;
        if (Id != 0 && GraphicsSettings.CanDraw)
        {
            Gpu.GL.DeleteTextures([_words, _wordRows, _vectors]);
            Bound.DeleteBuffer(Id);
        }
        Id = _words = _wordRows = _vectors = 0;
        GC.SuppressFinalize(this);
    }

    ~GraphicsBuffer()
    {
        if (Id != 0)
            ForgottenMemory.Add($"the buffer {Name}");
    }

    public override string ToString() => Name;

    /// <summary>OpenGL tells of a failure only when asked; a buffer without memory would swallow all that is written to it.</summary>
    private bool TryAllocate()
    {
        var gl = Gpu.GL;
        // Forgets an earlier error, which would stand in the way of ours.
        gl.GetError();
        Id = gl.GenBuffer();
        Bound.Write(Id);
        gl.BufferData(Bound.ForWriting, (nuint)Bytes, null, BufferUsageARB.DynamicDraw);
        if (gl.GetError() == GLEnum.OutOfMemory)
        {
            Bound.DeleteBuffer(Id);
            Id = 0;
            return false;
        }
        gl.ClearBufferData((GLEnum)Bound.ForWriting, GLEnum.R8, GLEnum.Red, GLEnum.UnsignedByte, null);
        return true;
    }

    private void CheckRange(int offset, int length, int size)
    {
        ObjectDisposedException.ThrowIf(IsDisposed, this);
        if (offset < 0 || ((long)offset + length) * size > Bytes)
            throw new ArgumentOutOfRangeException(nameof(offset), $"{length} × {size} bytes from {offset} on don't fit into {Name}.");
    }

    private uint ViewAs(SizedInternalFormat format)
    {
        Gpu.GL.CreateTextures(TextureTarget.TextureBuffer, 1, out uint view);
        Gpu.GL.TextureBuffer(view, format, Id);
        return view;
    }
}
