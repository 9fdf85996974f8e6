namespace Quarnby;

// Arriving in a room, and being out of it again.
public sealed partial class MultiplayerConnector
{
    private Node? _localProxy;

    private void HandleJoinedRoom()
    {
        if (HasTargetChanged)
        {
            SwitchRoom();
            return;
        }
        Note($"В комнате: игроков {RoomPlayerCount}/{RoomMaxPlayers}{(IsInPrivateRoom ? $" (друзья {CurrentRoomName})" : "")}.");
        _stickyAttempt = false;
        _stickyRoomName = IsInPrivateRoom ? null : CurrentRoomName;
        _lastPrivateRoom = IsInPrivateRoom ? CurrentRoomName : null;
        if (IsInPrivateRoom)
        {
            Announce(PrivateGreeting());
            PrivateRoomSession.NoteEntered();
        }
        GhostModelFactory.PrewarmCharacterTemplate();
        SetPassengerOf(0);
        PushLocalProperties(force: true);
        SpawnLocalProxy();
        VoiceChatManager.NotifyRoomJoined($"{MatchmakingVersion}.{Rooms.Region}.{CurrentRoomName}");
        OnRoomJoined.Raise();
    }

    private string PrivateGreeting()
    {
        var host = SanitizeNick(PrivateRoomSession.HostNick);
        return PrivateRoomSession.CurrentMode switch
        {
            PrivateRoomSession.Mode.Casino when RemotePlayerCount == 0 => Loc.GetOr("casino_room_empty", "В зале пока никого — вы первый"),
            PrivateRoomSession.Mode.Casino => Loc.GetOr("casino_room_joined_fmt", "В зале игроков: {0}", RemotePlayerCount),
            // A motel room takes no guests, and its own welcome must stay on the screen.
            PrivateRoomSession.Mode.Apartment when PrivateRoomSession.IsMotel => "",
            PrivateRoomSession.Mode.Apartment when ApartmentSession.IsGuest || PrivateRoomSession.ApartmentStrictJoin => Loc.GetOr(
                "apt_room_joined_fmt",
                "Вы в квартире {0}",
                host
            ),
            PrivateRoomSession.Mode.Apartment => Loc.GetOr("apt_room_open", "Квартира открыта для гостей"),
            PrivateRoomSession.Mode.Guest => Loc.GetOr("mp_room_private_joined", "Вы в комнате игрока {0}!", host),
            _ when !PrivateRoomSession.IsRoomNew => Loc.Get("mp_room_private_back"),
            _ => Loc.GetOr("mp_room_private_created", "Комната создана — друзья найдут её в списке «С друзьями»"),
        };
    }

    private void SpawnLocalProxy()
    {
        if (_localProxy.Live is not null)
            return;
        EnsureProxyPool();
        LocalPlayerRig.TryGetState(out var state);
        _localProxy = Rooms.Instantiate(NetPlayerProxyPool.ProxyPrefabId, state.position, Maths.Yaw(state.yaw));
    }

    private void EnsureProxyPool()
    {
        if (Rooms.ProxyPool is not NetPlayerProxyPool)
            Rooms.ProxyPool = new NetPlayerProxyPool(Node.Scene!);
    }

    private void ForgetRoom()
    {
        _localProxy = null;
        VoiceChatManager.NotifyRoomLeft();
    }

    private void NoteEntered(RoomPlayer player) => Note($"Игрок вошёл: {SanitizeNick(player.Nickname)}");

    private void NoteLeft(RoomPlayer player) => Note($"Игрок вышел: {SanitizeNick(player.Nickname)}");
}
