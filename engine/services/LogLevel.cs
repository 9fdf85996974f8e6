namespace Quarnby.Engine;

public enum LogLevel
{
    Info,
    Warning,
    Error,

    /// <summary>One that was turned into text already.</summary>
    Exception,
}
