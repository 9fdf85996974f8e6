namespace Quarnby.Wire;

// Values travel as JSON; null stands for "nothing lies there".

/// <summary>Reads a record, something inside one, or a list as an object of its last children.</summary>
[Message(300), MessagePackObject]
public sealed record ReadValue([property: Key(0)] string Path) : IRequest<ValueRead>;

[Message(301), MessagePackObject]
public sealed record ValueRead([property: Key(0)] string? Json) : IMessage;

/// <summary>Writes all of these paths or none. Null deletes.</summary>
[Message(302), MessagePackObject]
public sealed record UpdateRecords([property: Key(0)] Dictionary<string, string?> Values) : IRequest<Done>
{
    public bool IsWellFormed() => Values.Count <= Limits.PathsPerUpdate;
}

/// <summary>Asks for a <see cref="ValueChanged"/> now and after each change.</summary>
/// <param name="Listener">Chosen by the game. A number that is in use ends its earlier listener.</param>
[Message(303), MessagePackObject]
public sealed record ListenToValue([property: Key(0)] int Listener, [property: Key(1)] string Path) : IRequest<Done>;

/// <summary>Asks for a <see cref="ChildrenChanged"/> now and whenever the last children are others.</summary>
[Message(304), MessagePackObject]
public sealed record ListenToChildren([property: Key(0)] int Listener, [property: Key(1)] string Path, [property: Key(2)] int Last)
    : IRequest<Done>
{
    public bool IsWellFormed() => Last > 0;
}

[Message(305), MessagePackObject]
public sealed record StopListening([property: Key(0)] int Listener) : IMessage;

[Message(306), MessagePackObject]
public sealed record ValueChanged([property: Key(0)] int Listener, [property: Key(1)] string? Json) : IMessage;

/// <param name="Added">In the order of their keys.</param>
/// <param name="Removed">Null in a listener's first message, in which <paramref name="Added"/> are all there are.</param>
[Message(307), MessagePackObject]
public sealed record ChildrenChanged(
    [property: Key(0)] int Listener,
    [property: Key(1)] Child[] Added,
    [property: Key(2)] string[]? Removed
) : IMessage;

[MessagePackObject]
public sealed record Child([property: Key(0)] string Key, [property: Key(1)] string Json);
