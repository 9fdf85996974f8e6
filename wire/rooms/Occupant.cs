namespace Quarnby.Wire;

/// <summary>A player in a room, with all that a latecomer must know.</summary>
[MessagePackObject]
public sealed record Occupant(
    [property: Key(0)] int Actor,
    [property: Key(1)] string Nickname,
    [property: Key(2)] Property[] Properties,
    [property: Key(3)] Announce? Announcement
);
