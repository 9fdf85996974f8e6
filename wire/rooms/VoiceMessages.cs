namespace Quarnby.Wire;

// Voice rides the room: its channel is the room's, and whoever leaves the room has left the channel.

/// <summary>A <see cref="VoiceRoster"/> comes before the answer.</summary>
[Message(200), MessagePackObject]
public sealed record JoinVoice : IRequest<Done>;

[Message(201), MessagePackObject]
public sealed record LeaveVoice : IRequest<Done>;

/// <summary>Until it has said where it is, a participant neither hears nor is heard.</summary>
[Message(202), MessagePackObject]
public sealed record MoveVoice([property: Key(0)] Vector3 Position) : IMessage
{
    public bool IsWellFormed() => float.IsFinite(Position.LengthSquared());
}

/// <summary>Goes to the participants within <see cref="Limits.VoiceRange"/>. The server doesn't look into it.</summary>
[Message(203), MessagePackObject]
public sealed record Speak([property: Key(0)] ushort Sequence, [property: Key(1)] byte[] Packet) : IMessage
{
    public bool IsWellFormed() => Packet.Length <= Limits.VoicePacketBytes;
}

/// <summary>All who are in the channel, the receiver too; sent to them at each change.</summary>
[Message(220), MessagePackObject]
public sealed record VoiceRoster([property: Key(0)] VoiceMember[] Members) : IMessage;

[MessagePackObject]
public sealed record VoiceMember(
    [property: Key(0)] int Actor,
    [property: Key(1)] string InstallationId,
    [property: Key(2)] string Nickname
);

[Message(221), MessagePackObject]
public sealed record Spoken(
    [property: Key(0)] int Actor,
    [property: Key(1)] Vector3 Position,
    [property: Key(2)] ushort Sequence,
    [property: Key(3)] byte[] Packet
) : IMessage;
