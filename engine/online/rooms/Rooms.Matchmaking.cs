using Quarnby.Wire;

namespace Quarnby.Engine;

// Lobbies, and the ways into and out of a room.
public static partial class Rooms
{
    /// <summary>The code of a refusal for want of a free seat.</summary>
    public const int RoomFull = RoomRefusal.Full;

    public static Signal JoinedLobby { get; } = new();

    /// <summary>The whole list, also an empty one, right after <see cref="JoinedLobby"/>; then the rooms that changed.</summary>
    public static Signal<IReadOnlyList<RoomListing>> RoomListChanged { get; } = new();

    /// <summary>The others are known by now, with their properties. Their proxies appear right after.</summary>
    public static Signal JoinedRoom { get; } = new();

    /// <summary>Only after <see cref="LeaveRoom"/>; <see cref="ReachedMatchmaker"/> follows.</summary>
    public static Signal LeftRoom { get; } = new();

    /// <summary>With a code and a reason, for <see cref="JoinRoom"/> and <see cref="JoinOrCreateRoom"/>.</summary>
    public static Signal<int, string> JoinFailed { get; } = new();
    public static Signal<int, string> RandomJoinFailed { get; } = new();
    public static Signal<int, string> CreateFailed { get; } = new();

    public static bool InLobby => State == RoomsState.InLobby;

    public static bool JoinLobby(string lobby)
    {
        if (!IsAtMatchmaker)
            return false;
        SetCourse(RoomsState.JoiningLobby);
        // Success is the list's arrival.
        Ask(new JoinLobby(lobby), answered: null, _ => Drop(DisconnectCause.Lost));
        return true;
    }

    /// <summary>Takes the fullest room of the lobby that has a free seat.</summary>
    public static bool JoinRandomRoom(string lobby = DefaultLobby) => Join(JoinMode.Random, "", new() { Lobby = lobby });

    public static bool JoinRoom(string name) => Join(JoinMode.Join, name, new());

    /// <param name="name">Without one, the server makes one up.</param>
    public static bool CreateRoom(string? name, RoomOptions options) => Join(JoinMode.Create, name ?? "", options);

    public static bool JoinOrCreateRoom(string name, RoomOptions options) => Join(JoinMode.JoinOrCreate, name, options);

    public static bool LeaveRoom()
    {
        if (!InRoom)
            return false;
        SetCourse(RoomsState.Leaving);
        Ask(new LeaveRoom(), _ => HaveLeft(), _ => Drop(DisconnectCause.Lost));
        return true;
    }

    private static void ResetMatchmaking()
    {
        ServerLink.On<RoomsListed>(TakeList);
        ServerLink.On<RoomJoined>(TakeRoom);
    }

    private static bool Join(JoinMode mode, string name, RoomOptions options)
    {
        if (!IsAtMatchmaker)
            return false;
        var nickname = Nickname.Cut(Limits.NameLength);
        var request = new JoinRoom(mode, name, nickname, options.ToWire(), name == s_lastSeat.Room ? s_lastSeat.Actor : 0);
        SetCourse(RoomsState.Joining);
        // Success is the room's arrival.
        Ask(request, answered: null, refusal => FailToJoin(mode, refusal));
        return true;
    }

    private static void FailToJoin(JoinMode mode, Refusal refusal)
    {
        SetCourse(RoomsState.AtMatchmaker);
        var failed = mode switch
        {
            JoinMode.Random => RandomJoinFailed,
            JoinMode.Create => CreateFailed,
            _ => JoinFailed,
        };
        failed.Raise(refusal.Code, refusal.Reason);
    }

    private static void TakeList(RoomsListed listed)
    {
        if (State == RoomsState.JoiningLobby)
        {
            SetCourse(RoomsState.InLobby);
            JoinedLobby.Raise();
        }
        if (InLobby)
            RoomListChanged.Raise([.. listed.Rooms.Select(ToListing)]);

        static RoomListing ToListing(ListedRoom room) =>
            new(room.Name, room.PlayerCount, room.MaxPlayers, room.IsRemoved, PropertyTable.From(room.Properties));
    }

    private static void TakeRoom(RoomJoined joined)
    {
        if (State != RoomsState.Joining)
            return;
        var room = CurrentRoom = new(joined);
        SetCourse(RoomsState.InRoom);
        JoinedRoom.Raise();
        foreach (var occupant in joined.Players)
            if (occupant.Announcement is { } announcement && room == CurrentRoom)
                TakeAnnouncement(new(occupant.Actor, announcement));
    }

    private static void HaveLeft()
    {
        ForgetRoom();
        LeftRoom.Raise();
        // A listener may have disconnected.
        if (State != RoomsState.Leaving)
            return;
        SetCourse(RoomsState.AtMatchmaker);
        ReachedMatchmaker.Raise();
    }
}
