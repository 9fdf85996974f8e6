namespace Quarnby;

/// <summary>
/// The driving camera. It stands free in the scene and follows the player's vehicle in one of seven modes.
/// </summary>
[CallOrder(10)]
public sealed partial class Veltra_Camera : Veltra_GenericComponent
{
    private const float AutoChangeSeconds = 10;

    public bool isRendering = true;

    /// <summary>Follows the vehicle's middle instead of its origin.</summary>
    public bool calculateCenterPosition = true;
    public CameraMode cameraMode;

    /// <summary>The place in the round of views. It stays where it is when a wall sends the camera back behind the vehicle.</summary>
    public int cameraSwitchCount;
    public TPSMode tPSMode = TPSMode.TPS2;

    // Which modes the player can choose.
    public bool useHoodCameraMode = true,
        useWheelCameraMode = true,
        useFixedCameraMode = true,
        useCinematicCameraMode = true,
        useTopCameraMode;

    public bool useAutoChangeCamera;
    public float hoodCameraFOV = 60,
        wheelCameraFOV = 60;

    private CameraMode _lastMode;
    private float _autoChangeTimer;

    /// <summary>Degrees that it eases to.</summary>
    public float targetFieldOfView { get; set; } = 60;
    public Camera? actualCamera { get; private set; }

    /// <summary>Between this node and the camera's own; others may move the camera against it.</summary>
    public Node? pivot { get; private set; }

    public CameraTarget cameraTarget { get; private set; } = new();

    public Vector3 GetPlayerPosition =>
        (calculateCenterPosition ? cameraTarget.playerVehicle?.CenterPosition : cameraTarget.playerVehicle?.Node.Position) ?? Vector3.Zero;
    public Quaternion GetPlayerRotation => cameraTarget.playerVehicle?.Node.Rotation ?? Quaternion.Identity;

    protected override void Created()
    {
        Node.OutlivesParent = true;
        actualCamera = Node.GetInChildren<Camera>(evenInactive: true);
        pivot = Node.Find("Pivot") ?? new Node("Pivot", Node);
        actualCamera?.Node.SetParent(pivot);
    }

    protected override void Activated()
    {
        Veltra_Events.Event_OnVeltraCameraSpawned(this);
        WhileActive.Listen(Veltra_InputManager.OnChangedCamera, ChangeCamera);
        WhileActive.Listen(Veltra_InputManager.OnLookBackCamera, LookBack);
        WhileActive.Listen(Veltra_InputManager.OnHoldOrbitCamera, HoldOrbit);
    }

    /// <summary>Who gets out with a key held lets go of it unheard.</summary>
    protected override void Deactivated() => (lookBackNow, orbitHolding) = (false, false);

    protected override void PhysicsStep()
    {
        if (TPSDynamic && IsCameraActive() && cameraTarget.playerVehicle is { } vehicle)
            FeelAcceleration(vehicle);
    }

    protected override void Frame()
    {
        if (actualCamera.Live is not { } camera)
            return;
        camera.Node.IsActive = isRendering;
        if (!IsCameraActive() || cameraTarget.playerVehicle is null)
            return;
        TakeOrbitInput();
        camera.FieldOfView += (targetFieldOfView - camera.FieldOfView) * Maths.FrameShare(5, Time.Delta);
    }

    protected override void LateFrame()
    {
        if (Time.Scale == 0 || !IsCameraActive() || cameraTarget.playerVehicle is not { Node.IsActiveInTree: true } vehicle)
            return;
        Follow(vehicle);
        actualCamera!.Subject = cameraMode is CameraMode.TPS or CameraMode.TRUCKTRAILER ? GetPlayerPosition : null;
        if (cameraMode != _lastMode)
            ResetCamera();
        _lastMode = cameraMode;
        _autoChangeTimer = useAutoChangeCamera ? _autoChangeTimer + Time.Delta : 0;
        if (_autoChangeTimer < AutoChangeSeconds)
            return;
        _autoChangeTimer = 0;
        ChangeCamera();
    }

    public void SetTarget(Veltra_CarController vehicle)
    {
        RemoveTarget();
        cameraTarget = new(vehicle);
        _body = Veltra_GetBounds.Around(vehicle.Node);
        if (TPSAutoFocus)
            Focus(vehicle.Node, null, seconds: 2);
        LookAnew(vehicle);
    }

    /// <summary>From behind at once: the view would swing round what has just been put elsewhere.</summary>
    public void LookAnew(Veltra_CarController vehicle)
    {
        ResetCamera();
        (_facing, _otherWayFor) = (1, 0);
        _lastRotation = WantedRotation(vehicle);
    }

    public void RemoveTarget()
    {
        cameraTarget.HoodCamera?.SetSwaying(false);
        cameraTarget = new();
    }

    public bool IsCameraActive() => IsActiveAndEnabled && actualCamera.Live is { IsActiveAndEnabled: true };

    public void ToggleCamera(bool state) => isRendering = state;

    public void ChangeCamera(CameraMode mode) => cameraMode = mode;

    /// <summary>On to the next mode that there is.</summary>
    public void ChangeCamera()
    {
        const int views = (int)CameraMode.TRUCKTRAILER + 1;
        for (var step = 1; step <= views; step++)
        {
            var next = (CameraMode)((cameraSwitchCount + step) % views);
            if (next == cameraMode || !IsAvailable(next))
                continue;
            (cameraMode, cameraSwitchCount) = (next, (int)next);
            return;
        }
    }

    private bool IsAvailable(CameraMode mode) =>
        mode switch
        {
            // With a trailer it would turn back into the trailer's view.
            CameraMode.TPS => cameraTarget.playerVehicle?.ConnectedTrailer is not { Node.IsActiveInTree: true },
            CameraMode.FPS => useHoodCameraMode && cameraTarget.HoodCamera is not null,
            CameraMode.WHEEL => useWheelCameraMode && cameraTarget.WheelCamera is not null,
            CameraMode.FIXED => useFixedCameraMode && FixedCamera is not null,
            CameraMode.CINEMATIC => useCinematicCameraMode && CinematicCamera is not null,
            CameraMode.TOP => useTopCameraMode,
            _ => true,
        };
}
