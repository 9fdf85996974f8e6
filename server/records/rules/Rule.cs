namespace Quarnby.Server;

/// <summary>One kind of record: where it lies, who reads it, who writes it. What a rule leaves unsaid is for the operator alone.</summary>
/// <param name="pattern">A path whose steps in capitals stand for any key.</param>
internal sealed class Rule(string pattern)
{
    private readonly string[] _steps = pattern.Split('/');

    public int Depth => _steps.Length;

    public Readers Readers { get; init; }

    /// <summary>How many of the last records under one parent may be read as a list. With none, a reader must know the key.</summary>
    public int Listed { get; init; }

    /// <summary>How many of the last records under one parent are kept.</summary>
    public int? Kept { get; init; }

    /// <summary>A field with the writer's id: <see cref="Kept"/> then counts for each writer, and nobody pushes another's records out.</summary>
    public string? KeptBy { get; init; }

    /// <summary>Whether one player can make it ever longer. A list that keeps only its last records doesn't grow.</summary>
    public bool Grows => Kept is null || KeptBy is not null;

    /// <summary>
    /// The keys tell the time. Records of hours in which the host's clock ran ahead are then neither listed nor counted before that time
    /// has come: they would push out all new ones.
    /// </summary>
    public bool IsDated { get; init; }

    public Shape Shape { get; init; } = new(static _ => false);

    /// <summary>Judges a change whose new value, if it has one, fits the <see cref="Shape"/>.</summary>
    public Func<Change, Task<bool>> MayWrite { get; init; } = static _ => Task.FromResult(false);

    /// <summary>What the server itself sets or takes away, once every change of the update is allowed.</summary>
    public Func<Change, Task>? Amend { get; init; }

    /// <summary>A field that only proves a right. It is never stored, so a request to delete it has nothing to do.</summary>
    public string? Proof { get; init; }

    /// <summary>Counts the records that a user writes.</summary>
    public Rate? PerWrite { get; init; }

    /// <summary>Counts what the players of an address read here.</summary>
    public Rate? PerRead { get; init; }

    /// <summary>Counts anything that a user, or his address, does here: reading, writing, deleting.</summary>
    public Rate? PerTouch { get; init; }

    /// <summary>Above all keys that count by now.</summary>
    public string LastKeyAt(DateTimeOffset? now) =>
        IsDated && now is { } time
            ? PushKey.Make((time + Limits.PushKeyLead).ToUnixTimeMilliseconds() + 1, new byte[PushKey.ChanceDigits])
            : RecordPath.LastKey;

    /// <summary>Whether the path and the pattern agree as far as both go.</summary>
    public bool Agrees(string[] steps) =>
        _steps.Zip(steps).All(static pair => pair.First == pair.Second || pair.First.All(char.IsAsciiLetterUpper));

    public bool LetsRead(string? user, RecordPath path) =>
        Readers switch
        {
            Readers.AnyConnection => true,
            Readers.Users => user is not null,
            Readers.Owner => user == path.Steps[1],
            _ => false,
        };
}
