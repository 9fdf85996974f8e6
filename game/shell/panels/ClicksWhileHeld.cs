namespace Quarnby;

/// <summary>Clicks the button on the same node again and again while it is held, by pointer or keys.</summary>
public sealed class ClicksWhileHeld : Component
{
    private KeyRepeat _repeat;
    private bool _wasHeld;

    protected override void Frame()
    {
        var button = Get<Button>()!;
        var isHeld =
            button.CurrentState == ControlState.Pressed
            || (Get<ButtonKey>() is { } key && Modal.LetsKeysReach(Node) && (Input.IsHeldAnew(key.Key) || Input.IsHeldAnew(key.GamepadKey)))
            || (
                Interface.Selected == button
                && (Input.IsHeldAnew(Key.Enter) || Input.IsHeldAnew(Key.PadEnter) || Input.IsHeldAnew(Key.GamepadSouth))
            );
        // The press itself is the button's own.
        if (_repeat.Fires(isHeld) && _wasHeld)
            button.Click();
        _wasHeld = isHeld;
    }
}
