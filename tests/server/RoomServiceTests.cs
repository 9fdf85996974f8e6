using MessagePack;
using Microsoft.Extensions.DependencyInjection;
using Quarnby.Server;
using Quarnby.Staging;
using Quarnby.Wire;

namespace Quarnby.Tests;

public sealed class RoomServiceTests : IDisposable
{
    private readonly StageServer _server = new();

    public void Dispose() => _server.Dispose();

    [Fact]
    public void Chance_takes_the_fullest_visible_room_of_the_same_version_and_lobby_that_has_a_seat()
    {
        Assert.Equal(RoomRefusal.NoRandomRoom, RefusalOf(Player(), JoinMode.Random, ""));
        Fill("few", 1, RoomSetup.Default);
        Fill("many", 2, RoomSetup.Default with { MaxPlayers = 3 });
        Fill("hidden", 3, RoomSetup.Default with { IsVisible = false });
        Fill("friends", 3, RoomSetup.Default with { Lobby = "friends" });

        Assert.Equal(RoomRefusal.NoRandomRoom, RefusalOf(Player(version: "old"), JoinMode.Random, ""));
        Assert.Equal(RoomRefusal.NoSuchRoom, RefusalOf(Player(version: "old"), JoinMode.Join, "few"));
        Assert.Equal("many", Player().Join("", mode: JoinMode.Random).Name);
        Assert.Equal("few", Player().Join("", mode: JoinMode.Random).Name);
        Assert.Equal(32765, RefusalOf(Player(), JoinMode.JoinOrCreate, "many"));
        Assert.Equal(RoomRefusal.NameTaken, RefusalOf(Player(), JoinMode.Create, "few"));
    }

    [Fact]
    public void Whoever_opens_the_public_world_finds_the_others_who_do_so_and_a_full_one_has_a_second_room()
    {
        var small = RoomSetup.Default with { MaxPlayers = 2 };
        string[] names = [.. Enumerable.Range(0, 3).Select(_ => Player().Join("", small, JoinMode.Create).Name)];
        _server.Stop();
        _server.Start();
        Assert.Equal(names[0], Player().Join("", small, JoinMode.Create).Name);
        Assert.Equal(names[0], names[1]);
        Assert.NotEqual(names[0], names[2]);
        Assert.NotEqual(names[0], Player().Join("", small with { Lobby = "friends" }, JoinMode.Create).Name);
    }

    /// <summary>Each would take memory for minutes.</summary>
    [Fact]
    public void Nobody_opens_rooms_without_end()
    {
        var eve = _server.AddResident().Link;
        eve.Ask(new EnterRooms(""));
        var opened = 0;
        while (Open() is null)
            opened++;
        Assert.InRange(opened, Limits.Rooms.Burst, Limits.Rooms.Burst + 10);
        Assert.Equal(Refusal.TooFast, Open()?.Code);
        _server.Now += TimeSpan.FromMinutes(1);
        Assert.Null(Open());

        Refusal? Open()
        {
            eve.RefusalOf(new LeaveRoom());
            _server.Now += TimeSpan.FromSeconds(0.2);
            return eve.RefusalOf(new JoinRoom(JoinMode.JoinOrCreate, $"{opened}", "", RoomSetup.Default));
        }
    }

    [Fact]
    public void An_empty_room_keeps_its_properties_and_actor_numbers_for_its_time_to_live()
    {
        var ann = Fill("hall", 1, RoomSetup.Default with { EmptyTtlMs = 120_000 })[0];
        ann.SetRoom(new() { ["rt"] = 1L });
        ann.Set("lv", 3);
        ann.Leave();

        _server.Now += TimeSpan.FromSeconds(119);
        var again = ann.Join("hall", mode: JoinMode.Join);
        Assert.Equal((1, "rt"), (again.OwnActor, again.Properties.Single().Key));
        Assert.Empty(again.Players.Single().Properties);
        // Its time began anew.
        _server.Now += TimeSpan.FromSeconds(119);
        var bob = Player();
        Assert.Equal(2, bob.Join("hall", mode: JoinMode.Join).Players.Length);
        bob.Leave();

        ann.Leave();
        _server.Now += TimeSpan.FromSeconds(120);
        Assert.Equal(RoomRefusal.NoSuchRoom, RefusalOf(ann, JoinMode.Join, "hall"));
    }

