/*
 * Binds the devices to named actions once, in the constructor, and offers their current state as
 * properties that CharacterInputs polls each frame. Nothing is stored here between reads: the
 * actions hold the state, and they are switched on and off with this component.
 */
namespace Quarnby;

/// <summary>The keys, mouse and gamepad of the player on foot. Enabled while walking, off while driving.</summary>
public sealed class PlayerInput : Component
{
    private readonly InputActions _actions = new();
    private readonly InputAction _move,
        _mouse,
        _stick,
        _jump,
        _sprint,
        _sprintToggle;

    public PlayerInput()
    {
        var map = _actions.Add(new InputActionMap("Player"));
        _move = map.Add("Move", InputActionKind.Value2D)
            .Bind("Keyboard/W", "up")
            .Bind("Keyboard/S", "down")
            .Bind("Keyboard/A", "left")
            .Bind("Keyboard/D", "right")
            .Bind("Keyboard/Up", "up")
            .Bind("Keyboard/Down", "down")
            .Bind("Keyboard/Left", "left")
            .Bind("Keyboard/Right", "right")
            .Bind("Gamepad/leftStick/x", "x")
            .Bind("Gamepad/leftStick/y", "y");
        // Kept apart from the stick, because CharacterInputs scales the two differently: mouse
        // movement by a fixed share, the stick by the time of the frame.
        _mouse = map.Add("Look", InputActionKind.Value2D).Bind("Mouse/x", "x").Bind("Mouse/y", "y");
        _stick = map.Add("LookStick", InputActionKind.Value2D).Bind("Gamepad/rightStick/x", "x").Bind("Gamepad/rightStick/y", "y");
        _jump = map.Add("Jump", InputActionKind.Button).Bind("Keyboard/Space").Bind("Gamepad/buttonSouth");
        _sprint = map.Add("Sprint", InputActionKind.Button).Bind("Keyboard/LeftShift");
        // CharacterInputs flips sprinting when this goes down and ignores its release, whereas the
        // Sprint key counts for as long as it is held.
        _sprintToggle = map.Add("SprintToggle", InputActionKind.Button).Bind("Gamepad/leftStickPress");
    }

    public InputActions Actions => _actions;

    /// <summary>Right and forward, never longer than 1.</summary>
    public Vector2 Move
    {
        get
        {
            // Keeps diagonals from being faster: (1, 1) becomes about (0.71, 0.71), while a
            // half-pushed stick at (0.3, 0.4) keeps its length of 0.5.
            var move = _move.ReadVector2();
            return move.LengthSquared() > 1 ? Vector2.Normalize(move) : move;
        }
    }

    public Vector2 MouseLook => _mouse.ReadVector2();
    public Vector2 StickLook => _stick.ReadVector2();
    public bool Jump => _jump.IsPressed;
    public bool Sprint => _sprint.IsPressed;
    public bool SprintToggle => _sprintToggle.IsPressed;

    protected override void Activated() => _actions.Enable();

    protected override void Deactivated() => _actions.Disable();
}
