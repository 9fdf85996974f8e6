namespace Quarnby;

/// <summary>A crane that anybody on foot may work from its desk, for the fun of it. Its parts move only while somebody does.</summary>
public sealed class YardCrane : Component
{
    private const int ViewPriority = 110;

    /// <summary>Each of three keys takes hold of some levers, which the same four keys then push.</summary>
    public static readonly Levers Keyboard = new(Key.MouseLeft, Key.MouseRight, Key.Space, Key.W, Key.S, Key.A, Key.D);
    public static readonly Levers Gamepad = new(
        Key.GamepadLeftShoulder,
        Key.GamepadRightShoulder,
        Key.GamepadSouth,
        Key.GamepadUp,
        Key.GamepadDown,
        Key.GamepadLeft,
        Key.GamepadRight
    );

    public RotatePosA slew = null!;
    public RotatePosC boom = null!;
    public MovePos jib = null!;
    public MovePos2 hoist = null!;
    public RotatePosB grab = null!;

    /// <summary>Has all that moves the parts, and the camera that looks at them.</summary>
    public VirtualCamera view = null!;

    private InteractionOffer? _offer;
    private int _playersAtDesk;

    public readonly record struct Levers(Key Boom, Key Hoist, Key Grab, Key Up, Key Down, Key Left, Key Right);

    public bool IsWorked => view.Node.IsActive;

    protected override void Activated()
    {
        _offer ??= new(this, InteractionSlot.Building, InteractionIcon.Build, TakeLevers);
        WhileActive.Offer(_offer);
    }

    protected override void Frame()
    {
        var isOffered = _playersAtDesk > 0 && !IsWorked && CarEnterExit.CurrentDrivenCar is null;
        if (isOffered && !_offer!.Visible)
            _offer.Text = Loc.Get("crane_work");
        _offer!.Visible = isOffered;
        if (IsWorked)
            Bind(Input.Device == InputDevice.Gamepad ? Gamepad : Keyboard);
    }

    protected override void TriggerEntered(Collider other) => _playersAtDesk += other.Node.Tag == "Player" ? 1 : 0;

    protected override void TriggerLeft(Collider other) => _playersAtDesk -= other.Node.Tag == "Player" ? 1 : 0;

    private void TakeLevers()
    {
        view.Priority = ViewPriority;
        YardCraneUI.Instance?.Open(this);
    }

    private void Bind(Levers keys)
    {
        (slew.KeyAB, slew.KeyFOR, slew.KeyBAK) = (keys.Boom, keys.Right, keys.Left);
        (boom.KeyAB1, boom.KeyFOR1, boom.KeyBAK1) = (keys.Boom, keys.Up, keys.Down);
        (jib.KeyAB, jib.KeyFOR, jib.KeyBAK) = (keys.Hoist, keys.Right, keys.Left);
        (hoist.KeyAB, hoist.KeyFOR, hoist.KeyBAK) = (keys.Hoist, keys.Down, keys.Up);
        (grab.KeyAB1, grab.KeyFOR1, grab.KeyBAK1) = (keys.Grab, keys.Right, keys.Left);
    }
}
