namespace Quarnby;

/// <summary>
/// What the player wants to do on foot. Keys, mouse and gamepad write it here through <see cref="PlayerInput"/>; on-screen
/// controls through the setters. A device writes only when it changes, so that the others keep their say.
/// </summary>
[CallOrder(-100)]
public sealed class CharacterInputs : Component
{
    // Drag is measured in pixels of a finger: a mouse is finer, and a stick is held instead of moved.
    private const float MouseShare = 0.3f;
    private const float StickPixelsPerSecond = 430;

    public Vector2 move;
    public Vector2 look;

    /// <summary>Pixels dragged since the camera last took them, right and down.</summary>
    public Vector2 lookDelta;
    public bool jump;
    public bool sprint;
    public bool analogMovement;
    public bool sprintToggle = true;
    public bool cursorLocked = true;
    public bool cursorInputForLook = true;

    private PlayerInput? _input;
    private Vector2 _lastMove;
    private bool _lastJump,
        _lastSprint,
        _lastToggle;

    protected override void Created() => _input = Get<PlayerInput>();

    protected override void Started() => SetCursorState(cursorLocked);

    protected override void Frame()
    {
        ShowCursorOnDemand();
        if (_input.Live is not { } input)
            return;
        Deliver(input);
        Look(input);
    }

    protected override void AppFocused(bool focused)
    {
        if (focused)
            SetCursorState(cursorLocked);
    }

    protected override void Destroyed() => SetCursorState(false);

    public void MoveInput(Vector2 newMove) => move = newMove;

    public void LookInput(Vector2 newLook) => look = newLook;

    public void LookDeltaInput(Vector2 delta) => lookDelta += delta;

    public void JumpInput(bool newJump) => jump = newJump;

    public void SprintInput(bool newSprint) => sprint = newSprint;

    public void SprintToggle() => sprint = !sprint;

    public void SetCursorState(bool locked) => Input.IsCursorLocked = locked;

    private void Deliver(PlayerInput input)
    {
        if (Changed(ref _lastMove, input.Move))
            MoveInput(_lastMove);
        if (Changed(ref _lastJump, input.Jump))
            JumpInput(_lastJump);
        if (Changed(ref _lastSprint, input.Sprint))
            SprintInput(_lastSprint);
        if (Changed(ref _lastToggle, input.SprintToggle) && _lastToggle)
            SprintToggle();
    }

    private void Look(PlayerInput input)
    {
        if (Input.IsCursorLocked && input.MouseLook != default)
            LookDeltaInput(input.MouseLook * new Vector2(1, -1) * MouseShare);
        var stick = input.StickLook;
        if (stick.LengthSquared() > 0.01f)
            LookDeltaInput(stick * stick.Length() * new Vector2(1, -1) * StickPixelsPerSecond * Time.Delta);
    }

    /// <summary>The middle button gives the mouse to the buttons on the screen and takes it back; holding Alt lends it.</summary>
    private void ShowCursorOnDemand()
    {
        if (Input.WasPressed(Key.MouseMiddle) && !Input.IsHeldBack)
            SetCursorState(cursorLocked = !cursorLocked);
        else if (Input.WasPressed(Key.LeftAlt))
            SetCursorState(false);
        else if (Input.WasReleased(Key.LeftAlt))
            SetCursorState(cursorLocked);
    }

    private static bool Changed<T>(ref T last, T now)
        where T : IEquatable<T>
    {
        if (last.Equals(now))
            return false;
        last = now;
        return true;
    }
}
