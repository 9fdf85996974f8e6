namespace Quarnby.Engine;

/// <summary>What is printed on a key, or on a button of the gamepad in use.</summary>
public static class KeyNames
{
    private static bool HasShapes => Input.GamepadLayout == "DualSenseGamepadHID";

    public static string Of(Key key) =>
        key switch
        {
            >= Key.Digit0 and <= Key.Digit9 => "0123456789".Substring(key - Key.Digit0, 1),
            Key.PageUp => "PgUp",
            Key.PageDown => "PgDn",
            Key.Escape => "Esc",
            Key.LeftShift => "Shift",
            Key.LeftControl => "Ctrl",
            Key.LeftBracket => "[",
            Key.RightBracket => "]",
            Key.Backslash => "\\",
            Key.MouseLeft => "LMB",
            Key.MouseRight => "RMB",
            Key.GamepadSouth => HasShapes ? "×" : "A",
            Key.GamepadEast => HasShapes ? "○" : "B",
            Key.GamepadWest => HasShapes ? "□" : "X",
            Key.GamepadNorth => HasShapes ? "△" : "Y",
            Key.GamepadLeftShoulder => HasShapes ? "L1" : "LB",
            Key.GamepadRightShoulder => HasShapes ? "R1" : "RB",
            Key.GamepadLeftStick => "L3",
            Key.GamepadRightStick => "R3",
            Key.GamepadSelect => "Select",
            Key.GamepadStart => "Start",
            Key.GamepadUp => "↑",
            Key.GamepadDown => "↓",
            Key.GamepadLeft => "←",
            Key.GamepadRight => "→",
            _ => key.ToString(),
        };

    public static string Of(InputAxis axis) =>
        axis switch
        {
            InputAxis.GamepadLeftX or InputAxis.GamepadLeftY => "LS",
            InputAxis.GamepadRightX or InputAxis.GamepadRightY => "RS",
            InputAxis.GamepadLeftTrigger => HasShapes ? "L2" : "LT",
            InputAxis.GamepadRightTrigger => HasShapes ? "R2" : "RT",
            _ => axis.ToString(),
        };
}
