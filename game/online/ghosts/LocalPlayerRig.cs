namespace Quarnby;

[Pending]
public static class LocalPlayerRig
{
    public static Node? PlayerTransform => Scenes.FindTagged("Player");

    public static VehicleCargo? GetLastCarCargo() => CarEnterExit.LastDrivenCar?.Node.GetInChildren<VehicleCargo>();
}
