namespace Quarnby;

/// <summary>What the driving camera follows, with the cameras that the vehicle itself carries.</summary>
public sealed class CameraTarget(Veltra_CarController? vehicle = null)
{
    private Veltra_HoodCamera? _hood;
    private Veltra_WheelCamera? _wheel;

    public Veltra_CarController? playerVehicle => vehicle.Live;
    public Veltra_HoodCamera? HoodCamera => _hood.Live ?? (_hood = playerVehicle?.Node.GetInChildren<Veltra_HoodCamera>());
    public Veltra_WheelCamera? WheelCamera => _wheel.Live ?? (_wheel = playerVehicle?.Node.GetInChildren<Veltra_WheelCamera>());
}
