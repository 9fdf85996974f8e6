namespace Quarnby;

// The modes that follow in another way than from behind, and the start of each.
public sealed partial class Veltra_Camera
{
    public bool useOrthoForTopCamera;
    public Vector3 topCameraAngle = new(45, 45, 0);
    public float topCameraDistance = 100;

    /// <summary>Metres by which the top view looks ahead at full speed.</summary>
    public float maximumZDistanceOffset = 10;

    /// <summary>Size of the top view at rest and at 100 km/h.</summary>
    public float minimumOrtSize = 10, maximumOrtSize = 20;

    private Veltra_FixedCamera? _fixed;
    private Veltra_CinematicCamera? _cinematic;

    private Veltra_FixedCamera? FixedCamera => _fixed.Live ?? (_fixed = Scenes.Find<Veltra_FixedCamera>());
    private Veltra_CinematicCamera? CinematicCamera => _cinematic.Live ?? (_cinematic = Scenes.Find<Veltra_CinematicCamera>());

    private void Follow(Veltra_CarController vehicle)
    {
        var orbits = cameraMode == CameraMode.FPS ? useOrbitInHoodCameraMode : useOrbitInTPSCameraMode;
        if (cameraMode is CameraMode.TPS or CameraMode.FPS or CameraMode.TRUCKTRAILER && orbits) Orbit(vehicle);
        switch (cameraMode)
        {
            case CameraMode.TPS: Chase(vehicle); break;
            case CameraMode.TRUCKTRAILER: ChaseWithTrailer(vehicle); break;
            case CameraMode.FPS: LookFromHood(vehicle); break;
            case CameraMode.WHEEL or CameraMode.CINEMATIC when useOcclusion && FindObstacle() is not null: cameraMode = CameraMode.TPS; break;
            case CameraMode.FIXED when useOcclusion && FindObstacle() is not null: FixedCamera?.ChangePosition(); break;
            case CameraMode.CINEMATIC: targetFieldOfView = CinematicCamera?.targetFOV ?? targetFieldOfView; break;
            case CameraMode.TOP: LookFromAbove(vehicle); break;
        }
    }

    private void ResetCamera()
    {
        if (FixedCamera is { } beside) beside.canTrackNow = cameraMode == CameraMode.FIXED;
        _tilt = 0;
        (orbitHolding, orbitX, orbitY) = (false, TPSStartRotation.Y, TPSStartRotation.X);
        (_orbitXSmoothed, _orbitYSmoothed, TPSStartRotation) = (orbitX, orbitY, default);
        var (mount, fieldOfView) = cameraMode switch
        {
            CameraMode.FPS => (cameraTarget.HoodCamera?.Node, hoodCameraFOV),
            CameraMode.WHEEL => (cameraTarget.WheelCamera?.Node, wheelCameraFOV),
            CameraMode.FIXED => (FixedCamera?.Node, 60),
            CameraMode.CINEMATIC => (CinematicCamera?.Pivot, 30),
            CameraMode.TOP => (null, minimumOrtSize),
            _ => (null, TPSMinimumFOV),
        };
        Node.SetParent(mount);
        if (mount is not null) Node.SetLocalPlace(default, Quaternion.Identity);
        if (cameraMode == CameraMode.TOP) Node.Position = GetPlayerPosition;
        if (cameraMode == CameraMode.TRUCKTRAILER) FocusOnTrailer();
        targetFieldOfView = fieldOfView;
        pivot.Live?.SetLocalPlace(default, Quaternion.Identity);
        if (actualCamera.Live is not { } camera) return;
        camera.Node.SetLocalPlace(default, Quaternion.Identity);
        (camera.IsOrthographic, camera.FieldOfView) = (false, targetFieldOfView);
    }

    private void LookFromHood(Veltra_CarController vehicle)
    {
        if (cameraTarget.HoodCamera is not { } hood) return;
        var turn = useOrbitInHoodCameraMode ? Maths.FromAngles(_orbitYSmoothed, _orbitXSmoothed, 0) : Quaternion.Identity;
        Node.SetPlace(hood.Node.Position, Maths.Then(turn, vehicle.Node.Rotation));
    }

    private void LookFromAbove(Veltra_CarController vehicle)
    {
        var fast = Maths.Clamp01(vehicle.absoluteSpeed / 100);
        targetFieldOfView = Maths.Lerp(minimumOrtSize, maximumOrtSize, fast);
        if (actualCamera.Live is { } camera)
        {
            camera.IsOrthographic = useOrthoForTopCamera;
            camera.OrthographicSize += (targetFieldOfView - camera.OrthographicSize) * Maths.Clamp01(Time.Delta * 3);
        }
        var share = Maths.Clamp01(Time.Delta * 15);
        var aim = GetPlayerPosition + (vehicle.Node.Forward * (maximumZDistanceOffset * fast));
        Node.SetPlace(Vector3.Lerp(Node.Position, aim, share), Quaternion.Slerp(Node.Rotation, Maths.FromAngles(topCameraAngle), share));
        pivot!.LocalPosition = new(0, 0, -topCameraDistance);
    }
}
