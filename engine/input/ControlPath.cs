namespace Quarnby.Engine;

/// <summary>A key or an axis by its stored name: "Keyboard/W", "Mouse/Left", "Gamepad/buttonSouth", "Gamepad/leftStick/x".</summary>
public readonly record struct ControlPath(Key Key, InputAxis Axis)
{
    private static readonly Dictionary<string, ControlPath> ByName = new(StringComparer.OrdinalIgnoreCase);
    private static readonly Dictionary<ControlPath, string> Names = [];

    static ControlPath()
    {
        Name("Mouse/Left", Key.MouseLeft);
        Name("Mouse/Right", Key.MouseRight);
        Name("Mouse/Middle", Key.MouseMiddle);
        Name("Mouse/Back", Key.MouseBack);
        Name("Mouse/Forward", Key.MouseForward);
        Name("Mouse/x", InputAxis.MouseX);
        Name("Mouse/y", InputAxis.MouseY);
        Name("Mouse/wheel", InputAxis.Wheel);
        Name("Gamepad/buttonSouth", Key.GamepadSouth);
        Name("Gamepad/buttonEast", Key.GamepadEast);
        Name("Gamepad/buttonWest", Key.GamepadWest);
        Name("Gamepad/buttonNorth", Key.GamepadNorth);
        Name("Gamepad/select", Key.GamepadSelect);
        Name("Gamepad/start", Key.GamepadStart);
        Name("Gamepad/leftStickPress", Key.GamepadLeftStick);
        Name("Gamepad/rightStickPress", Key.GamepadRightStick);
        Name("Gamepad/leftShoulder", Key.GamepadLeftShoulder);
        Name("Gamepad/rightShoulder", Key.GamepadRightShoulder);
        Name("Gamepad/dpad/up", Key.GamepadUp);
        Name("Gamepad/dpad/down", Key.GamepadDown);
        Name("Gamepad/dpad/left", Key.GamepadLeft);
        Name("Gamepad/dpad/right", Key.GamepadRight);
        Name("Gamepad/leftStick/x", InputAxis.GamepadLeftX);
        Name("Gamepad/leftStick/y", InputAxis.GamepadLeftY);
        Name("Gamepad/rightStick/x", InputAxis.GamepadRightX);
        Name("Gamepad/rightStick/y", InputAxis.GamepadRightY);
        Name("Gamepad/leftTrigger", InputAxis.GamepadLeftTrigger);
        Name("Gamepad/rightTrigger", InputAxis.GamepadRightTrigger);
        for (var key = Key.A; key < Key.MouseLeft; key++)
            Name("Keyboard/" + key, key);
    }

    /// <summary>Nothing, for a name that isn't known.</summary>
    internal static ControlPath Parse(string path) => ByName.GetValueOrDefault(path);

    internal bool IsNone => Key == Key.None && Axis == InputAxis.None;

    /// <summary>It tells how far it moved since the last frame, not how it is held.</summary>
    internal bool IsMoved => Axis is InputAxis.MouseX or InputAxis.MouseY or InputAxis.Wheel;

    /// <summary>"Keyboard", "Mouse" or "Gamepad".</summary>
    public string Device => ToString().Split('/')[0];

    internal float Read()
    {
        if (Key == Key.None)
            return Input.Axis(Axis);
        return Input.IsHeld(Key) ? 1 : 0;
    }

    private static void Name(string name, Key key) => Name(name, new ControlPath(key, InputAxis.None));

    private static void Name(string name, InputAxis axis) => Name(name, new ControlPath(Key.None, axis));

    private static void Name(string name, ControlPath control)
    {
        ByName[name] = control;
        Names[control] = name;
    }

    public override string ToString() => Names.GetValueOrDefault(this, "");
}
