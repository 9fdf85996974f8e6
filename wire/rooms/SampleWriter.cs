using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Quarnby.Wire;

/// <summary>Collects the few values of one sample of a stream, each with its type. It is used again for the next.</summary>
public sealed class SampleWriter
{
    private readonly byte[] _bytes = new byte[Limits.SampleBytes];
    private int _length;

    public ReadOnlyMemory<byte> Written => _bytes.AsMemory(0, _length);

    public void Write(byte value) => Write(ValueTag.Byte, value);

    public void Write(int value) => Write(ValueTag.Int, value);

    public void Write(float value) => Write(ValueTag.Float, value);

    public void Write(Vector3 value) => Write(ValueTag.Vector, value);

    public void Clear() => _length = 0;

    private void Write<T>(ValueTag tag, T value)
        where T : unmanaged
    {
        var end = _length + 1 + Unsafe.SizeOf<T>();
        if (end > _bytes.Length)
            throw new InvalidOperationException($"A sample holds at most {Limits.SampleBytes} bytes.");
        _bytes[_length] = (byte)tag;
        MemoryMarshal.Write(_bytes.AsSpan(_length + 1), in value);
        _length = end;
    }
}
