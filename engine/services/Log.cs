namespace Quarnby.Engine;

/// <summary>May be called from any thread.</summary>
public static class Log
{
    public static ILogHandler Handler { get; set; } = new ConsoleLog();

    public static void Info(string message, object? context = null) => Handler.Write(LogLevel.Info, context, "{0}", message);

    public static void Warning(string message, object? context = null) => Handler.Write(LogLevel.Warning, context, "{0}", message);

    public static void Error(string message, object? context = null) => Handler.Write(LogLevel.Error, context, "{0}", message);

    public static void Exception(Exception exception, object? context = null) => Handler.WriteException(exception, context);
}
