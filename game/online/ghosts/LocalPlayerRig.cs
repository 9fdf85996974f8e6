namespace Quarnby;

[Pending]
public static class LocalPlayerRig
{
    public static VehicleCargo? GetLastCarCargo() => CarEnterExit.LastDrivenCar?.Node.GetInChildren<VehicleCargo>();
}
