using System.Globalization;
using System.Net;

namespace Quarnby.Server;

/// <param name="Words">What was no option: an operator's command with its arguments, or nothing.</param>
internal sealed record CommandLine(ServerOptions Options, string[] Words)
{
    public const string Usage = """
        Serves rooms, records, accounts and boards to Quarnby games.

          --listen IP[:PORT]     default 127.0.0.1:7480; anything but loopback means TLS
          --data FOLDER          for the SQLite file and the certificate; default ./server-data
          --certificate FILE     a .pfx without a password, in place of the server's own
          --max-players COUNT    default 2000
          --redis ADDRESS        forms one service with all servers that name the same Redis
          --silo IP:PORT         where those reach this one; on a private network only
          --postgres SETTINGS    keeps the records there; QUARNBY_POSTGRES keeps a password out of sight
          --end-with-input       ends when standard input closes

        With the same --data or --postgres, also while a server runs:
          get PATH               prints a record or a list, such as chat/reports
          set PATH JSON          replaces a record, such as chat/config/enabled; null deletes it
        """;

    /// <exception cref="FormatException">Says what is wrong.</exception>
    public static CommandLine Parse(IEnumerable<string> arguments)
    {
        var options = new ServerOptions { Postgres = Environment.GetEnvironmentVariable("QUARNBY_POSTGRES") };
        var words = new List<string>();
        var rest = new Queue<string>(arguments);
        while (rest.TryDequeue(out var word))
            if (word.StartsWith("--", StringComparison.Ordinal))
                options = Apply(
                    options,
                    word,
                    () => rest.TryDequeue(out var value) ? value : throw new FormatException($"{word} needs a value.")
                );
            else
                words.Add(word);
        if (options is { Redis: not null, Postgres: null })
            throw new FormatException("Servers that share a Redis must share their records too: add --postgres.");
        return new(options, [.. words]);
    }

    private static ServerOptions Apply(ServerOptions options, string name, Func<string> value) =>
        name switch
        {
            "--listen" => options with { Listen = ListenAddress(value()) },
            "--data" => options with { DataFolder = value() },
            "--certificate" => options with { Certificate = value() },
            "--max-players" => options with { MaxPlayers = Count(value()) },
            "--redis" => options with { Redis = value() },
            "--silo" => options with { Silo = IPEndPoint.Parse(value()) },
            "--postgres" => options with { Postgres = value() },
            "--end-with-input" => options with { EndsWithInput = true },
            _ => throw new FormatException($"There is no option {name}."),
        };

    private static IPEndPoint ListenAddress(string text)
    {
        var parsed = IPEndPoint.Parse(text);
        var namesPort = parsed.Port != 0 || text.EndsWith(":0", StringComparison.Ordinal);
        return namesPort ? parsed : new(parsed.Address, ServerAddress.DefaultPort);
    }

    private static int Count(string text) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out var count) && count > 0
            ? count
            : throw new FormatException($"{text} is no count.");
}
