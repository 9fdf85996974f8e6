namespace Quarnby.Engine;

/// <summary>A player in the current room. After leaving, it keeps what was last known.</summary>
public sealed class RoomPlayer
{
    private const double EventsPerSecond = 10,
        EventsAtOnce = 60;

    /// <summary>When all the events that were sent to this player will be earned back.</summary>
    private double _wholeAt;

    internal RoomPlayer(int actorNumber, string nickname, bool isLocal) =>
        (ActorNumber, Nickname, IsLocal) = (actorNumber, nickname, isLocal);

    /// <summary>The player's own for as long as the room lives, also after leaving; nobody else gets it.</summary>
    public int ActorNumber { get; }

    /// <summary>As the other game sent it: clean it before showing it.</summary>
    public string Nickname { get; }
    public bool IsLocal { get; }

    /// <summary>To read. The own ones are changed by <see cref="Rooms.SetLocalProperties"/>.</summary>
    public PropertyTable Properties { get; } = [];

    /// <summary>The player's streamed object, once announced.</summary>
    public NetworkObject? Proxy { get; internal set; }

    public override string ToString() => $"{Nickname} (actor {ActorNumber})";

    internal bool TryCountEvent()
    {
        var wholeAt = Math.Max(_wholeAt, Time.RealNow) + (1 / EventsPerSecond);
        if (wholeAt - Time.RealNow > EventsAtOnce / EventsPerSecond)
            return false;
        _wholeAt = wholeAt;
        return true;
    }
}
