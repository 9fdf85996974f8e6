namespace Quarnby;

/// <summary>Keeps the driving camera as near or as far as the player likes it.</summary>
[CallOrder(9)]
public sealed class VehicleCameraZoom : VehicleCameraAdjustment
{
    private const float SmoothingSpeed = 12;

    private float? _offset;

    public static VehicleCameraZoom? Ensure(Veltra_Camera? camera) => camera.Live?.Node.GetOrAdd<VehicleCameraZoom>();

    protected override void LateFrame()
    {
        if (
            DrivingCamera is not { cameraMode: CameraMode.TPS or CameraMode.TRUCKTRAILER, cameraTarget.playerVehicle: not null } camera
            || !camera.IsCameraActive()
        )
        {
            Reset();
            return;
        }
        var wanted = (CameraPrefs.VehicleZoom - 1) * camera.TPSDistance;
        _offset = _offset is { } now ? Ease(now, wanted, SmoothingSpeed) : wanted;
        camera.ExtraDistance = _offset.Value;
    }

    protected override void Deactivated() => Reset();

    private void Reset()
    {
        if (_offset is null)
            return;
        _offset = null;
        DrivingCamera?.ExtraDistance = 0;
    }
}
