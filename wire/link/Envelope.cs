using System.Buffers;
using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Quarnby.Wire;

/// <summary>
/// One message on its way. The link is a stream of these, whatever frames the WebSocket cuts it into:
/// <c>code (2 bytes), request (4), length (4), the message in MessagePack</c>, little end first.
/// </summary>
/// <param name="Request">Pairs a request with its answer; 0 for what is only told or pushed.</param>
/// <param name="Body">Lent from the buffer that it was read from.</param>
public readonly record struct Envelope(ushort Code, int Request, ReadOnlyMemory<byte> Body)
{
    internal const int HeaderSize = 10;

    private const int RequestAt = 2;
    private const int LengthAt = 6;

    public int Size => HeaderSize + Body.Length;

    /// <exception cref="WireException">It holds no well-formed message.</exception>
    public IMessage Open() => Messages.Read(Code, Body);

    /// <summary>The bytes of a message, made once for however many receive it.</summary>
    public static byte[] Seal(IMessage message, int request = 0)
    {
        var bytes = new ArrayBufferWriter<byte>();
        Write(bytes, message, request);
        return bytes.WrittenSpan.ToArray();
    }

    public static void Write(ArrayBufferWriter<byte> into, IMessage message, int request = 0)
    {
        var start = into.WrittenCount;
        into.Write(stackalloc byte[HeaderSize]);
        Messages.Write(into, message);
        var written = MemoryMarshal.AsMemory(into.WrittenMemory).Span[start..];
        WriteHeader(written, Messages.CodeOf(message), request, written.Length - HeaderSize);
    }

    public void CopyTo(ArrayBufferWriter<byte> into)
    {
        WriteHeader(into.GetSpan(HeaderSize), Code, Request, Body.Length);
        into.Advance(HeaderSize);
        into.Write(Body.Span);
    }

    /// <summary>Takes the first envelope off the bytes, if all of it is there.</summary>
    /// <exception cref="WireException">Its header announces more than the limit.</exception>
    public static bool TryTake(ref ReadOnlyMemory<byte> bytes, int limit, out Envelope envelope)
    {
        envelope = default;
        var span = bytes.Span;
        if (span.Length < HeaderSize)
            return false;
        var length = BinaryPrimitives.ReadUInt32LittleEndian(span[LengthAt..]);
        if (length > limit)
            throw new WireException(Farewell.TooBig, $"A message has {length} bytes; {limit} are allowed.");
        if (span.Length < HeaderSize + length)
            return false;
        var code = BinaryPrimitives.ReadUInt16LittleEndian(span);
        var request = BinaryPrimitives.ReadInt32LittleEndian(span[RequestAt..]);
        envelope = new(code, request, bytes.Slice(HeaderSize, (int)length));
        bytes = bytes[envelope.Size..];
        return true;
    }

    private static void WriteHeader(Span<byte> header, ushort code, int request, int length)
    {
        BinaryPrimitives.WriteUInt16LittleEndian(header, code);
        BinaryPrimitives.WriteInt32LittleEndian(header[RequestAt..], request);
        BinaryPrimitives.WriteInt32LittleEndian(header[LengthAt..], length);
    }
}
