using System.Globalization;

namespace Quarnby.Staging;

/// <summary>Keeps every line, and remembers the errors that no test expected.</summary>
internal sealed class StageLog : ILogHandler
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

    public void Write(LogLevel level, object? context, string format, params object?[] args) =>
        Keep(string.Format(CultureInfo.InvariantCulture, format, args), level == LogLevel.Error);

    public void WriteException(Exception exception, object? context) => Keep($"{context}: {exception}", isError: true);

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
            throw new StageException("Logged, but not expected:\n" + string.Join("\n", unexpected));
    }

    private void Keep(string line, bool isError)
    {
        lock (_lock)
        {
            _lines.Add(line);
            if (!isError)
                return;
            _errors.Add(line);
            // Shown at once, so that a test that fails for this reason says so.
            if (!_expected.Exists(line.Contains))
                Console.Error.WriteLine(line);
        }
    }
}
