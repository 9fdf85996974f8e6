namespace Quarnby;

/// <summary>Looks at each vehicle model from the height that suits it.</summary>
[CallOrder(11)]
public sealed class VehicleCameraProfile : VehicleCameraAdjustment
{
    private const float SmoothingSpeed = 4,
        Unnoticed = 0.001f;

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
        if (MathF.Abs(height) < Unnoticed && MathF.Abs(pitch) < Unnoticed)
            return;

        var lift = FreeWay(camera, Vector3.UnitY, height);
        if (height <= 0 || lift >= 0)
            camera.Node.Position += new Vector3(0, lift, 0);
        camera.Node.Rotation = Maths.Then(Maths.FromAngles(pitch, 0, 0), camera.Node.Rotation);
    }

    protected override void Deactivated() => Forget();

    private void Forget()
    {
        _target = null;
        _model = null;
        _heightAndPitch = null;
    }
}
