namespace Quarnby;

// Which rooms the others in this online room have rented. Nobody arbitrates: two who book one room at once each have their own copy.
public sealed partial class MotelManager
{
    private readonly Dictionary<int, string> _occupants = [];

    public bool IsRoomTakenByOther(int room) => room != Room && _occupants.ContainsKey(room);

    /// <summary>Cleaned for showing; none for a room that no other player has.</summary>
    public string? OccupantNick(int room) => _occupants.GetValueOrDefault(room);

    public string WhoLivesIn(int room) =>
        Loc.GetOr("motel_room_taken_toast_fmt", "В комнате {0} живёт {1}", room, OccupantNick(room) ?? "");

    public void RefreshOccupancy()
    {
        _occupants.Clear();
        var highest = MotelZone.Instance?.MaxRoomNumber ?? 0;
        foreach (var player in Rooms.InRoom ? Rooms.Others : [])
            if (player.Properties[MultiplayerProps.MotelRoom] is int room && room >= 1 && room <= highest && room != Room)
                _occupants[room] = MultiplayerConnector.SanitizeNick(player.Nickname, "?");
        OnChanged.Raise();
    }

    private void ListenToOthers()
    {
        Listen(Rooms.JoinedRoom, Joined);
        Listen(Rooms.LeftRoom, RefreshOccupancy);
        Listen(Rooms.Disconnected, Lost);
        Listen(Rooms.PlayerEntered, CameOrWent);
        Listen(Rooms.PlayerLeft, CameOrWent);
        Listen(Rooms.PlayerPropertiesChanged, Changed);

        void Joined()
        {
            if (Room > 0)
                PublishRoomProp(Room);
            RefreshOccupancy();
        }

        void Lost(DisconnectCause _) => RefreshOccupancy();

        void CameOrWent(RoomPlayer _) => RefreshOccupancy();

        void Changed(RoomPlayer _, PropertyTable changes)
        {
            if (changes.ContainsKey(MultiplayerProps.MotelRoom))
                RefreshOccupancy();
        }
    }

    private static void PublishRoomProp(int room)
    {
        if (Rooms.InRoom)
            Rooms.SetLocalProperty(MultiplayerProps.MotelRoom, room >= 1 ? room : null);
    }
}
