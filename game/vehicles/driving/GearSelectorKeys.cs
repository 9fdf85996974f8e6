namespace Quarnby;

/// <summary>The keys that shift gears also move the selector of a gearbox that has one: toward D with the higher gears, else toward P.</summary>
public sealed class GearSelectorKeys : Component
{
    /// <summary>In the order of <see cref="SemiAutomaticDNRPGear"/>.</summary>
    public Button[] gears = [];

    protected override void Frame()
    {
        if (!Modal.LetsKeysReach(Node) || CarEnterExit.CurrentDrivenCar?.carController?.Gearbox is not { } gearbox)
            return;
        var step = WasPressed(Key.PageDown, Key.GamepadLeftShoulder) - WasPressed(Key.PageUp, Key.GamepadRightShoulder);
        if (step != 0)
            gears.ElementAtOrDefault((int)gearbox.automaticGearSelector + step)?.Click();

        static int WasPressed(Key key, Key gamepadKey) => Input.WasPressed(key) || Input.WasPressed(gamepadKey) ? 1 : 0;
    }
}
