using System.Runtime.CompilerServices;

namespace Quarnby;

/// <summary>A GPU buffer for a list whose length changes. It at least doubles when it must grow, and never shrinks.</summary>
internal sealed class GrowingBuffer<T>(int leastCapacity, string name) : IDisposable
    where T : unmanaged
{
    /// <summary>None before the first list.</summary>
    public GraphicsBuffer? Buffer { get; private set; }

    public GraphicsBuffer Send(ReadOnlySpan<T> list)
    {
        if (Buffer is null || Buffer.Count < list.Length)
        {
            var capacity = Math.Max(leastCapacity, Math.Max(list.Length, 2 * (Buffer?.Count ?? 0)));
            var larger = new GraphicsBuffer(capacity, Unsafe.SizeOf<T>(), name);
            Buffer?.Dispose();
            Buffer = larger;
        }
        Buffer.Write(0, list);
        return Buffer;
    }

    /// <summary>It can be used again afterwards.</summary>
    public void Dispose()
    {
        Buffer?.Dispose();
        Buffer = null;
    }
}
