namespace Quarnby;

/// <summary>
/// Owns the connection to the rooms and the room that the player is in. It lives with the game's scene, and carries the managers
/// of parties, hand-overs and duels. No game runs another's rules: between them go only properties, the stream and events.
/// </summary>
public sealed partial class MultiplayerConnector : Manager<MultiplayerConnector>
{
    /// <summary>Players of other versions never meet.</summary>
    public const string MatchmakingVersion = "1.4";

    public bool autoConnect = true;
    public float connectDelaySeconds = 4;
    public int maxPlayersPerRoom = 20;

    /// <summary>Messages a second, of which the stream takes <see cref="serializationRate"/> at most.</summary>
    public int sendRate = 15;
    public int serializationRate = 10;
    public bool verboseLogs;

    /// <summary>The last step of joining a room.</summary>
    public Signal OnRoomJoined { get; } = new();

    /// <summary>A flat, a motel room or the casino can't be joined; the player goes on in the public world's room.</summary>
    public Signal OnRoomJoinFailed { get; } = new();

    /// <summary>In a room, not merely connected.</summary>
    public bool IsOnline => Rooms.InRoom;
    public string CurrentRoomName => Room?.Name ?? "";
    public int RoomPlayerCount => Room?.PlayerCount ?? 0;
    public int RoomMaxPlayers => Room?.MaxPlayers ?? 0;
    public int RemotePlayerCount => Math.Max(0, RoomPlayerCount - 1);
    public bool IsInPrivateRoom => IsOnline && CurrentRoomName == PrivateTarget;

    private static OnlineRoom? Room => Rooms.InRoom ? Rooms.CurrentRoom : null;

    protected override void Created()
    {
        Node.GetOrAdd<Settlements>();
        Node.GetOrAdd<PartyManager>();
        Node.GetOrAdd<CargoTransferManager>();
        Node.GetOrAdd<PartyOrderManager>();
        Node.GetOrAdd<FistFightManager>();
        _give = HandOver.AddTo(Node, EvtGiveBarrel, EvtGiveBarrelAck, EndGive);
        EnsureProxyPool();
        ListenToConnection();
        ListenToRoomChoice();
        Listen(Rooms.EventReceived, HandleEvent);
    }

    protected override void Started()
    {
        if (autoConnect)
            Run(ConnectWhenReady());
        Listen(SkinManager.OnSkinChanged, HandleLocalSkinChanged);
        Listen(VipManager.OnVipChanged, PushPropsNow);
    }

    protected override void Frame()
    {
        TrySubscribeChat();
        PushPropsWhenDue();
    }

    protected override void Destroyed()
    {
        VoiceChatManager.NotifyRoomLeft();
        Rooms.ProxyPool = null;
        Rooms.Disconnect();
    }

    public string GetStatusLine()
    {
        if (!IsOnline)
            return $"Offline ({Rooms.State})";
        var room = IsInPrivateRoom ? $"друзья {CurrentRoomName}" : $"{CurrentRoomName[..Math.Min(8, CurrentRoomName.Length)]}…";
        return $"Online: комната {room}, игроков {RoomPlayerCount}/{RoomMaxPlayers}, ping {Rooms.RoundTripMs} мс";
    }

    private void Note(string line)
    {
        if (verboseLogs)
            Log.Info($"[Multiplayer] {line}", this);
    }
}
