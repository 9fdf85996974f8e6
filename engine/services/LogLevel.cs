namespace Quarnby.Engine;

public enum LogLevel
{
    Info,
    Warning,
    Error,
}
