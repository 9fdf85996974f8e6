namespace Quarnby.Wire;

/// <summary>A room as its lobby shows it.</summary>
[MessagePackObject]
public sealed record ListedRoom(
    [property: Key(0)] string Name,
    [property: Key(1)] int PlayerCount,
    [property: Key(2)] int MaxPlayers,
    [property: Key(3)] Property[] Properties,
    [property: Key(4)] bool IsRemoved = false
);
