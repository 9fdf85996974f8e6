/*
 * Checks the database client against the stage's server: what listeners hear across a restart, and
 * how refusals arrive. Answers come as frames run, so a test asks, runs frames or waits for a
 * condition, and then compares what was collected.
 */
using System.Text.Json.Nodes;
using Quarnby.Staging;
using Quarnby.Wire;

namespace Quarnby.Tests;

public sealed class DatabaseTests
{
    [Fact]
    public void Listeners_outlive_a_stopped_server_and_tell_nothing_twice()
    {
        using var stage = Stage.NewGame(online: true);
        var (server, heard) = (stage.Meeting.Server, new List<string>());
        // A removal gives just the key, so the texts are kept here to name the line that left.
        var texts = new Dictionary<string, object?>();
        using var chatSwitch = Database.Listen("chat/config/enabled", value => heard.Add($"{value.Value}"));
        using var chat = Database.ListenToLast(
            "chat/global",
            2,
            line => heard.Add($"+{texts[line.Key] = line["t"].Value}"),
            key => heard.Add($"-{texts[key]}")
        );
        Say("a").Then(() => heard.Add("done"), refused: null);
        Say("b");
        stage.RunFrames(2);

        server.Stop();
        var lost = Say("lost");
        // The write has to fail before the server is back, or it might still arrive.
        stage.RunUntil(() => lost.IsCompleted);
        server.Start();
        var other = server.AddResident();
        // The assignment moves the server's clock on and dates the new line by it.
        other.Link.Ask(other.Line(server.Now += TimeSpan.FromSeconds(1), "c"));
        stage.RunUntil(static () => Account.IsOnline);
        stage.RunFrames(2);

        Assert.True(lost.IsFaulted);
        // With a window of 2, c pushes out a, which is told first. Neither b nor the switch is
        // repeated after the restart.
        Assert.Equal(["True", "+a", "done", "+b", "-a", "+c"], heard);
    }

    [Fact]
    public void A_denial_speaks_of_permission_and_what_is_too_big_does_not_cost_the_link()
    {
        using var stage = Stage.NewGame(online: true);
        var refusals = new List<Refusal>();
        Database.Read("mail/somebody").IfRefused(refusals.Add);
        using var mail = Database.ListenToLast("mail/somebody", 5, static _ => { }, refused: refusals.Add);
        stage.RunFrames(2);
        // This letter takes two bytes in UTF-8, so the text has twice SaveLength in bytes. Of this
        // write and the next, one is refused, and not for permission.
        Database.Set($"saves/{Account.UserId}/main", new string('я', Limits.SaveLength)).IfRefused(refusals.Add);
        Say("half a \ud83d").IfRefused(refusals.Add);
        stage.RunFrames(2);

        Assert.Equal([true, true, false], refusals.Select(static refusal => refusal.Reason.Contains("permission")));
        Assert.True(Account.IsOnline);
    }

    private static Task<Done> Say(string text) =>
        Database.Set(
            $"chat/global/{Database.NewKey()}",
            new JsonObject
            {
                ["u"] = Account.UserId,
                ["n"] = "Ada",
                ["t"] = text,
                ["ts"] = 1,
            }
        );
}
