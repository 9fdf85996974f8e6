namespace Quarnby.Wire;

/// <param name="Lobby">Empty for the default lobby.</param>
/// <param name="EmptyTtlMs">How long the room stays after its last player has left.</param>
/// <param name="Listed">The keys of the properties that the lobby shows.</param>
[MessagePackObject]
public sealed record RoomSetup(
    [property: Key(0)] string Lobby,
    [property: Key(1)] bool IsVisible,
    [property: Key(2)] int MaxPlayers,
    [property: Key(3)] int EmptyTtlMs,
    [property: Key(4)] Property[] Properties,
    [property: Key(5)] string[] Listed
)
{
    public static readonly RoomSetup Default = new("", true, 20, 0, [], []);

    internal bool IsWellFormed() =>
        Lobby is { Length: <= Limits.NameLength }
        && MaxPlayers is >= Limits.FewestSeats and <= Limits.MostSeats
        && EmptyTtlMs is >= 0 and <= Limits.LongestEmptyTtlMs
        && Property.AreWellFormed(Properties, Limits.RoomProperties)
        && Listed is { Length: <= Limits.ListedProperties }
        && Listed.All(Property.IsKey);
}
