namespace Quarnby;

// Each interior has an online room of its own. Nobody waits for the change: indoors all works the same without one.
public sealed partial class ApartmentInviteManager
{
    /// <summary>Where the player was heading before he went in: a friend's room comes back from it.</summary>
    private static PrivateRoomSession.Snapshot? s_roomSnapshot;

    [AtStart(StartStage.Earliest)]
    private static void ForgetRoom() => s_roomSnapshot = null;

    public static bool AlreadyTargeting(string ownerUid) =>
        PrivateRoomSession.IsApartment && PrivateRoomSession.RoomName == PrivateRoomSession.ApartmentRoomFor(ownerUid);

    public static void EnterApartmentRoom(string? ownerUid, string? ownerNick)
    {
        if (string.IsNullOrEmpty(ownerUid))
            return;
        // By a door code the room is joined before the flat is loaded.
        if (
            AlreadyTargeting(ownerUid)
            && MultiplayerConnector.Instance is { } connector
            && (!connector.IsOnline || connector.CurrentRoomName == PrivateRoomSession.RoomName)
        )
            return;
        RememberWayBack();
        PrivateRoomSession.SetApartment(ownerUid, ownerNick, strictJoin: false);
        MultiplayerConnector.Instance?.SwitchRoom();
    }

    public static void EnterMotelRoom(string? uid, string? nick)
    {
        if (string.IsNullOrEmpty(uid))
            return;
        RememberWayBack();
        PrivateRoomSession.SetMotel(uid, nick);
        MultiplayerConnector.Instance?.SwitchRoom();
    }

    public static void EnterCasinoRoom(string casinoId)
    {
        RememberWayBack();
        PrivateRoomSession.SetCasino(casinoId, shard: 1);
        MultiplayerConnector.Instance?.SwitchRoom();
    }

    public static void LeaveApartmentRoom(bool switchRoom)
    {
        if (s_roomSnapshot is { } before)
            PrivateRoomSession.Restore(before);
        else if (PrivateRoomSession.IsApartment || PrivateRoomSession.IsCasino)
            PrivateRoomSession.Clear();
        else
            return;
        s_roomSnapshot = null;
        if (switchRoom)
            MultiplayerConnector.Instance?.SwitchRoom();
        else
            ApartmentSession.ReturnRoom = "";
    }

    private static void RememberWayBack()
    {
        s_roomSnapshot ??= PrivateRoomSession.Capture();
        if (MultiplayerConnector.Instance is { IsOnline: true, IsInPrivateRoom: false } connector)
            ApartmentSession.ReturnRoom = connector.CurrentRoomName;
    }
}
