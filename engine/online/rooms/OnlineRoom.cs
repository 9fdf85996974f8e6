/*
 * Holds one room's properties and its players in order of arrival. The constructor fills it from
 * the server's RoomJoined; afterwards Rooms adds and removes players and applies property changes
 * as news comes. Both lists share the same RoomPlayer objects, so Add and Remove keep them in
 * step.
 */
using Quarnby.Wire;

namespace Quarnby.Engine;

/// <summary>The room that this game is in, as last reported.</summary>
public sealed class OnlineRoom
{
    private readonly List<RoomPlayer> _players = [];
    private readonly List<RoomPlayer> _others = [];

    internal OnlineRoom(RoomJoined joined)
    {
        (Name, MaxPlayers) = (joined.Name, joined.MaxPlayers);
        Properties.Apply(PropertyTable.From(joined.Properties));
        foreach (var occupant in joined.Players)
        {
            var player = new RoomPlayer(occupant.Actor, occupant.Nickname, isLocal: occupant.Actor == joined.OwnActor);
            player.Properties.Apply(PropertyTable.From(occupant.Properties));
            Add(player);
        }
        // Single throws unless exactly one occupant has OwnActor, so no room exists without its
        // local player.
        LocalPlayer = _players.Single(player => player.IsLocal);
    }

    public string Name { get; }
    public int MaxPlayers { get; }
    public int PlayerCount => _players.Count;
    internal RoomPlayer LocalPlayer { get; }

    /// <summary>In the order of their coming, the local player among them.</summary>
    internal IReadOnlyList<RoomPlayer> Players => _players;
    internal IReadOnlyList<RoomPlayer> Others => _others;

    /// <summary>Who has been here longest.</summary>
    internal RoomPlayer Master => _players[0];

    /// <summary>To read. They are changed by <see cref="Rooms.SetRoomProperties"/>.</summary>
    public PropertyTable Properties { get; } = [];

    /// <summary>
    /// Null for an actor who isn't here, such as one who has left.
    /// </summary>
    internal RoomPlayer? GetPlayer(int actorNumber)
    {
        foreach (var player in _players)
            if (player.ActorNumber == actorNumber)
                return player;
        return null;
    }

    internal void Add(RoomPlayer player)
    {
        _players.Add(player);
        if (!player.IsLocal)
            _others.Add(player);
    }

    /// <summary>
    /// The rest keep their order, so Master passes on by itself: when actor 1 of 1, 2, 3 leaves, 2
    /// is first.
    /// </summary>
    internal void Remove(RoomPlayer player)
    {
        _players.Remove(player);
        _others.Remove(player);
    }
}
