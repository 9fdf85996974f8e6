namespace Quarnby.Wire;

/// <summary>The first message of every link. Its form never changes, so that any version can be told that it is another.</summary>
/// <param name="Secret">Known to this installation and this server alone.</param>
[Message(1), MessagePackObject]
public sealed record Hello([property: Key(0)] int Version, [property: Key(1)] byte[] Secret) : IMessage
{
    public bool IsWellFormed() => Secret.Length == Limits.SecretBytes;
}

/// <param name="Time">The server's clock, in milliseconds since 1970.</param>
[Message(2), MessagePackObject]
public sealed record Welcome([property: Key(0)] string InstallationId, [property: Key(1)] long Time) : IMessage;

/// <summary>Its pong queues behind everything that the server has for this link so far.</summary>
[Message(3), MessagePackObject]
public sealed record Ping : IRequest<Pong>;

[Message(4), MessagePackObject]
public sealed record Pong([property: Key(0)] long Time) : IMessage;

/// <summary>The answer that says no more than that.</summary>
[Message(5), MessagePackObject]
public sealed record Done : IMessage
{
    public static readonly Done Answer = new();
}

/// <summary>The answer to any request that wasn't carried out.</summary>
/// <param name="Code">One of the three here, or one that the request's own service defines.</param>
[Message(6), MessagePackObject]
public sealed record Refusal([property: Key(0)] int Code, [property: Key(1)] string Reason) : IMessage
{
    public const int Failed = 1;
    public const int Denied = 2;
    public const int TooFast = 3;
}
