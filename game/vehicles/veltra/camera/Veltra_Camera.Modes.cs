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
    public float minimumOrtSize = 10,
        maximumOrtSize = 20;

    private Veltra_FixedCamera? _fixed;
    private Veltra_CinematicCamera? _cinematic;

    private Veltra_FixedCamera? FixedCamera => _fixed.Live ?? (_fixed = Scenes.Find<Veltra_FixedCamera>());
    private Veltra_CinematicCamera? CinematicCamera => _cinematic.Live ?? (_cinematic = Scenes.Find<Veltra_CinematicCamera>());

    /// <summary>Where the views from a fixed place look from. The camera never hangs on a vehicle, which may be sold or lost.</summary>
    private Node? Mount =>
        cameraMode switch
        {
            CameraMode.FPS => cameraTarget.HoodCamera?.Node,
            CameraMode.WHEEL => cameraTarget.WheelCamera?.Node,
            CameraMode.FIXED => FixedCamera?.Node,
            CameraMode.CINEMATIC => CinematicCamera?.pivot,
            _ => null,
        };

    private void Follow(Veltra_CarController vehicle)
    {
        if (
            cameraMode is CameraMode.TPS or CameraMode.TRUCKTRAILER
                ? useOrbitInTPSCameraMode
                : cameraMode == CameraMode.FPS && useOrbitInHoodCameraMode
        )
            Orbit(vehicle);
        FaceWayOfDriving(vehicle);
        switch (cameraMode)
        {
            case CameraMode.TPS:
                Chase(vehicle);
                break;
            case CameraMode.TRUCKTRAILER:
                ChaseWithTrailer(vehicle);
                break;
            case CameraMode.TOP:
                LookFromAbove(vehicle);
                break;
            default:
                LookFromMount(vehicle);
                break;
        }
    }

    private void ResetCamera()
    {
        _room.Forget();
        if (FixedCamera is { } beside)
            beside.canTrackNow = cameraMode == CameraMode.FIXED;
        _tilt = 0;
        orbitHolding = false;
        orbitX = TPSStartRotation.Y;
        orbitY = TPSStartRotation.X;
        _orbitXSmoothed = orbitX;
        _orbitYSmoothed = orbitY;
        TPSStartRotation = default;
        targetFieldOfView = cameraMode switch
        {
            CameraMode.FPS => hoodCameraFOV,
            CameraMode.WHEEL => wheelCameraFOV,
            CameraMode.FIXED => 60,
            CameraMode.CINEMATIC => 30,
            CameraMode.TOP => minimumOrtSize,
            _ => TPSMinimumFOV,
        };
        cameraTarget.HoodCamera?.SetSwaying(cameraMode == CameraMode.FPS);
        if (cameraMode == CameraMode.FPS)
            cameraTarget.HoodCamera?.FixShake();
        if (cameraMode == CameraMode.TOP)
            Node.Position = GetPlayerPosition;
        if (cameraMode == CameraMode.TRUCKTRAILER)
            FocusOnTrailer();
        pivot.Live?.SetLocalPlace(default, Quaternion.Identity);
        if (actualCamera.Live is not { } camera)
            return;
        camera.Node.SetLocalPlace(default, Quaternion.Identity);
        (camera.IsOrthographic, camera.FieldOfView) = (false, targetFieldOfView);
    }

    private void LookFromMount(Veltra_CarController vehicle)
    {
        if (Mount is not { } mount)
        {
            cameraMode = CameraMode.TPS;
            return;
        }
        var orbit = useOrbitInHoodCameraMode ? Maths.FromAngles(_orbitYSmoothed, _orbitXSmoothed, 0) : Quaternion.Identity;
        Node.SetPlace(mount.Position, cameraMode == CameraMode.FPS ? Maths.Then(orbit, vehicle.Node.Rotation) : mount.Rotation);
        if (cameraMode == CameraMode.CINEMATIC)
            targetFieldOfView = CinematicCamera!.targetFOV;
        if (cameraMode == CameraMode.FPS || !IsHidden())
            return;
        if (cameraMode == CameraMode.FIXED)
            FixedCamera!.ChangePosition();
        else
            cameraMode = CameraMode.TPS;
    }

    private void LookFromAbove(Veltra_CarController vehicle)
    {
        var fast = Maths.Clamp01(vehicle.absoluteSpeed / 100);
        targetFieldOfView = Maths.Lerp(minimumOrtSize, maximumOrtSize, fast);
        if (actualCamera.Live is { } camera)
        {
            camera.IsOrthographic = useOrthoForTopCamera;
            camera.OrthographicSize += (targetFieldOfView - camera.OrthographicSize) * Maths.FrameShare(3, Time.Delta);
        }
        var share = Maths.FrameShare(15, Time.Delta);
        var aim = GetPlayerPosition + (vehicle.Node.Forward * (maximumZDistanceOffset * fast));
        Node.SetPlace(Vector3.Lerp(Node.Position, aim, share), Quaternion.Slerp(Node.Rotation, Maths.FromAngles(topCameraAngle), share));
        pivot!.LocalPosition = new(0, 0, -topCameraDistance);
    }
}
