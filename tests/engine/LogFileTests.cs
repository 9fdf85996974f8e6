namespace Quarnby.Tests;

public class LogFileTests
{
    [Fact]
    public void It_keeps_the_start_before_and_never_grows_large()
    {
        using var run = new Run();
        new LogFile().Write("what went wrong");
        var log = new LogFile();
        Assert.Contains("what went wrong", File.ReadAllText(DataFolder.PathOf("log-earlier.txt")));
        for (var i = 0; i < 3000; i++)
            log.Write(new('.', 1000));
        log.Write("the last line");
        Assert.Contains("the last line", File.ReadAllText(LogFile.Path));
        Assert.InRange(Directory.GetFiles(DataFolder.Path, "log*").Sum(file => new FileInfo(file).Length), 1, 2_100_000);
    }
}
