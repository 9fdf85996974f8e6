namespace Quarnby.Wire;

// What a player says in a room. None names its sender: the server does.

[Message(120), MessagePackObject]
public sealed record SetPlayerProperties([property: Key(0)] Property[] Changes) : IRequest<Done>
{
    public bool IsWellFormed() => Property.AreWellFormed(Changes, Limits.PlayerProperties);
}

/// <summary>All or nothing: only if every expected value is the room's.</summary>
[Message(121), MessagePackObject]
public sealed record SetRoomProperties([property: Key(0)] Property[] Changes, [property: Key(1)] Property[] Expected) : IRequest<Done>
{
    public bool IsWellFormed() =>
        Property.AreWellFormed(Changes, Limits.RoomProperties) && Property.AreWellFormed(Expected, Limits.RoomProperties);
}

/// <param name="Target">An actor, or <see cref="Others"/>.</param>
[Message(122), MessagePackObject]
public sealed record RaiseEvent([property: Key(0)] byte Code, [property: Key(1)] byte[] Content, [property: Key(2)] int Target) : IMessage
{
    public const int Others = 0;

    public bool IsWellFormed() => Content.Length <= Limits.ValueBytes;
}

/// <summary>Makes the sender's one streamed object appear for the others, also for those who come later.</summary>
[Message(123), MessagePackObject]
public sealed record Announce(
    [property: Key(0)] string TemplateId,
    [property: Key(1)] Vector3 Position,
    [property: Key(2)] Quaternion Rotation
) : IMessage
{
    public bool IsWellFormed() =>
        TemplateId.Length <= Limits.NameLength && float.IsFinite(Position.LengthSquared()) && MathF.Abs(Rotation.Length() - 1) < 0.01f;
}

/// <param name="Values">Written by a <see cref="SampleWriter"/>.</param>
[Message(124), MessagePackObject]
public sealed record SendSample([property: Key(0)] ReadOnlyMemory<byte> Values) : IMessage
{
    public bool IsWellFormed() => Values.Length <= Limits.SampleBytes;
}
