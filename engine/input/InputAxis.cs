namespace Quarnby.Engine;

/// <summary>Everything that moves by degrees.</summary>
public enum InputAxis : byte
{
    None,

    /// <summary>Pixels since the last frame, right and up positive.</summary>
    MouseX,
    MouseY,
    Wheel,
    GamepadLeftX,
    GamepadLeftY,
    GamepadRightX,
    GamepadRightY,
    GamepadLeftTrigger,
    GamepadRightTrigger,
}
