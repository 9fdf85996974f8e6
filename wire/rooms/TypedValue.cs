/*
 * Turns a value into bytes for an event's content or a property, and back. Encode goes through
 * Write, which puts a ValueTag before the value's body; Decode goes through Read, which chooses by
 * that tag how to read on. Both call themselves for the elements of mixed arrays. The two sides
 * must agree on tags and bodies, so a new type needs a case in TagOf, Write and Read alike.
 */
using System.Buffers;

namespace Quarnby.Wire;

/// <summary>
/// Values that arrive with the type they were sent with: null, bool, byte, int, long, float, string, <see cref="Vector3"/>, and
/// arrays of byte, int and such values. MessagePack alone would turn a small long into a byte. Equal values have equal bytes.
/// </summary>
public static class TypedValue
{
    /// <summary>
    /// Counts arrays inside one another when reading. The outermost is met at depth 0 and the
    /// eighth at depth 7; a ninth meets depth 8 and throws, so the recursion ends long before the
    /// stack does.
    /// </summary>
    private const int DeepestNesting = 8;

    /// <exception cref="ArgumentException">The value has another type, or is larger than <see cref="Limits.ValueBytes"/>.</exception>
    public static byte[] Encode(object? value)
    {
        var bytes = new ArrayBufferWriter<byte>();
        var writer = new MessagePackWriter(bytes);
        Write(ref writer, value);
        // The writer holds bytes back until it is flushed; without this, WrittenCount would be too
        // small.
        writer.Flush();
        // Tag and headers count too: a byte[] of 2045 has 1 + 3 bytes before it, makes 2049 and is
        // refused.
        return bytes.WrittenCount <= Limits.ValueBytes
            ? bytes.WrittenSpan.ToArray()
            : throw new ArgumentException($"A value takes {bytes.WrittenCount} bytes; {Limits.ValueBytes} are allowed.", nameof(value));
    }

    /// <summary>Another player wrote the bytes, so they may be anything. What is no value, or holds a float that is no number, is null.</summary>
    public static object? Decode(byte[]? bytes)
    {
        if (bytes is null)
            return null;
        try
        {
            var reader = new MessagePackReader(bytes);
            return Read(ref reader, depth: 0);
        }
        catch (Exception flaw) when (flaw is MessagePackSerializationException or EndOfStreamException or OverflowException)
        {
            // One flaw at any depth costs the whole value, not only the element that has it.
            return null;
        }
    }

    private static void Write(ref MessagePackWriter writer, object? value)
    {
        writer.Write((byte)TagOf(value));
        switch (value)
        {
            case bool flag:
                writer.Write(flag);
                break;
            case byte or int or long:
                // The shortest integer form is written, so 5 has the same body as int and as long;
                // only the tag, 3 or 4, tells them apart.
                writer.Write(Convert.ToInt64(value));
                break;
            case float number:
                writer.Write(number);
                break;
            case string text:
                writer.Write(text);
                break;
            case Vector3 vector:
                writer.Write(vector.X);
                writer.Write(vector.Y);
                writer.Write(vector.Z);
                break;
            case byte[] bytes:
                writer.Write(bytes);
                break;
            case int[] numbers:
                writer.WriteArrayHeader(numbers.Length);
                foreach (var number in numbers)
                    writer.Write(number);
                break;
            // Each element gets a tag of its own, which an int[] spares: a lone int 1 takes the
            // bytes 10, 145, 3, 1 here, but 9, 145, 1 as int[].
            case object?[] values:
                writer.WriteArrayHeader(values.Length);
                foreach (var one in values)
                    Write(ref writer, one);
                break;
        }
    }

    /// <summary>
    /// Array covariance lets a string[] pass as object[]; it is read back as object?[]. A float[]
    /// or Vector3[] matches no case and throws.
    /// </summary>
    private static ValueTag TagOf(object? value) =>
        value switch
        {
            null => ValueTag.Null,
            bool => ValueTag.Bool,
            byte => ValueTag.Byte,
            int => ValueTag.Int,
            long => ValueTag.Long,
            float => ValueTag.Float,
            string => ValueTag.Text,
            Vector3 => ValueTag.Vector,
            byte[] => ValueTag.Bytes,
            int[] => ValueTag.Ints,
            object[] => ValueTag.Values,
            _ => throw new ArgumentException($"A {value.GetType().Name} can't be sent to other players.", nameof(value)),
        };

    private static object? Read(ref MessagePackReader reader, int depth) =>
        (ValueTag)reader.ReadByte() switch
        {
            ValueTag.Null => null,
            ValueTag.Bool => reader.ReadBoolean(),
            ValueTag.Byte => reader.ReadByte(),
            ValueTag.Int => reader.ReadInt32(),
            ValueTag.Long => reader.ReadInt64(),
            ValueTag.Float => ReadFinite(ref reader),
            ValueTag.Text => reader.ReadString(),
            ValueTag.Vector => new Vector3(ReadFinite(ref reader), ReadFinite(ref reader), ReadFinite(ref reader)),
            ValueTag.Bytes => reader.ReadBytes()?.ToArray(),
            ValueTag.Ints => ReadInts(ref reader),
            ValueTag.Values when depth < DeepestNesting => ReadValues(ref reader, depth + 1),
            _ => throw new MessagePackSerializationException("No such value."),
        };

    /// <summary>
    /// The exception must be one that Decode catches. A single NaN coordinate thus makes a vector
    /// null.
    /// </summary>
    private static float ReadFinite(ref MessagePackReader reader) =>
        reader.ReadSingle() is var number && float.IsFinite(number) ? number : throw new OverflowException();

    private static int[] ReadInts(ref MessagePackReader reader)
    {
        // The header read throws if it claims more elements than bytes remain, so a false length
        // can't cause a huge allocation.
        var numbers = new int[reader.ReadArrayHeader()];
        for (var i = 0; i < numbers.Length; i++)
            numbers[i] = reader.ReadInt32();
        return numbers;
    }

    /// <summary>
    /// The depth is that of the elements; Read has already raised it by one.
    /// </summary>
    private static object?[] ReadValues(ref MessagePackReader reader, int depth)
    {
        var values = new object?[reader.ReadArrayHeader()];
        for (var i = 0; i < values.Length; i++)
            values[i] = Read(ref reader, depth);
        return values;
    }
}
