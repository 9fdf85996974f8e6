namespace Quarnby;

// Which room to ask for, and what to do when it can't be had.
public sealed partial class MultiplayerConnector
{
    public const int ApartmentRoomMaxPlayers = 8;
    public const int CasinoRoomMaxPlayers = 16;

    private const int FriendsRoomEmptyTtlMs = 120_000;
    private const float StickyRoomWindowSeconds = 180;
    private const float CreateRetrySeconds = 3;

    private static readonly RoomOptions ApartmentRoom = new()
    {
        Lobby = PrivateRoomSession.ApartmentLobbyName,
        IsVisible = false,
        MaxPlayers = ApartmentRoomMaxPlayers,
    };
    private static readonly RoomOptions CasinoHall = new()
    {
        Lobby = PrivateRoomSession.CasinoLobbyName,
        IsVisible = false,
        MaxPlayers = CasinoRoomMaxPlayers,
    };

    /// <summary>The last public room, which is tried first for a while after a drop.</summary>
    private string? _stickyRoomName;
    private double _stickyUntil;
    private bool _stickyAttempt;

    /// <summary>The last public room, after it turned out to exist no more.</summary>
    private string? _vanishedRoom;

    /// <summary>The private room that the player was last in. After a server's restart a guest may be back before the host.</summary>
    private string? _lastPrivateRoom;

    /// <summary>The private target at the time of the choice; none for the public world.</summary>
    private string? _askedTarget;

    private static string? PrivateTarget => PrivateRoomSession.Active ? PrivateRoomSession.RoomName : null;

    private bool HasTargetChanged => _askedTarget != PrivateTarget;
    private RoomOptions PublicRoom => new() { MaxPlayers = Math.Clamp(maxPlayersPerRoom, 2, 100) };
    private RoomOptions FriendsRoom =>
        PublicRoom with
        {
            Lobby = PrivateRoomSession.LobbyName,
            EmptyTtlMs = FriendsRoomEmptyTtlMs,
            Properties = new()
            {
                [PrivateRoomSession.PropHostNick] =
                    PrivateRoomSession.CurrentMode == PrivateRoomSession.Mode.Host ? Rooms.Nickname : PrivateRoomSession.HostNick,
            },
            ListedProperties = [PrivateRoomSession.PropHostNick],
        };

    /// <summary>Goes to the room that <see cref="PrivateRoomSession"/> aims at now, or to the public world.</summary>
    public void SwitchRoom()
    {
        if (IsStopped)
            return;
        if (!Rooms.IsConnected)
            Connect();
        else if (Rooms.LeaveRoom())
            Note("Смена комнаты: выходим из текущей");
        else
            JoinTargetRoom();
    }

    private void ListenToRoomChoice()
    {
        Listen(Rooms.RandomJoinFailed, HandleRandomJoinFailed);
        Listen(Rooms.JoinFailed, HandleJoinFailed);
        Listen(Rooms.CreateFailed, HandleCreateFailed);
        Listen(Rooms.JoinedRoom, HandleJoinedRoom);
        Listen(Rooms.LeftRoom, ForgetRoom);
        Listen(Rooms.PlayerEntered, NoteEntered);
        Listen(Rooms.PlayerLeft, NoteLeft);
    }

    private void JoinTargetRoom()
    {
        if (IsStopped || !Rooms.IsAtMatchmaker)
            return;
        // The connection may be the menu's, made before the save was loaded.
        Rooms.Nickname = ResolveNickname();
        (_askedTarget, _stickyAttempt, _vanishedRoom) = (PrivateTarget, false, null);
        if (_askedTarget is not null)
            JoinPrivateRoom(_askedTarget);
        else if (ApartmentSession.ReturnRoom is { Length: > 0 } returnRoom)
        {
            ApartmentSession.ReturnRoom = null;
            Note($"Возврат из квартиры: комната {returnRoom}");
            Rejoin(returnRoom);
        }
        else if (_stickyRoomName is not null && Time.RealNow < _stickyUntil)
        {
            Note($"Липкий реконнект: возвращаемся в {_stickyRoomName}");
            Rejoin(_stickyRoomName);
        }
        else
            Rooms.JoinRandomRoom();
    }

