using System.Diagnostics;
using Quarnby.Staging;
using Quarnby.Wire;
using StackExchange.Redis;
using static Quarnby.Tests.SharedDatabases;

namespace Quarnby.Tests;

/// <summary>Two server programs as one service. It empties the Redis database that it is given.</summary>
public sealed class TwoSilosTests
{
    [Fact]
    public async Task Players_meet_across_silos_and_when_one_is_killed_are_in_a_room_again_within_ten_seconds()
    {
        SkipWithoutThem();
        await ForgetEarlierSilos();
        using var folder = new TestFolder();
        using var survivor = StartSilo(folder);
        var here = (await survivor.Address)!;
        using var doomed = StartSilo(folder);
        var there = (await doomed.Address)!;

        // A room lives where its first player is.
        var (ann, bob) = (Join(here, "safe"), Join(there, "safe"));
        var (cat, dan) = (Join(there, "lost"), Join(here, "lost"));
        bob.Tell(Enumerable.Range(0, 100).Select(number => new RaiseEvent(61, TypedValue.Encode(number), RaiseEvent.Others)));
        Assert.Equal(Enumerable.Range(0, 100), ann.TakeEvents().Select(raised => (int)raised.Content!));
        ann.SetRoom(new() { ["rt"] = 1L });
        Assert.Single(bob.Take<RoomPropertiesSet>());

        doomed.Kill();
        var since = Stopwatch.StartNew();
        Assert.NotNull(dan.Ending);
        var (bobAgain, catAgain, danAgain) = (Rejoin(bob, "safe"), Rejoin(cat, "lost"), Rejoin(dan, "lost"));
        TestContext.Current.TestOutputHelper?.WriteLine($"All were in a room again after {since.Elapsed.TotalSeconds:0.0} s.");

        Assert.InRange(since.Elapsed.TotalSeconds, 0, 10);
        Assert.Null(ann.Ending);
        Assert.Equal((2, "rt"), (bobAgain.Room!.Players.Length, bobAgain.Room.Properties.Single().Key));
        catAgain.Raise(61);
        Assert.Single(danAgain.TakeEvents());

        ScriptedPlayer Rejoin(ScriptedPlayer player, string room)
        {
            for (; ; Thread.Sleep(250))
                try
                {
                    return Join(here, room, player.Secret);
                }
                catch (RefusedException) when (since.Elapsed.TotalSeconds < 30)
                {
                    // The survivor hasn't given the other up yet.
                }
        }
    }

    private static async Task ForgetEarlierSilos()
    {
        await using var redis = await ConnectionMultiplexer.ConnectAsync($"{Redis},allowAdmin=true");
        await redis.GetDatabase().ExecuteAsync("FLUSHDB");
    }

    private static ServerProcess StartSilo(TestFolder folder) =>
        new(AppContext.BaseDirectory, folder.Path, "--redis", Redis!, "--postgres", Postgres!);

    private static ScriptedPlayer Join(ServerAddress address, string room, byte[]? secret = null)
    {
        var player = new ScriptedPlayer(address, "", "", secret);
        player.Join(room);
        return player;
    }
}
