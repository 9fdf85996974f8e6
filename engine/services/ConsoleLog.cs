using System.Globalization;

namespace Quarnby.Engine;

public sealed class ConsoleLog : ILogHandler
{
    public void Write(LogLevel level, object? context, string format, params object?[] args)
    {
        var text = string.Format(CultureInfo.InvariantCulture, format, args);
        if (level == LogLevel.Exception && context is not null)
            text = $"{context}: {text}";
        (level == LogLevel.Info ? Console.Out : Console.Error).WriteLine(level == LogLevel.Info ? text : $"{level}: {text}");
    }

    public void WriteException(Exception exception, object? context) =>
        Console.Error.WriteLine(context is null ? exception.ToString() : $"{context}: {exception}");
}
