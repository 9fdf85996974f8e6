using Microsoft.Extensions.Logging;
using Microsoft.Extensions.Logging.Abstractions;
using ServerLogLevel = Microsoft.Extensions.Logging.LogLevel;

namespace Quarnby.Staging;

/// <summary>Writes the errors of the server's own code into a stage's log.</summary>
internal sealed class ServerLog(StageLog log) : ILoggerProvider, ILogger
{
    public ILogger CreateLogger(string category) =>
        category.StartsWith(nameof(Quarnby), StringComparison.Ordinal) ? this : NullLogger.Instance;

    public bool IsEnabled(ServerLogLevel level) => level >= ServerLogLevel.Error;

    public void Log<TState>(ServerLogLevel level, EventId id, TState state, Exception? failure, Func<TState, Exception?, string> format)
    {
        if (IsEnabled(level))
            log.Write(Engine.LogLevel.Error, null, "[Server] {0} {1}", format(state, failure), failure);
    }

    public IDisposable? BeginScope<TState>(TState state)
        where TState : notnull => null;

    public void Dispose() { }
}
