/*
 * Takes Rooms through connecting, joining, events, properties, proxies and lobbies, and compares
 * what it reports and in which order. Requests are answered over the next frames, so a test asks,
 * runs frames and then looks. Rooms is static: other.Do and other.Ask run code as the second game,
 * while scripted players serve where no second game is needed. xUnit makes a new instance for each
 * test, so the stage and the list of heard events start afresh.
 */
using Quarnby.Staging;
using Quarnby.Wire;

namespace Quarnby.Tests;

/// <summary>The engine's rooms against the real server, in a scene where nothing else connects.</summary>
public sealed class RoomsTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame(scene: "", online: true);
    private readonly List<string> _heard = [];

    public RoomsTests()
    {
        Rooms.ReachedMatchmaker.Join(() => _heard.Add("matchmaker"));
        Rooms.JoinedRoom.Join(() => _heard.Add("joined"));
        Rooms.LeftRoom.Join(() => _heard.Add("left"));
        Rooms.JoinFailed.Join((code, _) => _heard.Add($"failed {code}"));
        Rooms.Disconnected.Join(cause => _heard.Add(cause.ToString()));
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Two_real_games_hear_each_other_in_the_next_frame()
    {
        var other = _stage.Meeting.AddPlayer(scene: "");
        Join(_stage, "Ann");
        other.Do(stage => Join(stage, "Bob"));
        Assert.Equal("Bob", Assert.Single(Rooms.Others).Nickname);
        Assert.Equal((true, false), (Rooms.IsMaster, other.Ask(() => Rooms.IsMaster)));

        var heard = new List<(int Sender, object? Content)>();
        other.Do(() => Rooms.EventReceived.Join(raised => heard.Add((raised.Sender, raised.Content))));
        for (var i = 0; i < 50; i++)
        {
            // Goes to one actor. Indexing heard[i] after a single frame fails if an event is late,
            // lost or out of order.
            Rooms.RaiseEvent(61, i, other.ActorNumber);
            _stage.RunFrames(1);
            Assert.Equal((1, i), heard[i]);
        }
        Assert.Equal(Rooms.ServerTimestamp, other.Ask(() => Rooms.ServerTimestamp));

        other.Do(stage => stage.Kill());
        Assert.Empty(Rooms.Others);
        Assert.Equal(RoomsState.Disconnected, other.Ask(() => Rooms.State));
    }

    [Fact]
    public void Leaving_leads_to_the_matchmaker_and_a_lost_link_says_only_that()
    {
        Join(_stage, "Ann");
        Rooms.LeaveRoom();
        _stage.RunFrames(2);
        // The hall went with its last player, and JoinRoom doesn't create one, so this is refused.
        Rooms.JoinRoom("hall");
        _stage.RunFrames(2);
        Rooms.CreateRoom(null, new());
        _stage.RunFrames(2);
        ServerLink.Faults.Cut();
        _stage.RunFrames(2);

        // The cut adds Lost alone, with no "left" before it, though the room is gone too.
        Assert.Equal(["matchmaker", "joined", "left", "matchmaker", $"failed {RoomRefusal.NoSuchRoom}", "joined", "Lost"], _heard);
        Assert.Null(Rooms.CurrentRoom);
    }

    [Fact]
    public void Disconnecting_while_joining_never_enters_the_room_and_keeps_the_link()
    {
        Rooms.Connect(Meeting.GameVersion);
        _stage.RunFrames(2);
        Rooms.JoinOrCreateRoom("hall", new());
        Rooms.Disconnect();
        _stage.RunFrames(2);

        Assert.Equal(["matchmaker", "OwnWish"], _heard);
        Assert.True(ServerLink.IsUp);
        // Bob finds himself alone, so the server didn't keep the first player in the hall.
        Assert.Single(_stage.Meeting.AddScripted("Bob").Join("hall").Players);
    }

    [Fact]
    public void Own_properties_hold_at_once_and_the_rooms_only_when_reported()
    {
        Join(_stage, "Ann");
        Rooms.SetLocalProperty("lv", 1);
        Rooms.SetRoomProperties(new() { ["rt"] = 5L }, expected: new() { ["rt"] = null });
        _stage.RunFrames(1);
        // Changed again while the first value is still on its way: its report must not turn 2 back
        // into 1.
        Rooms.SetLocalProperty("lv", 2);
        Assert.Null(Rooms.CurrentRoom!.Properties["rt"]);

        _stage.RunFrames(1);
        Assert.Equal(2, Rooms.LocalPlayer!.Properties["lv"]);
        Assert.Equal(5L, Rooms.CurrentRoom.Properties["rt"]);
    }

    [Fact]
    public void A_proxy_is_there_for_a_latecomer_streams_without_garbage_and_goes_with_its_owner()
    {
        var pool = new Pool();
        Rooms.ProxyPool = pool;
        var bob = _stage.Meeting.AddScripted("Bob");
        bob.Join("hall");
        // Appears before Ann joins, so she has to be told of it on entering.
        bob.Appear("proxy", new(1, 2, 3));
        Join(_stage, "Ann");
        var proxy = Rooms.Others[0].Proxy!;
        Assert.Equal(new(1, 2, 3), proxy.Node.Position);

        Rooms.Instantiate("proxy", default, Quaternion.Identity);
        _stage.Run(2);
        Assert.Equal(20, bob.Take<Sampled>().Count);

        // 99 more samples may cost at most 500 bytes, which rules out even the smallest object for
        // each.
        Assert.Equal(GarbageOfSamples(1), GarbageOfSamples(100), tolerance: 500);
        // 1 + 100 samples of value 1, so none was lost or read twice.
        Assert.Equal(101, pool.Sum);

        bob.Leave();
        _stage.RunFrames(1);
        Assert.True(proxy.IsDestroyed);

        double GarbageOfSamples(int count)
        {
            for (var i = 0; i < count; i++)
                bob.Stream(sample => sample.Write(1));
            // Comes before the first reading, so what it allocates isn't counted. The frame of
            // length 0 then handles the samples.
            ServerLink.Settle();
            var before = GC.GetAllocatedBytesForCurrentThread();
            GameLoop.RunFrame(0);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }

    [Fact]
    public void A_lobby_lists_at_once_and_then_what_changes()
    {
        var lists = new List<string>();
        Rooms.RoomListChanged.Join(rooms =>
            lists.Add(string.Concat(rooms.Select(room => $"{room.Properties["hn"]} {room.PlayerCount} {room.IsOpen}")))
        );
        Rooms.Connect(Meeting.GameVersion);
        _stage.RunFrames(2);
        Rooms.JoinLobby("friends");
        _stage.RunFrames(2);

        var bob = _stage.Meeting.AddScripted("Bob");
        bob.Join("bobs", new("friends", true, 20, 3000, [Property.Of("hn", "Bob")], ["hn"]));
        bob.Leave();
        // This hall isn't in the friends lobby and must not show up in the lists.
        _stage.Meeting.AddScripted("Cy").Join("hall");
        _stage.Run(6);
        // The first list comes empty on entering. Bob's room outlasts him: it is listed with 0
        // players and later once more as closed.
        Assert.Equal(["", "Bob 1 True", "Bob 0 True", "Bob 0 False"], lists);
        Assert.Equal(1, Rooms.PlayersOnline);
    }

    /// <summary>
    /// The waits keep the steps in order, as a room is asked for once the matchmaker is reached.
    /// Whoever comes first creates the hall and later ones join it. For a second game this has to
    /// run inside that game's Do.
    /// </summary>
    private static void Join(Stage stage, string nickname)
    {
        Rooms.Nickname = nickname;
        Rooms.Connect(Meeting.GameVersion);
        stage.RunUntil(() => Rooms.IsAtMatchmaker);
        Rooms.JoinOrCreateRoom("hall", new());
        stage.RunUntil(() => Rooms.InRoom);
    }

    /// <summary>
    /// Both the pool and the observed stream of the nodes it makes, so what their proxies receive
    /// adds up in one Sum.
    /// </summary>
    private sealed class Pool : IProxyPool, IStreamed
    {
        public int Sum { get; private set; }

        public Node Instantiate(string templateId, Vector3 position, Quaternion rotation)
        {
            var node = new Node(templateId, Scenes.Kept) { IsActive = false, Position = position };
            node.Add<NetworkObject>().Observed = this;
            return node;
        }

        public void Destroy(Node node) => node.Destroy();

        public void Instantiated(NetworkObject networked) { }

        public void WriteSample(SampleWriter sample) => sample.Write(1);

        public void ReadSample(ref SampleReader sample) => Sum += sample.TryRead(out int value) ? value : 0;
    }
}
