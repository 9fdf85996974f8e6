namespace Quarnby.Engine;

/// <summary>A finger, or the mouse with one of its buttons, as it is in this frame.</summary>
public struct Pointer
{
    /// <summary>Fingers count from 0; −1 is the mouse.</summary>
    public const int Mouse = -1;

    public int Id;

    /// <summary>Pixels from the lower left corner of the window.</summary>
    public Vector2 Position;
    public Vector2 Delta;

    /// <summary>Touches the screen, or has its left button down.</summary>
    public bool IsDown,
        WasPressed,
        WasReleased;

    /// <summary>Another window has come to the front since it was pressed: it may not be the player who has let it go.</summary>
    public bool IsLost;

    /// <summary>Let go again in the very frame in which it was pressed: the next one hears of it.</summary>
    internal bool IsLifted;
}
