using Quarnby.Wire;

namespace Quarnby.Engine;

// Inside a room: players, properties and events.
public static partial class Rooms
{
    public static Signal<RoomPlayer> PlayerEntered { get; } = new();

    /// <summary>The player is out of the room's lists by now, and their proxy is gone.</summary>
    public static Signal<RoomPlayer> PlayerLeft { get; } = new();

    /// <summary>With what changed, null for what was removed. For the local player too, once the server has it.</summary>
    public static Signal<RoomPlayer, PropertyTable> PlayerPropertiesChanged { get; } = new();
    public static Signal<PropertyTable> RoomPropertiesChanged { get; } = new();
    public static Signal<RoomEvent> EventReceived { get; } = new();

    public static bool InRoom => State == RoomsState.InRoom;

    /// <summary>It stays, and still reports, until leaving or disconnecting is done.</summary>
    public static OnlineRoom? CurrentRoom { get; private set; }
    public static RoomPlayer? LocalPlayer => CurrentRoom?.LocalPlayer;
    public static IReadOnlyList<RoomPlayer> Players => CurrentRoom?.Players ?? [];
    public static IReadOnlyList<RoomPlayer> Others => CurrentRoom?.Others ?? [];
    public static bool IsMaster => CurrentRoom is { Master.IsLocal: true };

    public static RoomPlayer? GetPlayer(int actorNumber) => CurrentRoom?.GetPlayer(actorNumber);

    /// <summary>They hold here at once. Each room begins without any.</summary>
    public static bool SetLocalProperties(PropertyTable changes)
    {
        if (!InRoom)
            return false;
        var sent = changes.ToWire();
        // As the others will read them, and safe from a caller who goes on using an array.
        LocalPlayer!.Properties.Apply(PropertyTable.From(sent));
        Ask(new SetPlayerProperties(sent), answered: null, WarnOfRefusal);
        return true;
    }

    public static bool SetLocalProperty(string key, object? value) => SetLocalProperties(new() { [key] = value });

    /// <summary>They hold, here too, only when <see cref="RoomPropertiesChanged"/> reports them.</summary>
    /// <param name="expected">Nothing changes unless the room holds all of these; null expects that one is absent.</param>
    public static bool SetRoomProperties(PropertyTable changes, PropertyTable? expected = null)
    {
        if (InRoom)
            Ask(new SetRoomProperties(changes.ToWire(), expected?.ToWire() ?? []), answered: null, WarnOfRefusal);
        return InRoom;
    }

    /// <summary>
    /// To one player. Like all in a room it arrives once and in order, unless one of the two leaves. Beyond that player's share
    /// of what the server takes, it isn't sent: answering one player's flood must not cost the messages to everybody else.
    /// </summary>
    public static bool RaiseEvent(byte code, object? content, int targetActor) =>
        InRoom
        && GetPlayer(targetActor)?.TryCountEvent() == true
        && ServerLink.Tell(new RaiseEvent(code, TypedValue.Encode(content), targetActor));

    public static bool RaiseEventToOthers(byte code, object? content) =>
        InRoom && ServerLink.Tell(new RaiseEvent(code, TypedValue.Encode(content), Wire.RaiseEvent.Others));

    /// <summary>Until the next room, for a server that was restarted meanwhile remembers nobody.</summary>
    private static (string Room, int Actor) s_lastSeat;

    private static void ResetRoom()
    {
        CurrentRoom = null;
        s_lastSeat = default;
        ServerLink.On<ActorEntered>(TakeNewcomer);
        ServerLink.On<ActorLeft>(TakeDeparture);
        ServerLink.On<PlayerPropertiesSet>(TakePlayerProperties);
        ServerLink.On<RoomPropertiesSet>(TakeRoomProperties);
        ServerLink.On<EventRaised>(TakeEvent);
    }

    private static void ForgetRoom()
    {
        var players = Players;
        if (CurrentRoom is { } room)
            s_lastSeat = (room.Name, room.LocalPlayer.ActorNumber);
        CurrentRoom = null;
        VoiceChat.ForgetChannel();
        foreach (var player in players)
            RemoveProxy(player);
    }

    private static void WarnOfRefusal(Refusal refusal)
    {
        if (refusal.Code != RoomRefusal.NotAsExpected)
            Log.Warning($"[Rooms] The server refused properties: {refusal.Reason}");
    }

    private static void TakeNewcomer(ActorEntered entered)
    {
        if (CurrentRoom is null)
            return;
        var player = new RoomPlayer(entered.Actor, entered.Nickname, isLocal: false);
        CurrentRoom.Add(player);
        PlayerEntered.Raise(player);
    }

    private static void TakeDeparture(ActorLeft left)
    {
        if (GetPlayer(left.Actor) is not { IsLocal: false } player)
            return;
        CurrentRoom!.Remove(player);
        RemoveProxy(player);
        PlayerLeft.Raise(player);
    }

    private static void TakePlayerProperties(PlayerPropertiesSet set)
    {
        if (GetPlayer(set.Actor) is not { } player)
            return;
        var changes = PropertyTable.From(set.Changes);
        // The own ones were set when they were sent, and may be newer by now.
        if (!player.IsLocal)
            player.Properties.Apply(changes);
        PlayerPropertiesChanged.Raise(player, changes);
    }

    private static void TakeRoomProperties(RoomPropertiesSet set)
    {
        if (CurrentRoom is null)
            return;
        var changes = PropertyTable.From(set.Changes);
        CurrentRoom.Properties.Apply(changes);
        RoomPropertiesChanged.Raise(changes);
    }

    private static void TakeEvent(EventRaised raised)
    {
        if (CurrentRoom is not null)
            EventReceived.Raise(new RoomEvent(raised.Code, TypedValue.Decode(raised.Content), raised.Sender));
    }
}
