namespace Quarnby;

/// <summary>Shows the buttons of a gamepad as pictures in the rows below, where the player chooses keys.</summary>
public sealed class Veltra_GamepadIcons : Component
{
    private const string IconName = "ActionBindingIcon";

    public GamepadIcons xbox = new(),
        ps4 = new();

    protected override void Activated()
    {
        foreach (var row in Node.GetAllInChildren<Veltra_UI_RebindInput>(evenInactive: true))
        {
            WhileActive.Listen(row.m_UpdateBindingUIEvent, Show);
            row.UpdateBindingDisplay();
        }
    }

    private void Show(Veltra_UI_RebindInput row, string text, string device, string path)
    {
        if (row.m_BindingText.Live is not { } name || name.Node.Parent?.Find(IconName)?.Get<Image>() is not { } icon)
            return;
        var known = device switch
        {
            "DualSenseGamepadHID" => ps4,
            "Gamepad" => xbox,
            _ => null,
        };
        icon.Sprite = known?.GetSprite(path);
        icon.Node.IsActive = icon.Sprite is not null;
        name.Node.IsActive = icon.Sprite is null;
    }

    /// <summary>The pictures of one kind of gamepad.</summary>
    public sealed record GamepadIcons
    {
        public Sprite? buttonSouth,
            buttonNorth,
            buttonEast,
            buttonWest,
            startButton,
            selectButton;
        public Sprite? leftTrigger,
            rightTrigger,
            leftShoulder,
            rightShoulder;
        public Sprite? dpad,
            dpadUp,
            dpadDown,
            dpadLeft,
            dpadRight;
        public Sprite? leftStick,
            rightStick,
            leftStickPress,
            rightStickPress;

        public Sprite? GetSprite(string path) =>
            path switch
            {
                "buttonSouth" => buttonSouth,
                "buttonNorth" => buttonNorth,
                "buttonEast" => buttonEast,
                "buttonWest" => buttonWest,
                "start" => startButton,
                "select" => selectButton,
                "leftTrigger" or "leftTriggerButton" => leftTrigger,
                "rightTrigger" or "rightTriggerButton" => rightTrigger,
                "leftShoulder" => leftShoulder,
                "rightShoulder" => rightShoulder,
                "dpad" => dpad,
                "dpad/up" => dpadUp,
                "dpad/down" => dpadDown,
                "dpad/left" => dpadLeft,
                "dpad/right" => dpadRight,
                "leftStick" or "leftStick/x" or "leftStick/y" => leftStick,
                "rightStick" or "rightStick/x" or "rightStick/y" => rightStick,
                "leftStickPress" => leftStickPress,
                "rightStickPress" => rightStickPress,
                _ => null,
            };
    }
}
