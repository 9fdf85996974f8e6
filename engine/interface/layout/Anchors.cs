namespace Quarnby.Engine;

internal static class Anchors
{
    /// <summary>As shares of width and height from the lower left corner.</summary>
    internal static Vector2 Shares(this Anchor anchor) => new((int)anchor % 3 / 2f, 1 - ((int)anchor / 3 / 2f));
}
