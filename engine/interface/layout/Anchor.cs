namespace Quarnby.Engine;

/// <summary>One of the nine places in a rectangle that things hold on to.</summary>
public enum Anchor : byte
{
    TopLeft,
    Top,
    TopRight,
    Left,
    Centre,
    Right,
    BottomLeft,
    Bottom,
    BottomRight,
}
