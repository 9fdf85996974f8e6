using Microsoft.Extensions.DependencyInjection;
using Quarnby.Server;
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class SqliteUpkeepTests : IDisposable
{
    private const string Record = "chat/config/enabled";

    private readonly StageServer _server = new();

    public void Dispose() => _server.Dispose();

    private string Database => Path.Combine(_server.Options.DataFolder, "records.sqlite");
    private string Backups => Path.Combine(_server.Options.DataFolder, "backups");
    private Operator Operator => _server.Services.GetRequiredService<Operator>();

    private Task Tend() => _server.Services.GetRequiredService<SqliteUpkeep>().Tend(TestContext.Current.CancellationToken);

    [Theory]
    [InlineData("header")]
    [InlineData("half a file")]
    [InlineData("pages")]
    [InlineData("zeros")]
    [InlineData("empty")]
    [InlineData("gone")]
    public async Task A_damaged_database_gives_way_to_its_last_sound_copy(string damage)
    {
        // What damage hits has a certain size.
        await Operator.Set("chat/global/-notes", $"\"{new string('x', 40_000)}\"");
        await Operator.Set(Record, "\"kept\"");
        await Tend();
        await Operator.Set(Record, "\"lost\"");
        _server.Stop();
        Damage(Database, damage);
        // A copy may be damaged too, or somebody's own.
        File.WriteAllText(Path.Combine(Backups, "000002.sqlite"), "noise");
        File.WriteAllText(Path.Combine(Backups, "before the party.sqlite"), "");
        _server.Start();
        Assert.Equal("\"kept\"", await Operator.Get(Record));
        await Tend();
        Assert.True(File.Exists(Path.Combine(Backups, "000003.sqlite")));
        Assert.Equal(damage == "gone" ? 0 : 1, Directory.GetFiles(_server.Options.DataFolder, "*.damaged-*").Length);
    }

    [Fact]
    public async Task A_damaged_database_without_a_copy_begins_anew()
    {
        _server.Stop();
        Damage(Database, "header");
        _server.Start();
        Assert.Equal("true", await Operator.Get(Record));
    }

    [Fact]
    public async Task A_copy_of_a_quiet_servers_file_is_whole()
    {
        await Operator.Set(Record, "\"new\"");
        await Tend();
        await Tend();
        using var other = new StageServer(options =>
        {
            File.Copy(Database, Path.Combine(options.DataFolder, "records.sqlite"));
            return options;
        });
        Assert.Equal("\"new\"", await other.Services.GetRequiredService<Operator>().Get(Record));
    }

    [Fact]
    public async Task It_backs_itself_up_hourly_while_something_changes_and_keeps_a_few_copies()
    {
        await Tend();
        var copies = new List<int>();
        for (var hour = 0; hour < 8; hour++)
        {
            await Operator.Set(Record, $"{hour}");
            await Tend();
            _server.Now += TimeSpan.FromHours(1);
            await Tend();
            await Tend();
            copies.Add(Directory.GetFiles(Backups).Length);
            _server.Now += TimeSpan.FromHours(1);
            await Tend();
        }
        Assert.Equal([2, 3, 4, 5, 5, 5, 5, 5], copies);
    }

    [Fact]
    public async Task Only_the_owner_may_read_it()
    {
        // The folder's rights decide there.
        if (OperatingSystem.IsWindows())
            return;
        _server.Stop();
        const UnixFileMode forAll = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.GroupRead | UnixFileMode.OtherRead;
        File.SetUnixFileMode(Database, forAll);
        _server.Start();
        await Operator.Set(Record, "true");
        await Tend();
        foreach (var file in Directory.GetFiles(_server.Options.DataFolder, "*", SearchOption.AllDirectories))
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
    }

    private static void Damage(string file, string damage)
    {
        if (damage == "gone")
        {
            File.Delete(file);
            return;
        }
        var bytes = File.ReadAllBytes(file);
        File.WriteAllBytes(
            file,
            damage switch
            {
                "header" => [.. "noise"u8, .. bytes[5..]],
                "half a file" => bytes[..(bytes.Length / 2)],
                "pages" => [.. bytes[..4096], .. bytes[4096..].Select(static b => (byte)(b ^ 0x55))],
                "zeros" => new byte[bytes.Length],
                _ => [],
            }
        );
    }
}
