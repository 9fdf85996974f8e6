namespace Quarnby.Wire;

/// <summary>What the server puts up with. Too fast fails the request or drops the message; too big closes the link.</summary>
public static partial class Limits
{
    public const int SecretBytes = 32;
    public const int FirstMessageBytes = 1024;
    public const int MessageBytes = 1536 * 1024;

    /// <summary>Until it has signed in, a link says nothing that is larger.</summary>
    public const int MessageBytesBeforeSignIn = 32 * 1024;

    /// <summary>Of one address, with more bytes so far than may be said before signing in. A game's save comes alone, and soon is whole.</summary>
    public const int LargeMessagesOnTheirWay = 64;
    public const int UnreadBytes = 64 * 1024;
    public const int UnsentMessages = 2000;
    public const int UnsentBytes = 4 * 1024 * 1024;

    /// <summary>Of all links together. Beyond that, each may have only <see cref="UnsentBytesWhenMany"/>.</summary>
    public const int UnsentBytesOfAll = 64 * 1024 * 1024;
    public const int UnsentBytesWhenMany = 32 * 1024;

    /// <summary>Connections that haven't greeted yet, or are being closed. Beyond that, the oldest of the address with the most is cut off.</summary>
    public const int IdleConnections = 500;

    public const int LinksPerInstallation = 8;

    /// <summary>Of one address, once the server is full: whoever has more that haven't signed in gives up the oldest of them.</summary>
    public const int LinksBeforeSignIn = 8;

    /// <summary>Likewise for those that have signed in: whoever has more gives up the newest of them to a player from elsewhere.</summary>
    public const int LinksOfOneAddress = 100;

    public static readonly Rate Requests = new(10, TimeSpan.FromSeconds(1), burst: 60);

    /// <summary>About links of one address, for the host's log may be a file.</summary>
    public static readonly Rate LogLines = new(10, TimeSpan.FromMinutes(1), burst: 500);

    public static readonly TimeSpan KeepAliveInterval = TimeSpan.FromSeconds(5);
    public static readonly TimeSpan KeepAliveTimeout = TimeSpan.FromSeconds(10);

    /// <summary>From opening a socket to being welcomed.</summary>
    public static readonly TimeSpan GreetingTimeout = TimeSpan.FromSeconds(10);

    /// <summary>From a message's first bytes to its last. A save takes most of it on the slowest lines.</summary>
    public static readonly TimeSpan MessageTimeout = TimeSpan.FromSeconds(60);

    /// <summary>How long a side that closes the link waits for the other to agree.</summary>
    public static readonly TimeSpan ClosingTimeout = TimeSpan.FromSeconds(2);
}
