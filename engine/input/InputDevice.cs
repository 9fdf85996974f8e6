namespace Quarnby.Engine;

public enum InputDevice : byte
{
    KeyboardAndMouse,
    Gamepad,
    Touch,
}
