using System.Globalization;

namespace Quarnby.Engine;

/// <param name="file">Gets the same lines.</param>
public sealed class ConsoleLog(LogFile? file = null) : ILogHandler
{
    public void Write(LogLevel level, object? context, string format, params object?[] args)
    {
        var text = string.Format(CultureInfo.InvariantCulture, format, args);
        if (level == LogLevel.Exception && context is not null)
            text = $"{context}: {text}";
        if (level == LogLevel.Info)
            Write(Console.Out, text);
        else
            Write(Console.Error, $"{level}: {text}");
    }

    public void WriteException(Exception exception, object? context) =>
        Write(Console.Error, context is null ? exception.ToString() : $"{context}: {exception}");

    private void Write(TextWriter console, string line)
    {
        file?.Write(line);
        try
        {
            console.WriteLine(line);
        }
        catch (IOException)
        {
            // The player has closed the terminal; the game still has to save.
        }
    }
}
