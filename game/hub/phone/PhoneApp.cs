/*
 * Ties a tile to its label, its action and an optional lock; As and LockedUntil return changed
 * copies, so calls can be chained and their result must be used.
 */
namespace Quarnby;

/// <summary>A line in the phone's table of apps.</summary>
internal sealed record PhoneApp(PhoneAppEntry Tile, string LabelKey, Action Open)
{
    public PhonePanelUI.App? Id { get; init; }

    /// <summary>None: always.</summary>
    public Func<bool>? IsUnlocked { get; init; }
    public string? LockKey { get; init; }
    public string? ShortLockKey { get; init; }

    public PhoneApp As(PhonePanelUI.App id) => this with { Id = id };

    /// <summary>
    /// Replaces all three values together: a key left out becomes null, even if it was set before.
    /// </summary>
    public PhoneApp LockedUntil(Func<bool> isUnlocked, string? lockKey = null, string? shortLockKey = null) =>
        this with
        {
            IsUnlocked = isUnlocked,
            LockKey = lockKey,
            ShortLockKey = shortLockKey,
        };
}
