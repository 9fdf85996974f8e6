/*
 * Wraps the current log handler, passes ordinary messages on unchanged and writes exceptions as
 * plain text. Install puts it in place at two stages of the start, and the handler it found
 * becomes _inner. Exceptions go through TextOf and then to the inner Write, so the inner
 * WriteException isn't called from here.
 */
namespace Quarnby;

/// <summary>Turns exceptions into lines of text before the log gets them, so that one that can't be told harms nothing.</summary>
public sealed class AndroidExceptionLogGuard : ILogHandler
{
    private readonly ILogHandler _inner;

    private AndroidExceptionLogGuard(ILogHandler inner) => _inner = inner;

    [AtStart(StartStage.Earliest)]
    private static void InstallEarly() => Install();

    // The first scene may have brought another log.
    [AtStart(StartStage.AfterFirstScene)]
    private static void InstallLate() => Install();

    public static void Install()
    {
        // Keeps a second call from wrapping the guard in another guard.
        if (Log.Handler is AndroidExceptionLogGuard)
            return;
        Log.Handler = new AndroidExceptionLogGuard(Log.Handler);
        Log.Info("[ExceptionLogGuard] Exception logging now takes the text path on Android.");
    }

    public void LogFormat(LogLevel level, object? context, string format, params object?[] args) =>
        _inner.Write(level, context, format, args);

    /// <summary>
    /// The text is passed as an argument, not as the format, so braces in it aren't taken for
    /// placeholders.
    /// </summary>
    public void LogException(Exception? exception, object? context) => _inner.Write(LogLevel.Exception, context, "{0}", TextOf(exception));

    void ILogHandler.Write(LogLevel level, object? context, string format, params object?[] args) =>
        LogFormat(level, context, format, args);

    void ILogHandler.WriteException(Exception exception, object? context) => LogException(exception, context);

    private static string TextOf(Exception? exception)
    {
        // An exception's ToString can be overridden and throw. Then only the failure's type name
        // is used, as its own text might throw as well.
        try
        {
            return exception?.ToString() ?? "Exception: <null>";
        }
        catch (Exception failure)
        {
            return "Exception (ToString failed): " + failure.GetType().Name;
        }
    }
}
