using System.Diagnostics;

namespace Quarnby.Engine;

/// <summary>May be called from any thread.</summary>
public static class Log
{
    public static ILogHandler Handler { get; set; } = new ConsoleLog();

    /// <summary>
    /// Every line, with the calls that led to it if it is an error or an exception. Raised on the thread that logs, and unguarded:
    /// a listener may neither fail nor log.
    /// </summary>
    public static Signal<LogLevel, string, string?> Written { get; } = new();

    public static void Info(string message, object? context = null) => Write(LogLevel.Info, message, context);

    public static void Warning(string message, object? context = null) => Write(LogLevel.Warning, message, context);

    [StackTraceHidden]
    public static void Error(string message, object? context = null)
    {
        Handler.Write(LogLevel.Error, context, "{0}", message);
        Tell(LogLevel.Error, message, new StackTrace().ToString());
    }

    public static void Exception(Exception exception, object? context = null)
    {
        Handler.WriteException(exception, context);
        Tell(LogLevel.Exception, Headline(exception), exception?.StackTrace);
    }

    private static void Write(LogLevel level, string message, object? context)
    {
        Handler.Write(level, context, "{0}", message);
        Tell(level, message, null);
    }

    private static void Tell(LogLevel level, string message, string? calls)
    {
        foreach (var one in Written)
            one(level, message, calls);
    }

    private static string Headline(Exception? exception)
    {
        try
        {
            return $"{exception?.GetType().Name}: {exception?.Message}";
        }
        catch (Exception)
        {
            // An exception makes its own message, and may fail at that too.
            return exception!.GetType().Name;
        }
    }
}
