namespace Quarnby.Engine;

/// <summary>Receives every line and every exception. Plain messages arrive as "{0}" and the text, for many hold braces.</summary>
public interface ILogHandler
{
    void Write(LogLevel level, object? context, string format, params object?[] args);
    void WriteException(Exception exception, object? context);
}