    private void JoinPrivateRoom(string name)
    {
        Note($"Режим «с друзьями» ({PrivateRoomSession.CurrentMode}): комната {name}.");
        var options = PrivateRoomSession.CurrentMode switch
        {
            PrivateRoomSession.Mode.Host => FriendsRoom,
            PrivateRoomSession.Mode.Guest when name == _lastPrivateRoom => FriendsRoom,
            PrivateRoomSession.Mode.Casino => CasinoHall,
            PrivateRoomSession.Mode.Apartment when !PrivateRoomSession.ApartmentStrictJoin => ApartmentRoom,
            _ => null,
        };
        if (options is null)
            Rooms.JoinRoom(name);
        else
            Rooms.JoinOrCreateRoom(name, options);
    }

    private void Rejoin(string name)
    {
        (_stickyAttempt, _stickyRoomName) = (true, name);
        Rooms.JoinRoom(name);
    }

    private void HandleRandomJoinFailed(int code, string reason)
    {
        Note("Свободных комнат нет — создаём новую.");
        if (HasTargetChanged)
            JoinTargetRoom();
        // After a server's restart all come back at once: under the old name they get one room, and not one each.
        else if (_vanishedRoom is not null)
            _stickyAttempt = Rooms.JoinOrCreateRoom(_vanishedRoom, PublicRoom);
        else
            Rooms.CreateRoom(null, PublicRoom);
    }

    private void HandleCreateFailed(int code, string reason)
    {
        Log.Warning($"[Multiplayer] Комната не создалась ({code}: {reason}) — повтор через 3 с.", this);
        After(CreateRetrySeconds, JoinTargetRoom);
    }

    private void HandleJoinFailed(int code, string reason)
    {
        if (HasTargetChanged)
            JoinTargetRoom();
        else if (_stickyAttempt)
            GiveUpLastRoom(code);
        else if (PrivateRoomSession.IsApartment)
            GiveUpApartment(code, reason);
        else if (PrivateRoomSession.IsCasino)
            TryNextHall(code, reason);
        else
            GiveUpFriendsRoom(code, reason);
    }

    private void GiveUpLastRoom(int code)
    {
        var room = _stickyRoomName!;
        _vanishedRoom = code == Rooms.RoomFull ? null : room;
        _stickyAttempt = false;
        _stickyRoomName = null;
        Note($"Прежняя комната недоступна ({code}) — общий мир.");
        if (room == PartyManager.Instance?.LostRoom && _vanishedRoom is not null)
            Rooms.JoinOrCreateRoom(room, PublicRoom);
        else
            Rooms.JoinRandomRoom();
    }

    private void GiveUpApartment(int code, string reason)
    {
        var isStrict = PrivateRoomSession.ApartmentStrictJoin;
        var outcome = isStrict ? "хозяина нет дома" : "интерьер без гостей";
        Log.Warning($"[Multiplayer] Комната квартиры недоступна ({code}: {reason}) — {outcome}.", this);
        GiveUpInterior(
            isStrict
                ? Loc.GetOr("apt_code_owner_away", "Хозяина нет дома — код сработает, когда он будет в квартире")
                : Loc.GetOr("apt_room_unavailable", "Квартира переполнена — вы внутри без гостей")
        );
    }

    private void TryNextHall(int code, string reason)
    {
        if (code == Rooms.RoomFull && PrivateRoomSession.NextCasinoShard())
        {
            Note($"Зал казино полон — пробуем {PrivateRoomSession.RoomName}");
            JoinTargetRoom();
            return;
        }
        Log.Warning($"[Multiplayer] Зал казино недоступен ({code}: {reason}) — интерьер без других игроков.", this);
        GiveUpInterior(Loc.GetOr("casino_room_unavailable", "Зал переполнен — вы в казино без других игроков"));
    }

    private void GiveUpInterior(string message)
    {
        PrivateRoomSession.Clear();
        ShowToast(message);
        OnRoomJoinFailed.Raise();
        JoinTargetRoom();
    }

    private void GiveUpFriendsRoom(int code, string reason)
    {
        Log.Warning($"[Multiplayer] Комната друзей недоступна ({code}: {reason}) — фолбэк в общий мир.", this);
        PrivateRoomSession.Clear();
        ShowToast(Loc.GetOr("mp_room_full_fallback", "Комната недоступна (закрыта или полна) — вы в общем мире"));
        _askedTarget = null;
        Rooms.JoinRandomRoom();
    }
}
