namespace Quarnby;

/// <summary>What the driving camera follows, with the cameras that the vehicle itself carries.</summary>
public sealed class CameraTarget(Veltra_CarController? vehicle = null)
{
    public Veltra_CarController? playerVehicle => vehicle.Live;
    public Veltra_HoodCamera? HoodCamera => Cameras?.HoodCamera;
    public Veltra_WheelCamera? WheelCamera => Cameras?.WheelCamera;

    private Veltra_Exterior_Cameras? Cameras => playerVehicle?.OtherAddonsManager?.ExteriorCameras;
}
