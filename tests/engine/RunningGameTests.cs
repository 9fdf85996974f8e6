namespace Quarnby.Tests;

public sealed class RunningGameTests
{
    private static readonly TimeSpan Moment = TimeSpan.FromMilliseconds(300);

    [Fact]
    public void Only_one_game_runs_on_a_data_folder()
    {
        using var folder = new TestFolder();
        using (var first = Begin())
        {
            Assert.NotNull(first);
            Assert.Null(Begin());
            using var otherFolder = new TestFolder();
            using var elsewhere = Begin();
            Assert.NotNull(elsewhere);
        }
        using var next = Begin();
        Assert.NotNull(next);
    }

    [Fact]
    public void One_that_is_just_quitting_is_waited_for()
    {
        using var folder = new TestFolder();
        var first = Begin()!;
        GameLoop.Quit();
        var end = new Thread(() =>
        {
            Thread.Sleep(Moment);
            first.Dispose();
        });
        end.Start();
        using var next = RunningGame.Begin(TimeSpan.FromSeconds(20), out _);
        end.Join();
        Assert.NotNull(next);
    }

    private static RunningGame? Begin() => RunningGame.Begin(Moment, out _);
}
