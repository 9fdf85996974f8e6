using System.Diagnostics;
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
    public void Comings_and_goings_have_times_and_no_names()
    {
        using var host = Host(port: 0);
        var told = host.StandardOutput.ReadLine()!;
        using (
            var link = new BareLink(ServerAddress.TryParse(told[ServerAddress.Announcement.Length..], out var address) ? address : null!)
        )
        {
            var ann = new Resident(link).Named("Annabel");
            ann.Link.Ask(ann.Line(DateTime.UtcNow, "my secret"));
        }
        host.StandardInput.Close();
        var log = host.StandardOutput.ReadToEnd();
        host.WaitForExit();

        Assert.Equal(
            ["has come from 127.0.0.1. Here now: 1", "has left. Here now: 0"],
            Moves().Matches(log).Select(move => move.Groups[1].Value)
        );
        Assert.DoesNotMatch("Annabel|secret", log);
    }

    [GeneratedRegex(@"^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d .*A player (?:from 127.0.0.1 )?(.*?)\s*$", RegexOptions.Multiline)]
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
