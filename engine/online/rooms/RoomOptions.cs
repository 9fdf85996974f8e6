using Quarnby.Wire;

namespace Quarnby.Engine;

/// <summary>How a room is made. Whoever joins one that exists takes it as it is.</summary>
public sealed record RoomOptions
{
    public string Lobby { get; init; } = Rooms.DefaultLobby;

    /// <summary>A hidden room is in no list, and nobody gets into it by chance.</summary>
    public bool IsVisible { get; init; } = true;

    /// <summary>From 2 to 100.</summary>
    public int MaxPlayers { get; init; } = 20;

    /// <summary>How long it stays after its last player has left; five minutes at most.</summary>
    public int EmptyTtlMs { get; init; }
    public PropertyTable Properties { get; init; } = [];

    /// <summary>The keys of the properties that the lobby shows.</summary>
    public string[] ListedProperties { get; init; } = [];

    internal RoomSetup ToWire() =>
        new(
            Lobby,
            IsVisible,
            Math.Clamp(MaxPlayers, Limits.FewestSeats, Limits.MostSeats),
            Math.Clamp(EmptyTtlMs, 0, Limits.LongestEmptyTtlMs),
            Properties.ToWire(),
            ListedProperties
        );
}
