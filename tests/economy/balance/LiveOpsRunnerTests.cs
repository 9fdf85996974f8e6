using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class LiveOpsRunnerTests
{
    [Theory]
    [InlineData(null, 0, "", "")]
    [InlineData("5", 0, "", "(узел) — не объект — конфиг считается пустым")]
    [InlineData("{'v':'12','_note':'x','On':true,'P_PC':{'n':'1.5'}}", 12, "/on=1 p_pc/n=1.5", "")]
    [InlineData("{'v':1e12}", int.MaxValue, "", "")]
    [InlineData("{'v':-1,'a-b':1}", 0, "", "v — не число ≥ 0; a-b — имя: только [a-z0-9_], до 48 символов")]
    [InlineData(
        "{'ver_':{'a':1},'b':'x'}",
        0,
        "",
        "ver_ — объект с именем не p_android / p_ios / p_pc / ver_*; b — значение не bool и не число"
    )]
    [InlineData("{'p_pc':{'v':1,'a':{'b':1}}}", 0, "", "p_pc/v — «v» только на верхнем уровне; p_pc/a — вложенность глубже групп")]
    public void A_wrong_entry_is_noted_and_spoils_no_other(string? json, int version, string entries, string note)
    {
        var parsed = new LiveOpsParser(new("", json?.Replace('\'', '"')));
        var taken = parsed.Entries.Select(static entry => FormattableString.Invariant($"{entry.Group}/{entry.Key}={entry.Value}"));
        Assert.Equal((version, entries, note), (parsed.Version, string.Join(' ', taken), parsed.Note));
    }

    [Fact]
    public void Entries_and_notes_have_an_end()
    {
        var fields = Enumerable.Range(0, 610).Select(static i => i < 10 ? $"\"-{i}\":1" : $"\"k{i}\":1");
        var parsed = new LiveOpsParser(new("", $"{{{string.Join(',', fields)}}}"));
        Assert.Equal(512, parsed.Entries.Count);
        Assert.EndsWith("-9 — имя: только [a-z0-9_], до 48 символов … всего 11", parsed.Note);
    }

    [Fact]
    public void The_operators_values_are_read_at_the_start_and_after_half_an_hour_away()
    {
        using var stage = Stage.AtMenu(online: true);
        var server = stage.Meeting.Server;
        server.Set(LiveOps.ProdPath, "{'v':1,'price':5}");
        stage.Run(1);
        Assert.Equal(5, LiveOps.GetInt("price", 0, 0, 9));

        server.Set(LiveOps.ProdPath, "{'v':2}");
        foreach (var (minutes, version) in new[] { (29, 1), (30, 2) })
        {
            GameLoop.Pause(true);
            server.Now += TimeSpan.FromMinutes(minutes);
            GameLoop.Pause(false);
            stage.Run(1);
            Assert.Equal(version, LiveOps.ConfigVersion);
        }
    }

    [Fact]
    public void A_silent_server_is_asked_six_times_with_growing_pauses_and_its_late_answer_counts()
    {
        using var stage = Stage.AtMenu(online: true);
        stage.Meeting.Server.Set(LiveOps.ProdPath, "{'v':7}");
        ServerLink.Faults.Hold(frames: 1000);
        var (asked, wasAsking) = (new List<int>(), false);
        // Long frames: this takes a quarter of an hour.
        for (var second = 0; second < 999; second++)
        {
            GameLoop.RunFrame(1);
            var isAsking = LiveOpsRunner.DescribeFetchState().Contains("запрос идёт");
            if (isAsking && !wasAsking)
                asked.Add(second);
            wasAsking = isAsking;
        }
        Assert.Equal([15, 30, 60, 120, 300], asked.Zip(asked.Skip(1), static (one, next) => next - one - 21));
        stage.Meeting.Server.Now += TimeSpan.FromSeconds(999);
        stage.Run(1);
        Assert.Equal(7, LiveOps.ConfigVersion);
    }
}
