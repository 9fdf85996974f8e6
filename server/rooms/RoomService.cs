using System.Data.Common;

namespace Quarnby.Server;

/// <summary>Keeps track of where each connection of this server is, and takes its messages to that room or lobby.</summary>
internal sealed class RoomService(
    IGrainFactory grains,
    Doorway doorway,
    Census census,
    Storage storage,
    Throttle throttle,
    ServerClock clock,
    ILogger<RoomService> log
) : IService
{
    private const string PublicWorld = "world";

    public static void AddTo(IServiceCollection services) =>
        services
            .AddSingleton<Doorway>()
            .AddSingleton<Census>()
            .AddHostedService(all => all.GetRequiredService<Census>())
            .AddService<RoomService>();

    public void AddRoutes(Routes routes)
    {
        routes.Answer<EnterRooms, PlayerCount>(Enter);
        routes.Answer<CountPlayers, PlayerCount>((_, _) => Task.FromResult(new PlayerCount(census.Players)));
        routes.Do<ExitRooms>((player, _) => Release(player));
        routes.Do<JoinLobby>(JoinLobby);
        routes.Do<JoinRoom>(JoinRoom);
        routes.Do<LeaveRoom>((player, _) => LeaveRoom(player));

        routes.Do<SetPlayerProperties>(SetOwnProperties, Limits.RoomMessages);
        routes.Do<SetRoomProperties>(Forward, Limits.RoomMessages);
        routes.Hear<RaiseEvent>(Forward, Limits.RoomMessages);
        routes.Hear<Announce>(Forward, Limits.RoomMessages);
        routes.Hear<SendSample>(Forward, Limits.RoomMessages);

        routes.Do<JoinVoice>(JoinVoice);
        routes.Do<LeaveVoice>(Forward);
        routes.Hear<MoveVoice>(Forward, Limits.RoomMessages);
        routes.Hear<Speak>(Forward, Limits.RoomMessages);
    }

    public Task Drain(Connection player) =>
        player.State<Whereabouts>() switch
        {
            { Room: var (room, ticket) } => Expect(room.Drain(ticket)),
            { Lobby: var (lobby, ticket) } => Expect(lobby.Drain(ticket)),
            _ => Task.CompletedTask,
        };

    public async Task Release(Connection player)
    {
        player.State<Whereabouts>().Version = null;
        await LeaveLobby(player);
        await LeaveRoom(player);
    }

    private async Task<PlayerCount> Enter(Connection player, EnterRooms request)
    {
        await Release(player);
        player.State<Whereabouts>().Version = request.Version;
        return new(census.Players);
    }

    private async Task JoinLobby(Connection player, JoinLobby request)
    {
        var lobby = grains.Lobby(await BringToMatchmaker(player), request.Lobby);
        var watcher = doorway.Issue(player);
        player.State<Whereabouts>().Lobby = (lobby, watcher.Ticket);
        await lobby.Watch(watcher);
    }

    private async Task JoinRoom(Connection player, JoinRoom request)
    {
        var version = await BringToMatchmaker(player);
        var nickname = await NameOf(player, request.Nickname);
        request = request with { Nickname = nickname, Setup = Claims.Sign(request.Setup, nickname) };
        if (request.Mode == JoinMode.Random)
        {
            await FindSeat(player, version, request);
            return;
        }
        throttle.Take(player.UserId is null ? Limits.RoomsBeforeSignIn : Limits.Rooms, player.UserId ?? player.Address);
        if (request is { Mode: JoinMode.Create, Name: "" })
            await OpenRoom(player, version, request);
        else
            (await TakeSeat(player, version, request)).ThrowIfRefused();
    }

    private async Task FindSeat(Connection player, string version, JoinRoom request)
    {
        foreach (var name in await grains.Lobby(version, request.Setup.Lobby).Suggest())
            if (await TakeSeat(player, version, request with { Name = name }) == Verdict.Yes)
                return;
        throw new RefusedException(RoomRefusal.NoRandomRoom, "No room has a free seat.");
    }

    /// <summary>
    /// The public world's first room has the same name each time. After an outage its players come back by name, and whoever was faster,
    /// or is new, has opened it for them.
    /// </summary>
    private async Task OpenRoom(Connection player, string version, JoinRoom request)
    {
        var first = request with { Mode = JoinMode.JoinOrCreate, Name = PublicWorld };
        if (request.Setup.Lobby == RoomSetup.Default.Lobby && await TakeSeat(player, version, first) == Verdict.Yes)
            return;
        (await TakeSeat(player, version, request with { Name = Guid.NewGuid().ToString() })).ThrowIfRefused();
    }

    /// <summary>A full disk at the host keeps nobody out.</summary>
    private async Task<string> NameOf(Connection player, string wanted) =>
        await Attempt("name", () => storage.Transact(sql => sql.NameFor(player.UserId, wanted, clock.UtcNow)))
        ?? await storage.Run(sql => sql.NameFor(player.UserId, wanted, clock.UtcNow, notes: false));

    /// <summary>The default when it can't be written.</summary>
    private async Task<T?> Attempt<T>(string what, Func<Task<T>> write)
    {
        try
        {
            return await write();
        }
        catch (DbException failure)
        {
            log.LogWarning("A player's {What} couldn't be noted: {Reason}", what, failure.Message);
            return default;
        }
    }

    /// <summary>Answers the player's version.</summary>
    private async Task<string> BringToMatchmaker(Connection player)
    {
        if (player.State<Whereabouts>() is not { Version: { } version, Room: null })
            throw RefusedException.Failed("The player is not at the matchmaker.");
        await LeaveLobby(player);
        return version;
    }

    private async Task<Verdict> TakeSeat(Connection player, string version, JoinRoom request)
    {
        if (!Claims.MayEnter(player, request.Name))
            return new(Refusal.Denied, "No permission: the room is another player's.");
        var room = grains.Room(version, request.Name);
        // Not what the game says: with another's number it would pass for him.
        var earlier = await storage.Run(sql => sql.ReadActor(player.InstallationId, version, request.Name));
        var addressee = doorway.Issue(player);
        // Noted first: if the call fails, the link ends, and the seat that it may have got is given up.
        var where = player.State<Whereabouts>();
        where.Room = (room, addressee.Ticket);
        census.Add(1);
        var applicant = new Applicant(addressee, player.InstallationId, version, player.UserId is not null, earlier);
        var (verdict, actor) = await Reach(room.Join(applicant, request));
        if (verdict != Verdict.Yes)
        {
            where.Room = null;
            census.Add(-1);
            doorway.Revoke(addressee.Ticket);
        }
        else if (actor != earlier && applicant.IsUser)
            await Attempt("number", () => storage.Run(sql => sql.WriteActor(player.InstallationId, version, request.Name, actor)));
        return verdict;
    }

    private Task LeaveRoom(Connection player)
    {
        var where = player.State<Whereabouts>();
        if (where.Room is not var (room, ticket))
            return Task.CompletedTask;
        where.Room = null;
        census.Add(-1);
        return GiveUp(ticket, room.Leave(ticket));
    }

    private Task LeaveLobby(Connection player)
    {
        var where = player.State<Whereabouts>();
        if (where.Lobby is not var (lobby, ticket))
            return Task.CompletedTask;
        where.Lobby = null;
        return GiveUp(ticket, lobby.Leave(ticket));
    }

    private async Task GiveUp(Guid ticket, Task leaving)
    {
        try
        {
            await leaving;
        }
        catch (Exception failure)
        {
            log.LogWarning("A departure wasn't heard; the next roll call will find it: {Reason}", failure.Message);
        }
        doorway.Revoke(ticket);
    }

    /// <summary>A false claim is refused, but the player's looks and car, which come in the same change, still arrive.</summary>
    private async Task SetOwnProperties(Connection player, SetPlayerProperties request)
    {
        var allowed = Array.FindAll(request.Changes, change => Claims.MaySet(player, change));
        if (allowed.Length > 0)
            await Forward(player, new SetPlayerProperties(allowed));
        if (allowed.Length < request.Changes.Length)
            throw RefusedException.Denied("that id is not this player's.");
    }

    private async Task JoinVoice(Connection player, JoinVoice request)
    {
        await Forward(player, request);
        await Drain(player);
    }

    private Task Forward(Connection player, IMessage message) =>
        player.State<Whereabouts>().Room is var (room, ticket)
            ? Expect(room.Hear(ticket, Carried<IMessage>.Of(message)))
            : throw RefusedException.Failed("The player is in no room.");

    private async Task Expect(Task<Verdict> call) => (await Reach(call)).ThrowIfRefused();

    /// <summary>After a failed call nobody knows what the room has taken. The link ends, and the game joins afresh.</summary>
    private async Task<T> Reach<T>(Task<T> call)
    {
        try
        {
            return await call;
        }
        catch (Exception failure)
        {
            log.LogWarning("A room could not be reached: {Reason}", failure.Message);
            throw new WireException(Farewell.Unseated, "The room can't be reached.");
        }
    }

    private sealed class Whereabouts
    {
        /// <summary>Null outside the rooms.</summary>
        public string? Version { get; set; }
        public (IRoomGrain Grain, Guid Ticket)? Room { get; set; }
        public (ILobbyGrain Grain, Guid Ticket)? Lobby { get; set; }
    }
}
