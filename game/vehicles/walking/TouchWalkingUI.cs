namespace Quarnby;

/// <summary>Shows the controls for walking as long as the player uses the touch screen, and hands on what they say.</summary>
public sealed class TouchWalkingUI : Component
{
    public Node Controls = null!;
    public UIVirtualJoystick Stick = null!;
    public UIVirtualTouchZone View = null!;
    public UIVirtualButton Jump = null!,
        Sprint = null!;

    /// <summary>There while running is switched on.</summary>
    public Node SprintMark = null!;

    private CharacterInputs? _inputs;

    protected override void Started()
    {
        _inputs = Scenes.FindTagged("Player")?.Get<CharacterInputs>();
        Stick.Moved = way => _inputs.Live?.MoveInput(way);
        View.Moved = pixels => _inputs.Live?.LookDeltaInput(pixels with { Y = -pixels.Y });
        Jump.Held = isHeld => _inputs.Live?.JumpInput(isHeld);
        Sprint.Held = HoldSprint;
    }

    protected override void Frame()
    {
        Controls.IsActive = Input.Device == InputDevice.Touch && !Input.IsHeldBack;
        SprintMark.IsActive = _inputs.Live is { sprint: true };
    }

    private void HoldSprint(bool isHeld)
    {
        if (_inputs.Live is not { } inputs)
            return;
        if (!inputs.sprintToggle)
            inputs.SprintInput(isHeld);
        else if (isHeld)
            inputs.SprintToggle();
    }
}
