namespace Quarnby.Engine;

/// <summary>What a finger or the mouse does to an element. One object lives as long as the finger does.</summary>
public sealed class PointerEvent
{
    /// <summary>Fingers count from 0; the mouse is <see cref="Pointer.Mouse"/>.</summary>
    public int Id { get; internal init; }

    /// <summary>0 left or finger, 1 right, 2 middle.</summary>
    public int Button { get; internal set; }

    /// <summary>Pixels from the lower left corner; an element's own space: <see cref="Rectangle.ToLocal"/>.</summary>
    public Vector2 Position { get; internal set; }
    public Vector2 Delta { get; internal set; }
    public Vector2 PressPosition { get; internal set; }

    /// <summary>Notches of the wheel, up positive.</summary>
    public float Scroll { get; internal set; }

    /// <summary>The front-most element under the pointer, and the one where the press began.</summary>
    public Node? Over { get; internal set; }
    public Node? PressedNode { get; internal set; }

    internal bool IsDragging { get; set; }

    internal Node? DraggedNode { get; set; }
}