    [Fact]
    public async Task Of_those_who_expect_the_same_value_one_wins_and_all_hear_only_that()
    {
        var players = Fill("hall", 8, RoomSetup.Default);
        Task[] writes =
        [
            .. players.Select(player =>
                player.AskAsync(
                    new SetRoomProperties([Property.Of("rt", player.ActorNumber), Property.Of("rh", 1)], [Property.Of("rt", null)])
                )
            ),
        ];
        await Task.WhenAll(writes).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);

        var winner = 1 + Array.IndexOf(writes, writes.Single(write => write.IsCompletedSuccessfully));
        Assert.All(players, player => Assert.Equal(winner, TypedValue.Decode(player.Take<RoomPropertiesSet>().Single().Changes[0].Value)));
        Assert.False(players[0].SetRoom(new() { ["rt"] = 0 }, expected: new() { ["rt"] = (long)winner }));
    }

    [Fact]
    public void Events_reach_only_their_target_in_order_and_with_the_true_sender()
    {
        var players = Fill("hall", 3, RoomSetup.Default);
        var outsider = Fill("yard", 2, RoomSetup.Default)[1];
        players[0].Tell(Enumerable.Range(0, 200).Select(number => new RaiseEvent(61, TypedValue.Encode(number), number % 2 * 2)));

        Assert.Equal(Enumerable.Range(0, 200).Select(number => new RoomEvent(61, number, Sender: 1)), players[1].TakeEvents());
        Assert.Equal(100, players[2].TakeEvents().Count);
        Assert.Empty(players[0].TakeEvents().Concat(outsider.TakeEvents()));
    }

    [Fact]
    public void Nobody_passes_for_another_and_nobody_hoards_properties()
    {
        var players = Fill("hall", 2, RoomSetup.Default);
        var (ann, eve) = (players[0], players[1]);
        eve.Set(new() { ["vx"] = eve.InstallationId, ["fu"] = "" });
        var forged = Assert.Throws<RefusedException>(() =>
            eve.Set(
                new()
                {
                    ["vx"] = ann.InstallationId,
                    ["fu"] = "ann",
                    ["lv"] = 2,
                }
            )
        );
        Assert.Equal(Refusal.Denied, forged.Refusal.Code);
        Assert.Equal(["vx", "fu", "lv"], ann.Take<PlayerPropertiesSet>().SelectMany(set => set.Changes).Select(change => change.Key));
        Assert.Equal(Refusal.Denied, RefusalOf(Player(), JoinMode.JoinOrCreate, "MTL-ann"));
        Assert.Equal(Refusal.Denied, eve.RefusalOf(new SetRoomProperties([Property.Of("hn", "Ann")], []))?.Code);

        Property[] many = [.. Enumerable.Range(0, Limits.PlayerProperties).Select(number => Property.Of($"k{number}", 1))];
        Assert.NotNull(eve.RefusalOf(new SetPlayerProperties(many)));
        Assert.Empty(ann.Take<PlayerPropertiesSet>());
    }

    [Fact]
    public void Empty_rooms_hide_no_room_with_players()
    {
        Fill("ann's", 1, RoomSetup.Default);
        var eve = Player();
        for (var number = 0; number <= Limits.ListedRooms; number++)
        {
            eve.Join($"{number}", RoomSetup.Default with { EmptyTtlMs = Limits.LongestEmptyTtlMs });
            eve.Leave();
            _server.Now += TimeSpan.FromSeconds(0.2);
        }
        var bob = Player();
        bob.Ask(new JoinLobby(""));
        Assert.Equal("ann's", Assert.Single(bob.Take<RoomsListed>()[0].Rooms).Name);
    }

    [Fact]
    public void Nobodys_junk_keeps_a_party_from_its_order()
    {
        var players = Fill("hall", 3, RoomSetup.Default);
        var (ann, bob, loud) = (players[0], players[1], players[2]);
        ann.Set("pa", "P1-x");
        Assert.False(loud.SetRoom(Junk(0, Limits.RoomPropertiesEach + 1)));
        for (var number = 0; number < 25; number++)
            using (var eve = Player())
            {
                eve.Join("hall");
                Assert.True(eve.SetRoom(Junk(number, Limits.RoomPropertiesEach)));
            }

        Assert.True(ann.SetRoom(new() { ["po:P1-x"] = 1 }));
        Assert.Contains(bob.Take<RoomPropertiesSet>(), static set => set.Changes.Any(static change => change.Key == "po:P1-x"));
        Assert.InRange(Player().Join("hall").Properties.Length, 1, Limits.RoomProperties);

        // Nor do the orders that she has left open herself, the oldest first.
        for (var party = 1; party <= 2 * Limits.RoomPropertiesEach; party++)
        {
            ann.Set("pa", $"P1-{party}");
            Assert.True(ann.SetRoom(new() { [$"po:P1-{party}"] = 1 }));
        }
        Assert.Equal(
            Enumerable.Range(Limits.RoomPropertiesEach + 1, Limits.RoomPropertiesEach).Select(static party => $"po:P1-{party}"),
            Player()
                .Join("hall")
                .Properties.Select(static one => one.Key)
                .Where(static key => key.StartsWith("po:"))
                .OrderBy(static key => int.Parse(key[6..]))
        );

        static PropertyTable Junk(int writer, int count)
        {
            var junk = new PropertyTable();
            for (var number = 0; number < count; number++)
                junk[$"j{writer}.{number}"] = 1;
            return junk;
        }
    }

    [Fact]
    public void Hoarders_cannot_make_a_room_too_big_to_be_told_to_a_newcomer()
    {
        var value = new byte[Limits.ValueBytes];
        var eve = Fill("hall", 1, RoomSetup.Default)[0];
        var kept = Enumerable
            .Range(0, Limits.PlayerProperties)
            .Count(n => eve.RefusalOf(new SetPlayerProperties([new($"k{n}", value)])) is null);

        Assert.InRange((Limits.MostSeats * kept + Limits.RoomProperties) * value.Length, 1, Limits.UnsentBytes / 2);
        Assert.Equal(kept, Player().Join("hall").Players[0].Properties.Length);
    }

    [Fact]
    public void An_installation_that_joins_again_takes_its_own_seat_even_in_a_full_room()
    {
        var players = Fill("hall", 2, RoomSetup.Default with { MaxPlayers = 2 });
        var again = new ScriptedPlayer(_server.Address, "", "", players[1].Secret);

        Assert.Equal([1, 2], again.Join("hall").Players.Select(player => player.Actor));
        Assert.Equal(Farewell.Unseated, players[1].Ending?.Farewell);
        Assert.Equal([new ActorEntered(2, ""), new ActorLeft(2), new ActorEntered(2, "")], players[0].Take<IMessage>());
    }

    /// <summary>He would win the stake of a duel that the stop has ended for both.</summary>
    [Fact]
    public void Nobody_hears_that_the_others_leave_when_the_server_stops()
    {
        var players = Fill("hall", 40, RoomSetup.Default with { MaxPlayers = 40 });
        _server.Stop();
        Assert.All(players, static player => Assert.Empty(player.Take<ActorLeft>()));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void After_all_links_broke_nobody_gets_the_number_of_one_who_is_still_to_come(bool restarts)
    {
        byte[][] secrets = [.. Enumerable.Range(0, 3).Select(_ => _server.AddResident().Link.Secret)];
        ScriptedPlayer[] players = [.. secrets.Select(secret => Enter(secret))];
        Assert.Equal([1, 2, 3], players.Select(static player => player.ActorNumber));
        if (restarts)
            _server.Stop();
        Array.ForEach(players, static player => player.Dispose());
        _server.Start();
        _server.Now += TimeSpan.FromSeconds(10);

        // Whatever a newcomer says.
        Assert.Equal(
            [11, 2, 12, 1, 3],
            new[] { null, secrets[1], null, secrets[0], secrets[2] }.Select(secret => Enter(secret).ActorNumber)
        );

        ScriptedPlayer Enter(byte[]? secret)
        {
            var player = new ScriptedPlayer(_server.Address, "", "", secret);
            player.Ask(new SignIn());
            player.Join("hall", earlierActor: 1);
            return player;
        }
    }

    [Fact]
    public async Task A_full_disk_keeps_nobody_out()
    {
        var (ann, eve) = (_server.AddResident().Link.Secret, _server.AddResident().Link.Secret);
        Assert.Equal(["Ann"], NamesWith("Ann", ann));
        await _server.Services.GetRequiredService<Storage>().Run(static sql => sql.Execute($"pragma query_only = 1"));
        Assert.Equal(["Ann", "Ann 2"], NamesWith("Ann", ann, eve));

        string[] NamesWith(string wanted, params byte[][] secrets)
        {
            ScriptedPlayer[] players = [.. secrets.Select(secret => new ScriptedPlayer(_server.Address, wanted, "", secret))];
            foreach (var player in players)
            {
                player.Ask(new SignIn());
                player.Join("hall");
            }
            string[] names = [.. players[^1].Room!.Players.Select(static one => one.Nickname)];
            Array.ForEach(players, static player => player.Dispose());
            return names;
        }
    }

    [Fact]
    public void A_game_that_knows_no_earlier_number_is_understood()
    {
        var stop = TestContext.Current.CancellationToken;
        var today = MessagePackSerializer.Serialize(new JoinRoom(JoinMode.Join, "hall", "Ann", RoomSetup.Default, 7), null, stop);
        var fields = MessagePackSerializer.Deserialize<object[]>(today, null, stop);
        var older = MessagePackSerializer.Deserialize<JoinRoom>(MessagePackSerializer.Serialize(fields[..4], null, stop), null, stop);
        Assert.Equal(("hall", 0), (older.Name, older.EarlierActor));
    }

    [Fact]
    public void Voice_carries_sixty_metres_and_only_within_the_channel()
    {
        var players = Fill("hall", 5, RoomSetup.Default);
        foreach (var (player, x) in players.Zip([0, 60, 60.5f]))
        {
            player.Ask(new JoinVoice());
            player.Tell(new MoveVoice(new(x, 0, 0)));
        }
        players[3].Ask(new JoinVoice());
        players[4].Tell(new MoveVoice(default), new Speak(1, [1]));
        players[0].Tell(new Speak(7, [1, 2]));
        Assert.Equal([0, 1, 0, 0, 0], players.Select(player => player.Take<Spoken>().Count));

        players[1].Leave();
        players[2].Ask(new LeaveVoice());
        Assert.Equal([1, 4], players[0].Take<VoiceRoster>()[^1].Members.Select(member => member.Actor));
    }

    private ScriptedPlayer Player(string version = "") => new(_server.Address, "", version);

    private ScriptedPlayer[] Fill(string room, int count, RoomSetup setup)
    {
        ScriptedPlayer[] players = [.. Enumerable.Range(0, count).Select(_ => Player())];
        Array.ForEach(players, player => player.Join(room, setup));
        return players;
    }

    private static int? RefusalOf(ScriptedPlayer player, JoinMode mode, string room) =>
        player.RefusalOf(new JoinRoom(mode, room, "", RoomSetup.Default))?.Code;
}
