using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>Memory of the graphics device for vertices, indices, instances or shader data. It grows and never shrinks.</summary>
internal sealed unsafe class GpuBuffer : IDisposable
{
    private readonly BufferUsageARB _usage;

    public uint Id { get; private set; }
    public int Capacity { get; private set; }

    public GpuBuffer(bool changesOften = false)
        : this(changesOften ? BufferUsageARB.StreamDraw : BufferUsageARB.StaticDraw) { }

    private GpuBuffer(BufferUsageARB usage)
    {
        _usage = usage;
        Id = Gpu.GL.GenBuffer();
    }

    /// <summary>For what the device writes and the game reads.</summary>
    public static GpuBuffer ForReading(int bytes)
    {
        var buffer = new GpuBuffer(BufferUsageARB.StreamRead);
        buffer.Reserve(bytes);
        return buffer;
    }

    public static GpuBuffer Of<T>(ReadOnlySpan<T> data)
        where T : unmanaged
    {
        var buffer = new GpuBuffer();
        buffer.Replace(data);
        return buffer;
    }

    /// <summary>New content from the start on. The driver gives fresh memory, so that nobody waits for the last frame.</summary>
    public void Replace<T>(ReadOnlySpan<T> data)
        where T : unmanaged
    {
        var bytes = MemoryMarshal.AsBytes(data);
        Reserve(bytes.Length);
        Write(0, data);
    }

    /// <summary>Fresh memory for at least so many bytes; the old content is gone.</summary>
    public void Reserve(int bytes)
    {
        if (bytes > Capacity)
            Capacity = Math.Max(bytes, Capacity * 3 / 2);
        Bound.Write(Id);
        Gpu.GL.BufferData(Bound.ForWriting, (nuint)Math.Max(Capacity, 16), null, _usage);
    }

    public void Write<T>(int offset, ReadOnlySpan<T> data)
        where T : unmanaged
    {
        if (data.IsEmpty)
            return;
        Bound.Write(Id);
        fixed (T* from = data)
            Gpu.GL.BufferSubData(Bound.ForWriting, offset, (nuint)(data.Length * sizeof(T)), from);
    }

    /// <summary>From the start on. It waits for the device.</summary>
    public void Read(Span<byte> into)
    {
        Bound.Write(Id);
        fixed (byte* to = into)
            Gpu.GL.GetBufferSubData(Bound.ForWriting, 0, (nuint)into.Length, to);
    }

    public void Dispose()
    {
        if (Id != 0)
            Bound.DeleteBuffer(Id);
        Id = 0;
        GC.SuppressFinalize(this);
    }

    ~GpuBuffer() => ForgottenMemory.Add($"a buffer of {Capacity} bytes");
}
