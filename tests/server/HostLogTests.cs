using System.Diagnostics;
using System.Net.Sockets;
using System.Text.RegularExpressions;
using Quarnby.Staging;
using Quarnby.Wire;

namespace Quarnby.Tests;

/// <summary>What the real program tells whoever hosts it.</summary>
public sealed partial class HostLogTests : IDisposable
{
    private readonly TestFolder _folder = new();

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void A_port_in_use_is_one_plain_line()
    {
        using var other = new StageServer();
        using var late = Host(other.Address.Port);
        var (told, complained) = (late.StandardOutput.ReadToEnd(), late.StandardError.ReadToEnd());
        late.WaitForExit();

        Assert.Equal((1, ""), (late.ExitCode, told));
        Assert.Contains($"{other.Address.Port} is in use", Assert.Single(complained.TrimEnd().Split('\n')));
    }

    [Fact]
    public async Task Comings_and_goings_stand_in_order_with_times_and_reasons_and_no_names()
    {
        using var host = Host(port: 0);
        var told = host.StandardOutput.ReadLine()!;
        Assert.True(ServerAddress.TryParse(told[ServerAddress.Announcement.Length..], out var address));
        var ann = new Resident(new BareLink(address)).Named("Annabel");
        ann.Link.Ask(ann.Line(DateTime.UtcNow, "my secret"));
        BareLink[] crowd = [.. Enumerable.Range(0, Limits.LinksPerInstallation).Select(_ => new BareLink(address, ann.Link.Secret))];
        await Task.WhenAll(crowd.Select(static link => link.AskAsync(new SignIn())));
        host.StandardInput.Close();
        var log = await host.StandardOutput.ReadToEndAsync(TestContext.Current.CancellationToken);
        host.WaitForExit();

        var here = 0;
        Assert.All(
            Moves().Matches(log),
            move => Assert.Equal(move.Groups[1].Value == "come" ? ++here : --here, int.Parse(move.Groups[2].Value))
        );
        Assert.Equal((0, 2 * (crowd.Length + 1)), (here, Moves().Count(log)));
        Assert.Contains("The same installation has newer links.", log);
        Assert.DoesNotMatch("Annabel|secret", log);
    }

    [Fact]
    public async Task Whoever_opens_connections_and_says_nothing_is_named_once()
    {
        using var host = Host(port: 0);
        Assert.True(ServerAddress.TryParse(host.StandardOutput.ReadLine()![ServerAddress.Announcement.Length..], out var address));
        TcpClient[] silent = [.. Enumerable.Range(0, Limits.IdleConnections + 20).Select(_ => new TcpClient(address.Host, address.Port))];
        Assert.True(SpinWait.SpinUntil(() => silent.Any(static one => one.Client.Poll(0, SelectMode.SelectRead)), TimeSpan.FromSeconds(8)));
        Array.ForEach(silent, static one => one.Dispose());
        host.StandardInput.Close();
        var log = await host.StandardOutput.ReadToEndAsync(TestContext.Current.CancellationToken);
        Assert.Single(Regex.Matches(log, "Many connections from 127.0.0.1 don't play"));
    }

    [GeneratedRegex(@"^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d .*A player .*has (come|left).*Here now: (\d+)\s*$", RegexOptions.Multiline)]
    private static partial Regex Moves();

    private Process Host(int port)
    {
        var program = Path.Combine(AppContext.BaseDirectory, "Quarnby.Server" + (OperatingSystem.IsWindows() ? ".exe" : ""));
        string[] arguments = ["--listen", $"127.0.0.1:{port}", "--end-with-input", "--data", _folder.Path];
        return Process.Start(
            new ProcessStartInfo(program, arguments)
            {
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            }
        )!;
    }
}
