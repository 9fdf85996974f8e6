namespace Quarnby.Engine;

public enum LogLevel { Info, Warning, Error }

/// <summary>Receives every line and every exception. Plain messages arrive as "{0}" and the text, for many hold braces.</summary>
public interface ILogHandler
{
    void Write(LogLevel level, object? context, string format, params object?[] args);
    void WriteException(Exception exception, object? context);
}

/// <summary>May be called from any thread.</summary>
public static class Log
{
    public static ILogHandler Handler { get; set; } = new ConsoleLog();

    public static void Info(string message, object? context = null) => Handler.Write(LogLevel.Info, context, "{0}", message);
    public static void Warning(string message, object? context = null) => Handler.Write(LogLevel.Warning, context, "{0}", message);
    public static void Error(string message, object? context = null) => Handler.Write(LogLevel.Error, context, "{0}", message);
    public static void Exception(Exception exception, object? context = null) => Handler.WriteException(exception, context);
}
