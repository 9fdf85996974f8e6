namespace Quarnby;

/// <summary>Switches off what a parked vehicle doesn't need, and holds it on a park brake.</summary>
public static class VeltraDrivetrainSleeper
{
    private const float ParkBrakeTorque = 5000;

    private static readonly List<Veltra_Component> Parts = [];

    public static void SetDrivetrainActive(Veltra_CarController? vehicle, bool active)
    {
        if (vehicle.Live is not { } car)
            return;
        Parts.Clear();
        car.Node.GetInChildren(Parts, evenInactive: true);
        foreach (var part in Parts)
        {
            if (
                part
                is not (
                    Veltra_WheelCollider
                    or Veltra_Axle
                    or Veltra_Axles
                    or Veltra_Engine
                    or Veltra_Clutch
                    or Veltra_Gearbox
                    or Veltra_Differential
                    or Veltra_Stability
                    or Veltra_AeroDynamics
                    or Veltra_Limiter
                )
            )
                continue;
            if (!active && part is Veltra_WheelCollider { Collider: { } wheel })
                (wheel.MotorTorque, wheel.BrakeTorque) = (0, ParkBrakeTorque);
            part.IsEnabled = active;
        }
    }
}
