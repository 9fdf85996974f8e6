namespace Quarnby.Engine;

/// <summary>Everything that can be pressed: keys by their place on an English keyboard, mouse buttons, gamepad buttons.</summary>
public enum Key
{
    None,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Space, Enter, Escape, Tab, Backspace, Delete, Insert, Home, End, PageUp, PageDown,
    Up, Down, Left, Right,
    LeftShift, RightShift, LeftControl, RightControl, LeftAlt, RightAlt,
    Minus, Equal, Comma, Period, Slash, Semicolon, Quote, Backquote, LeftBracket, RightBracket, Backslash,
    Pad0, Pad1, Pad2, Pad3, Pad4, Pad5, Pad6, Pad7, Pad8, Pad9, PadPlus, PadMinus, PadMultiply, PadDivide, PadPeriod, PadEnter,
    MouseLeft, MouseRight, MouseMiddle, MouseBack, MouseForward,
    GamepadSouth, GamepadEast, GamepadWest, GamepadNorth, GamepadSelect, GamepadStart, GamepadLeftStick, GamepadRightStick,
    GamepadLeftShoulder, GamepadRightShoulder, GamepadUp, GamepadDown, GamepadLeft, GamepadRight,
}
