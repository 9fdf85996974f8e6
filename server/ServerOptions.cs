using System.Net;

namespace Quarnby.Server;

/// <summary>How one server is set up: from the command line, or by a test.</summary>
public sealed record ServerOptions
{
    /// <summary>Anything but loopback means TLS. Port 0 takes a free one.</summary>
    public IPEndPoint Listen { get; init; } = new(IPAddress.Loopback, ServerAddress.DefaultPort);

    /// <summary>Holds the SQLite file and the certificate.</summary>
    public string DataFolder { get; init; } = "server-data";

    /// <summary>A PKCS #12 file without a password, in place of the certificate that the server makes for itself.</summary>
    public string? Certificate { get; init; }

    /// <summary>With it, all servers that name the same Redis form one service.</summary>
    public string? Redis { get; init; }

    /// <summary>Where the other servers of the service reach this one. Without it: a free port on loopback.</summary>
    public IPEndPoint? Silo { get; init; }

    /// <summary>A connection string; with it the records lie there and not in SQLite.</summary>
    public string? Postgres { get; init; }

    /// <summary>How many links this server takes before it says that it is full.</summary>
    public int MaxPlayers { get; init; } = 2000;

    /// <summary>How long a message may take to come.</summary>
    public TimeSpan MessageTimeout { get; init; } = Limits.MessageTimeout;

    /// <summary>
    /// Above which number a room that opens at that time begins to count its players. If there was one of this name before, they keep
    /// theirs, and no newcomer may get the number of one who is still to come.
    /// </summary>
    public Func<DateTime, int> ActorsAbove { get; init; } = static now => (int)((now - DateTime.UnixEpoch).TotalSeconds % 90_000);

    /// <summary>For a game that starts a server of its own, which must not outlive it.</summary>
    public bool EndsWithInput { get; init; }

    public LogLevel LogLevel { get; init; } = LogLevel.Information;

    /// <summary>The time that the rules go by; see <see cref="ServerClock"/>.</summary>
    public Func<DateTime> Clock { get; init; } = static () => DateTime.UtcNow;

    internal bool UsesTls => Certificate is not null || !IPAddress.IsLoopback(Listen.Address);
}
