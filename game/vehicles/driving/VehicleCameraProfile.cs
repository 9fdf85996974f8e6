namespace Quarnby;

/// <summary>Looks at each vehicle model from the height that suits it.</summary>
[CallOrder(8)]
public sealed class VehicleCameraProfile : VehicleCameraAdjustment
{
    private const float SmoothingSpeed = 4;

    private Veltra_CarController? _target;
    private VehicleData? _model;
    private Vector2? _heightAndPitch;

    public static VehicleCameraProfile? Ensure(Veltra_Camera? camera) => camera.Live?.Node.GetOrAdd<VehicleCameraProfile>();

    protected override void LateFrame()
    {
        if (DrivingCamera is not { cameraTarget.playerVehicle: { } vehicle } camera || !camera.IsCameraActive())
        {
            Forget();
            return;
        }
        if (vehicle != _target)
        {
            _target = vehicle;
            _model = GarageManager.Instance?.GetVehicleData(vehicle.Get<VehicleIdentity>()?.EffectiveId);
        }
        var wanted =
            camera.cameraMode == CameraMode.TPS && _model is { } model
                ? new Vector2(model.cameraExtraHeight, model.cameraExtraPitch)
                : default;
        var (height, pitch) = _heightAndPitch is { } now
            ? (Ease(now.X, wanted.X, SmoothingSpeed), Ease(now.Y, wanted.Y, SmoothingSpeed))
            : (wanted.X, wanted.Y);
        _heightAndPitch = new(height, pitch);
        (camera.ExtraHeight, camera.ExtraPitch) = (height, pitch);
    }

    protected override void Deactivated() => Forget();

    private void Forget()
    {
        _target = null;
        _model = null;
        _heightAndPitch = null;
        if (DrivingCamera is { } camera)
            (camera.ExtraHeight, camera.ExtraPitch) = (0, 0);
    }
}
