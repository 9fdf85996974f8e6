namespace Quarnby;

/// <summary>How the linking of a guest to an account has ended.</summary>
/// <param name="Error">For the player; null when it has worked.</param>
public sealed record LinkResult(bool IsSwitched, string? Error)
{
    /// <summary>The guest has become an account, and is the same user as before.</summary>
    public static readonly LinkResult Kept = new(IsSwitched: false, Error: null);

    /// <summary>The game is now the user of an account that was there before.</summary>
    public static readonly LinkResult Switched = new(IsSwitched: true, Error: null);

    public static LinkResult Failed(string error) => new(IsSwitched: false, error);
}
