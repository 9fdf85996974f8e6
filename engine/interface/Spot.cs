namespace Quarnby.Engine;

/// <summary>One of the nine places in a rectangle that things hold on to.</summary>
public enum Spot : byte { TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight }

public static class Spots
{
    /// <summary>As shares of width and height from the lower left corner.</summary>
    public static Vector2 Shares(this Spot spot) => new((int)spot % 3 / 2f, 1 - ((int)spot / 3 / 2f));
}
