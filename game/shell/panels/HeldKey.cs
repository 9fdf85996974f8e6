namespace Quarnby;

/// <summary>A key and a gamepad button that are held rather than pressed. A window that opens, or lost focus, lets go of them.</summary>
public sealed class HeldKey : Component
{
    public Key Key;
    public Key GamepadKey;

    public Signal Pressed { get; } = new();

    /// <summary>Follows each press, whatever happens.</summary>
    public Signal Released { get; } = new();

    public bool IsHeld { get; private set; }

    protected override void Frame()
    {
        if (!Modal.LetsKeysReach(Node) || !(Input.IsHeld(Key) || Input.IsHeld(GamepadKey)))
            LetGo();
        else if (!IsHeld && (Input.WasPressed(Key) || Input.WasPressed(GamepadKey)))
        {
            IsHeld = true;
            Pressed.Raise();
        }
    }

    protected override void AppFocused(bool focused)
    {
        if (!focused)
            LetGo();
    }

    protected override void Deactivated() => LetGo();

    private void LetGo()
    {
        if (!IsHeld)
            return;
        IsHeld = false;
        Released.Raise();
    }
}
