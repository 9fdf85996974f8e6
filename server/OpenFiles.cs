using System.Globalization;

namespace Quarnby.Server;

/// <summary>Each connection takes one of the files that the system lets a process have open. Without any left, the server would end.</summary>
internal static class OpenFiles
{
    /// <summary>For libraries, records and the links between servers.</summary>
    private const int Own = 500;

    private const string LimitsFile = "/proc/self/limits";
    private const string Line = "Max open files";

    /// <summary>How many players there is room for. Only Linux says so.</summary>
    public static int MostPlayers =>
        File.Exists(LimitsFile)
        && Array.Find(File.ReadAllLines(LimitsFile), static line => line.StartsWith(Line, StringComparison.Ordinal)) is { } told
        && int.TryParse(
            told[Line.Length..].Split(' ', StringSplitOptions.RemoveEmptyEntries)[0],
            CultureInfo.InvariantCulture,
            out var most
        )
            ? Math.Max(1, most - Own - Limits.IdleConnections)
            : int.MaxValue;
}
