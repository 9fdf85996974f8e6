using System.Globalization;

namespace Quarnby.Staging;

/// <summary>Keeps every line, and remembers the errors that no test expected. Another log may read along.</summary>
public sealed class StageLog(ILogHandler? alsoTo = null) : ILogHandler
{
    private readonly Lock _lock = new();
    private readonly List<string> _lines = [];
    private readonly List<string> _errors = [];
    private readonly List<string> _expected = [];

    public IReadOnlyList<string> Lines
    {
        get
        {
            lock (_lock)
                return [.. _lines];
        }
    }

    public void Write(LogLevel level, object? context, string format, params object?[] args)
    {
        var line = string.Format(CultureInfo.InvariantCulture, format, args);
        Keep(level == LogLevel.Exception ? $"{context}: {line}" : line, level >= LogLevel.Error);
        alsoTo?.Write(level, context, format, args);
    }

    public void WriteException(Exception exception, object? context)
    {
        Keep($"{context}: {exception}", isError: true);
        alsoTo?.WriteException(exception, context);
    }

    public void Expect(string partOfLine)
    {
        lock (_lock)
            _expected.Add(partOfLine);
    }

    public void ThrowUnexpected()
    {
        string[] unexpected;
        lock (_lock)
            unexpected = [.. _errors.Where(e => !_expected.Exists(e.Contains))];
        if (unexpected.Length > 0)
            throw new StageException(
                "Logged, but not expected (mend it, or say ExpectError(\"part of the line\") if the test provokes it):\n"
                    + string.Join("\n", unexpected)
            );
    }

    private void Keep(string line, bool isError)
    {
        lock (_lock)
        {
            _lines.Add(line);
            // What fails in every frame is told once.
            if (!isError || _errors.Contains(line))
                return;
            _errors.Add(line);
            // Shown at once, so that a test that fails for this reason says so.
            if (!_expected.Exists(line.Contains))
                Console.Error.WriteLine(line);
        }
    }
}
