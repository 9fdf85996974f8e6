namespace Quarnby.Tests;

/// <summary>What a window is worked with. The mouse has no arrows, and closes by the window's own button.</summary>
internal sealed record Hands(string Name, Key Back, Key Down, Key Right, Key Left, Key Up)
{
    public static readonly Hands Mouse = new("mouse", Key.None, Key.None, Key.None, Key.None, Key.None);
    public static readonly Hands Keyboard = new("keyboard", Key.Escape, Key.Down, Key.Right, Key.Left, Key.Up);
    public static readonly Hands Gamepad = new(
        "gamepad",
        Key.GamepadEast,
        Key.GamepadDown,
        Key.GamepadRight,
        Key.GamepadLeft,
        Key.GamepadUp
    );
}
