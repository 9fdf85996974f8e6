using System.Text.RegularExpressions;

namespace Quarnby;

/// <summary>The last lines of the log, fit to be shown to a stranger. Lines may come from any thread.</summary>
public sealed partial class RecentLog(int size)
{
    public const int MaxLogLineChars = 300;

    private const int SmallestSize = 20;

    private readonly record struct LogEntry(char type, string msg);

    private readonly string _home = Path.TrimEndingDirectorySeparator(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile));
    private readonly LogEntry[] _logRing = new LogEntry[Math.Max(SmallestSize, size)];
    private readonly Lock _lock = new();
    private int _logHead,
        _logCount;

    public void HandleLogMessage(LogLevel level, string? message, string? stackTrace)
    {
        var line = Prepared(message ?? "");
        if (level is LogLevel.Error or LogLevel.Exception && !string.IsNullOrEmpty(stackTrace))
            line += " @ " + Prepared(FirstLineOf(stackTrace));
        lock (_lock)
        {
            _logRing[_logHead] = new(LetterOf(level), line);
            _logHead = (_logHead + 1) % _logRing.Length;
            _logCount = Math.Min(_logCount + 1, _logRing.Length);
        }
    }

    /// <summary>The newest lines that fit into so many characters, the oldest of them first.</summary>
    public string BuildLogString(int budget)
    {
        var lines = new Stack<string>();
        lock (_lock)
        {
            for (var back = 1; back <= _logCount; back++)
            {
                var entry = _logRing[(_logHead - back + _logRing.Length) % _logRing.Length];
                var line = $"[{entry.type}] {entry.msg}\n";
                budget -= line.Length;
                if (budget < 0)
                    break;
                lines.Push(line);
            }
        }
        return string.Concat(lines);
    }

    /// <summary>What is private goes before the cut, which could leave a part of it. The home folder mostly bears its owner's name.</summary>
    private string Prepared(string text)
    {
        if (_home.Length > 1)
            text = text.Replace(_home, "~", StringComparison.OrdinalIgnoreCase);
        return DoorCode().Replace(text, "***").Cut(MaxLogLineChars);
    }

    /// <summary>The server's refusals name the path, which for a door ends in its code.</summary>
    [GeneratedRegex($@"(?<={ApartmentService.CodesNode}/)\w+")]
    private static partial Regex DoorCode();

    private static string FirstLineOf(string text) => (text.IndexOf('\n') is > 0 and var end ? text[..end] : text).Trim();

    private static char LetterOf(LogLevel level) =>
        level switch
        {
            LogLevel.Error => 'E',
            LogLevel.Warning => 'W',
            LogLevel.Exception => 'X',
            _ => 'I',
        };
}
