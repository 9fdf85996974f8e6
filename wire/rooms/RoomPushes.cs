/*
 * Declares what a room sends to its players. RoomJoined gives the whole state at entry, and the
 * other messages report single changes or pass on what a player sent, tied to an Occupant by actor
 * number where one is concerned. Sampled can also be read by hand through Peek, without building
 * the record.
 */
namespace Quarnby.Wire;

// What a room tells its players, to all in the same order.

/// <param name="Players">By rising actor number, the newcomer last.</param>
[Message(140), MessagePackObject]
public sealed record RoomJoined(
    [property: Key(0)] string Name,
    [property: Key(1)] int MaxPlayers,
    [property: Key(2)] Property[] Properties,
    [property: Key(3)] Occupant[] Players,
    [property: Key(4)] int OwnActor
) : IMessage;

[Message(141), MessagePackObject]
public sealed record ActorEntered([property: Key(0)] int Actor, [property: Key(1)] string Nickname) : IMessage;

[Message(142), MessagePackObject]
public sealed record ActorLeft([property: Key(0)] int Actor) : IMessage;

[Message(143), MessagePackObject]
public sealed record PlayerPropertiesSet([property: Key(0)] int Actor, [property: Key(1)] Property[] Changes) : IMessage;

[Message(144), MessagePackObject]
public sealed record RoomPropertiesSet([property: Key(0)] Property[] Changes) : IMessage;

[Message(145), MessagePackObject]
public sealed record EventRaised([property: Key(0)] int Sender, [property: Key(1)] byte Code, [property: Key(2)] byte[] Content) : IMessage;

[Message(146), MessagePackObject]
public sealed record Announced([property: Key(0)] int Actor, [property: Key(1)] Announce Announcement) : IMessage;

[Message(147), MessagePackObject]
public sealed record Sampled([property: Key(0)] int Actor, [property: Key(1)] ReadOnlyMemory<byte> Values) : IMessage
{
    /// <summary>Reads one in place. Hundreds come each second, and must leave no garbage.</summary>
    public static ReadOnlySpan<byte> Peek(Envelope envelope, out int actor)
    {
        // Follows the record's layout by hand: an array header, then Key(0) and Key(1). If those
        // keys change, this must too.
        var reader = new MessagePackReader(envelope.Body);
        reader.ReadArrayHeader();
        actor = reader.ReadInt32();
        // A nil gives an empty span. Otherwise the span points into the envelope's body without a
        // copy, so it is good only while that memory is.
        return reader.ReadBytes().GetValueOrDefault().FirstSpan;
    }
}
