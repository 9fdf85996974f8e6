namespace Quarnby.Server;

/// <summary>A message of the wire in a call to a grain, which may be on another silo.</summary>
[GenerateSerializer, Immutable]
internal readonly record struct Carried<T>(byte[] Bytes)
    where T : IMessage
{
    public static implicit operator Carried<T>(T message) => Of(message);

    public static Carried<T> Of(T message) => new(Envelope.Seal(message));

    public T Open()
    {
        ReadOnlyMemory<byte> bytes = Bytes;
        Envelope.TryTake(ref bytes, int.MaxValue, out var envelope);
        return (T)envelope.Open();
    }
}
