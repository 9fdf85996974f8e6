namespace Quarnby.Wire;

/// <summary>What the server puts up with. Too fast fails the request or drops the message; too big closes the link.</summary>
public static partial class Limits
{
    public const int SecretBytes = 32;
    public const int FirstMessageBytes = 1024;
    public const int MessageBytes = 1536 * 1024;
    public const int UnsentMessages = 2000;
    public const int UnsentBytes = 4 * 1024 * 1024;

    public static readonly Rate Requests = new(10, TimeSpan.FromSeconds(1), burst: 60);

    public static readonly TimeSpan KeepAliveInterval = TimeSpan.FromSeconds(5);
    public static readonly TimeSpan KeepAliveTimeout = TimeSpan.FromSeconds(10);

    /// <summary>From opening a socket to being welcomed.</summary>
    public static readonly TimeSpan GreetingTimeout = TimeSpan.FromSeconds(10);

    /// <summary>How long a side that closes the link waits for the other to agree.</summary>
    public static readonly TimeSpan ClosingTimeout = TimeSpan.FromSeconds(2);
}
