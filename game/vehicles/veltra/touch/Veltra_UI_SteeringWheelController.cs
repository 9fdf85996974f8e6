namespace Quarnby;

/// <summary>A steering wheel that a finger turns.</summary>
public sealed class Veltra_UI_SteeringWheelController : Veltra_UIComponent, IHearsPress, IHearsDrag
{
    private const int NoTouch = -1;

    /// <summary>Degrees in which it can be turned to each side.</summary>
    public float steeringWheelMaximumsteerAngle = 270;

    /// <summary>How fast it returns, in hundreds of degrees a second.</summary>
    public float steeringWheelResetPosSpeed = 20;

    /// <summary>Pixels around the centre where a finger doesn't turn it.</summary>
    public float steeringWheelCenterDeadZoneRadius = 5;

    private Vector2 _centre,
        _touch;
    private float _touchAngle;
    private bool _isPressed;
    private int _touchId = NoTouch;

    /// <summary>Degrees with the clock.</summary>
    public float steeringWheelAngle { get; private set; }

    /// <summary>−1 left to 1 right.</summary>
    public float input { get; private set; }

    /// <summary>The finger that holds it, or −1.</summary>
    public int PressedTouchId => _isPressed ? _touchId : NoTouch;

    protected override void Activated() => LetGo();

    protected override void LateFrame()
    {
        if (_isPressed)
            Follow();
        else if (steeringWheelAngle != 0)
            Return();
        Node.Rect.Angle = -steeringWheelAngle;
        input = steeringWheelMaximumsteerAngle > 0 ? MathF.Round(steeringWheelAngle / steeringWheelMaximumsteerAngle, 2) : 0;
    }

    protected override void Deactivated() => LetGo();

    public bool IsPressed() => _isPressed;

    public void Pressed(PointerEvent pointer)
    {
        (_isPressed, _touchId) = (true, Math.Max(0, pointer.Id));
        (_centre, _touch) = (Node.Rect.ScreenArea.Centre, pointer.Position);
        _touchAngle = AngleFromTop();
    }

    public void Released(PointerEvent pointer) => _isPressed = false;

    public void DragBegan(PointerEvent pointer) => _touch = pointer.Position;

    public void Dragged(PointerEvent pointer) => _touch = pointer.Position;

    public void DragEnded(PointerEvent pointer) => _isPressed = false;

    private void Follow()
    {
        var angle = AngleFromTop();
        if (Vector2.Distance(_touch, _centre) > steeringWheelCenterDeadZoneRadius)
        {
            var turn = _touch.X > _centre.X ? angle - _touchAngle : _touchAngle - angle;
            steeringWheelAngle = Math.Clamp(steeringWheelAngle + turn, -steeringWheelMaximumsteerAngle, steeringWheelMaximumsteerAngle);
        }
        _touchAngle = angle;
    }

    private void Return()
    {
        steeringWheelAngle =
            MathF.Abs(steeringWheelAngle) < steeringWheelResetPosSpeed
                ? 0
                : Maths.MoveTowards(steeringWheelAngle, 0, steeringWheelResetPosSpeed * Time.Delta * 100);
    }

    /// <summary>0 above the centre to 180 below it, on both sides.</summary>
    private float AngleFromTop()
    {
        var way = _touch - _centre;
        return way.LengthSquared() < 1e-6f ? 0 : MathF.Acos(Math.Clamp(way.Y / way.Length(), -1, 1)) * Maths.ToDegrees;
    }

    private void LetGo() => (_isPressed, input) = (false, 0);
}
