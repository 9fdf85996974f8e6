namespace Quarnby;

/// <summary>A pedal or a steering arrow on a touch screen: its value rises while it is held.</summary>
public sealed class Veltra_UIController : Veltra_UIComponent, IHearsPress
{
    /// <summary>Change in a second while held, and while let go.</summary>
    public float sensitivity = 5,
        gravity = 5;

    private Button? _button;
    private bool _isPressing;

    /// <summary>0 to 1.</summary>
    public float input { get; private set; }

    protected override void Created() => _button = Get<Button>();

    protected override void Activated() => LetGo();

    protected override void Frame()
    {
        if (_button.Live is { IsInteractable: false })
            LetGo();
        else
            input = Maths.Clamp01(input + (Time.Delta * (_isPressing ? sensitivity : -gravity)));
    }

    protected override void Deactivated() => LetGo();

    public void Pressed(PointerEvent pointer) => _isPressing = true;

    public void Released(PointerEvent pointer) => _isPressing = false;

    private void LetGo() => (input, _isPressing) = (0, false);
}
