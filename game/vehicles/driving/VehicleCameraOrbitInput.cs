namespace Quarnby;

/// <summary>
/// Looks around a vehicle with a finger or the held mouse, and comes closer by a pinch or the mouse wheel. While the cursor
/// is away the mouse turns the driving camera by itself. The view from the cab is still there after a restart.
/// </summary>
public sealed class VehicleCameraOrbitInput : Veltra_UIComponent
{
    private const string ZoomHintKey = "hint_vehicle_zoom_pinch_shown";
    private const int MaxSlots = 16;
    private const float MostNotches = 3;

    /// <summary>How much a pinch changes.</summary>
    public float pinchSensitivity = 1;

    /// <summary>Factor for each notch of the mouse wheel.</summary>
    public float wheelStep = 1.12f;

    /// <summary>Whose finger turns nothing else.</summary>
    public Veltra_UI_SteeringWheelController? steeringWheel;

    // Whether each finger began beside all buttons.
    private readonly bool[] _mayOrbit = new bool[MaxSlots];
    private bool _orbits,
        _mouseOrbits,
        _triedHint;
    private float? _pinch;
    private Veltra_Camera? _camera;
    private bool _hasView,
        _choosesView;

    protected override void Created()
    {
        steeringWheel ??= Node.Parent?.GetInChildren<Veltra_UI_SteeringWheelController>(evenInactive: true);
        if (steeringWheel is null)
            Log.Warning(
                "[VehicleCameraOrbitInput] Veltra_UI_SteeringWheelController не найден — палец на руле не исключается из орбиты.",
                this
            );
    }

    protected override void Activated() => WhileActive.Listen(Veltra_InputManager.OnChangedCamera, () => _choosesView = true);

    protected override void Frame()
    {
        if (VeltraSceneManager.activePlayerCamera is not { } camera)
            return;
        if (camera != _camera)
            Meet(camera);
        if (_choosesView)
            (_choosesView, CameraPrefs.LooksFromCab) = (false, camera.cameraMode == CameraMode.FPS);
        if (!camera.IsCameraActive() || Input.IsHeldBack)
            return;
        if (!_triedHint)
            ShowZoomHint();
        camera.useOrbitOnlyHolding = !Input.IsCursorLocked && Input.Device != InputDevice.Gamepad;
        var orbits = FollowFingers(camera, out var touches);
        if (!touches)
            orbits = FollowMouse();
        // The key that holds the view is its own.
        if (orbits != _orbits)
            _orbits = camera.orbitHolding = orbits;
    }

    protected override void Deactivated()
    {
        Array.Clear(_mayOrbit);
        EndPinch();
        if (_orbits)
            _camera.Live?.orbitHolding = false;
        _orbits = false;
        _mouseOrbits = false;
        _triedHint = false;
        _camera = null;
    }

    private void Meet(Veltra_Camera camera)
    {
        _camera = camera;
        VehicleCameraZoom.Ensure(camera);
        VehicleCameraProfile.Ensure(camera);
        if (!_hasView && CameraPrefs.LooksFromCab)
            camera.ChangeCamera(CameraMode.FPS);
        _hasView = true;
    }

    /// <summary>One finger turns the view, two pinch.</summary>
    private bool FollowFingers(Veltra_Camera camera, out bool touches)
    {
        touches = false;
        var wheelFinger = steeringWheel.Live is { IsActiveAndEnabled: true } wheel ? wheel.PressedTouchId : -1;
        var (count, first, second) = (0, default(Pointer), default(Pointer));
        foreach (var finger in Input.Pointers)
        {
            if (finger.Id is Pointer.Mouse or >= MaxSlots)
                continue;
            if (finger.WasPressed)
                _mayOrbit[finger.Id] = !Interface.IsPointerOver(finger.Id);
            if (!finger.IsDown)
                continue;
            touches = true;
            if (!_mayOrbit[finger.Id] || finger.Id == wheelFinger)
                continue;
            if (count++ == 0)
                first = finger;
            else if (count == 2)
                second = finger;
        }
        if (count >= 2)
        {
            Pinch(Vector2.Distance(first.Position, second.Position));
            return false;
        }
        EndPinch();
        if (count == 1 && first.Delta != default)
            camera.OnDrag(first.Delta);
        return count == 1;
    }

    /// <summary>While it is held, the camera takes the mouse's movement by itself.</summary>
    private bool FollowMouse()
    {
        Zoom(MathF.Pow(wheelStep, -Math.Clamp(Input.Axis(InputAxis.Wheel), -MostNotches, MostNotches)));
        foreach (var mouse in Input.Pointers)
        {
            if (mouse.Id != Pointer.Mouse)
                continue;
            if (mouse.WasPressed)
                _mouseOrbits = !Interface.IsPointerOver();
            _mouseOrbits &= mouse.IsDown;
        }
        return _mouseOrbits;
    }

    private void Pinch(float distance)
    {
        if (_pinch > 1 && distance > 1)
            CameraPrefs.VehicleZoom *= MathF.Pow(_pinch.Value / distance, pinchSensitivity);
        _pinch = distance;
    }

    private void EndPinch()
    {
        if (_pinch is null)
            return;
        _pinch = null;
        CameraPrefs.Save();
    }

    private static void Zoom(float factor)
    {
        if (factor == 1)
            return;
        CameraPrefs.VehicleZoom *= factor;
        CameraPrefs.Save();
    }

    /// <summary>Once on a device.</summary>
    private void ShowZoomHint()
    {
        _triedHint = true;
        if (
            !Input.HasTouchScreen
            || Prefs.GetInt(ZoomHintKey, 0) != 0
            || HudHintToastUI.Instance is not { } toast
            || FtueGates.AmbientToastsSuppressed
        )
            return;
        Prefs.SetInt(ZoomHintKey, 1);
        toast.ShowNext(Loc.GetOr("hint_vehicle_zoom_pinch", "Щипок двумя пальцами — отдалить или приблизить камеру"));
    }
}
