namespace Quarnby.Wire;

/// <summary>A <see cref="Wire.Refusal"/> as a failure: the server's handlers throw it, and the game's tasks end with it.</summary>
public sealed class RefusedException(Refusal refusal) : Exception(refusal.Reason)
{
    public Refusal Refusal { get; } = refusal;

    public RefusedException(int code, string reason)
        : this(new Refusal(code, reason)) { }

    /// <summary>The game tells a denial from other failures by the word "permission".</summary>
    public static RefusedException Denied(string what) => new(Refusal.Denied, $"No permission: {what}");

    public static RefusedException Failed(string reason) => new(Refusal.Failed, reason);

    public static RefusedException TooFast() => new(Refusal.TooFast, "Too many requests; try again later.");
}
