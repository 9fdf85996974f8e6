namespace Quarnby.Wire;

/// <summary>Makes the link one of the rooms' players. Players of different versions never meet.</summary>
[Message(100), MessagePackObject]
public sealed record EnterRooms([property: Key(0)] string Version) : IRequest<PlayerCount>
{
    public bool IsWellFormed() => Version.Length <= Limits.NameLength;
}

/// <summary>Leaves room, lobby and matchmaker; the link stays.</summary>
[Message(101), MessagePackObject]
public sealed record ExitRooms : IRequest<Done>;

[Message(102), MessagePackObject]
public sealed record CountPlayers : IRequest<PlayerCount>;

/// <summary>All who are in a room, of whichever version.</summary>
[Message(103), MessagePackObject]
public sealed record PlayerCount([property: Key(0)] int Count) : IMessage;

/// <summary>The whole list follows as a <see cref="RoomsListed"/>, then its changes, until the lobby is left or a room is asked for.</summary>
[Message(104), MessagePackObject]
public sealed record JoinLobby([property: Key(0)] string Lobby) : IRequest<Done>
{
    public bool IsWellFormed() => Lobby.Length <= Limits.NameLength;
}

[Message(106), MessagePackObject]
public sealed record RoomsListed([property: Key(0)] ListedRoom[] Rooms) : IMessage;

/// <summary><see cref="RoomJoined"/> comes before the answer. Refusals are those of <see cref="RoomRefusal"/>.</summary>
/// <param name="Name">Empty for a random room, and for a new one that the server is to name.</param>
/// <param name="Setup">Counts only for a room that is made; a random one is taken from its lobby.</param>
/// <param name="EarlierActor">Who the player was the last time in a room of this name. Only earlier servers go by it.</param>
[Message(107), MessagePackObject]
public sealed record JoinRoom(
    [property: Key(0)] JoinMode Mode,
    [property: Key(1)] string Name,
    [property: Key(2)] string Nickname,
    [property: Key(3)] RoomSetup Setup,
    [property: Key(4)] int EarlierActor = 0
) : IRequest<Done>
{
    public bool IsWellFormed() =>
        Enum.IsDefined(Mode) && Name.Length <= Limits.NameLength && Nickname.Length <= Limits.NameLength && Setup.IsWellFormed();
}

[Message(108), MessagePackObject]
public sealed record LeaveRoom : IRequest<Done>;
