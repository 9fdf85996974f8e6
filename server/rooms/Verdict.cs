namespace Quarnby.Server;

/// <summary>A room's yes, which is the default, or its no with the code and reason of a <see cref="Refusal"/>.</summary>
[GenerateSerializer, Immutable]
internal readonly record struct Verdict(int Code, string? Reason)
{
    public static readonly Verdict Yes = default;

    /// <summary>The room doesn't know the ticket: it has died with its silo, or has given the player up.</summary>
    public static readonly Verdict Stranger = new(-1, "The room has lost this player.");

    public void ThrowIfRefused()
    {
        if (this == Stranger)
            throw new WireException(Farewell.Unseated, Reason!);
        if (this != Yes)
            throw new RefusedException(Code, Reason!);
    }
}
