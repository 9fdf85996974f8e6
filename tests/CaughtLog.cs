/*
 * Takes the place of the current log handler and gives it back on Dispose, so overlapping
 * instances must be disposed in reverse order. Warnings and levels from Error up are kept; the
 * earlier handler hears nothing meanwhile.
 */
using System.Globalization;

namespace Quarnby.Tests;

/// <summary>Keeps what is logged while it lives.</summary>
public sealed class CaughtLog : ILogHandler, IDisposable
{
    /// <summary>
    /// Field initializers run before the constructor's body, so this still reads the handler that
    /// is about to be replaced.
    /// </summary>
    private readonly ILogHandler _earlier = Log.Handler;

    public List<string> Warnings { get; } = [];
    public List<string> Errors { get; } = [];

    public CaughtLog() => Log.Handler = this;

    public void Write(LogLevel level, object? context, string format, params object?[] args)
    {
        var line = string.Format(CultureInfo.InvariantCulture, format, args);
        if (level == LogLevel.Warning)
            Warnings.Add(line);
        if (level >= LogLevel.Error)
            Errors.Add(line);
    }

    public void WriteException(Exception exception, object? context) => Errors.Add(exception.ToString());

    public void Dispose() => Log.Handler = _earlier;
}
