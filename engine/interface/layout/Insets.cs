/*
 * Holds room at four sides and turns it into vectors that layouts index by axis, 0 for x and 1 for
 * y.
 */
namespace Quarnby.Engine;

/// <summary>Room at the four sides.</summary>
public readonly record struct Insets(float Left, float Top, float Right, float Bottom)
{
    public Insets(float all)
        : this(all, all, all, all) { }

    public Insets(float horizontal, float vertical)
        : this(horizontal, vertical, horizontal, vertical) { }

    public static implicit operator Insets(float all) => new(all);

    internal Insets Over(float divisor) => new(Left / divisor, Top / divisor, Right / divisor, Bottom / divisor);

    /// <summary>Left and bottom.</summary>
    internal Vector2 Min => new(Left, Bottom);
    /// <summary>
    /// Both sides together, by axis: Insets(10, 4) gives (20, 8).
    /// </summary>
    internal Vector2 Sum => new(Left + Right, Top + Bottom);
}
