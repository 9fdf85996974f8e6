using System.Runtime.InteropServices;

namespace Quarnby.Wire;

/// <summary>
/// Reads a sample that another player wrote. Each call takes one value, and is false, with a zero, when there is none left, when
/// it has another type or when it is no finite number.
/// </summary>
public ref struct SampleReader
{
    private ReadOnlySpan<byte> _rest;

    public SampleReader(ReadOnlySpan<byte> sample)
    {
        for (_rest = sample; !TakeNext().IsEmpty; )
            Count++;
        _rest = sample;
    }

    /// <summary>How many values the whole sample holds.</summary>
    public int Count { get; }

    public bool TryRead(out byte value) => TryRead(ValueTag.Byte, out value);

    public bool TryRead(out int value) => TryRead(ValueTag.Int, out value);

    public bool TryRead(out float value) => TryRead(ValueTag.Float, out value) && (float.IsFinite(value) || Refuse(out value));

    public bool TryRead(out Vector3 value) =>
        TryRead(ValueTag.Vector, out value) && (float.IsFinite(value.LengthSquared()) || Refuse(out value));

    private bool TryRead<T>(ValueTag tag, out T value)
        where T : unmanaged =>
        TakeNext() is [var found, .. var bytes] && found == (byte)tag ? MemoryMarshal.TryRead(bytes, out value) : Refuse(out value);

    private static bool Refuse<T>(out T value)
        where T : unmanaged
    {
        value = default;
        return false;
    }

    /// <summary>The next value with its tag; empty at the end, and from the first flaw on.</summary>
    private ReadOnlySpan<byte> TakeNext()
    {
        var size = (_rest.IsEmpty ? ValueTag.Null : (ValueTag)_rest[0]) switch
        {
            ValueTag.Byte => 1 + sizeof(byte),
            ValueTag.Int => 1 + sizeof(int),
            ValueTag.Float => 1 + sizeof(float),
            ValueTag.Vector => 1 + 3 * sizeof(float),
            _ => int.MaxValue,
        };
        if (size > _rest.Length)
            return default;
        var next = _rest[..size];
        _rest = _rest[size..];
        return next;
    }
}
