namespace Quarnby;

/// <summary>The player's vehicles. For now there is only the first one, which gets back what was saved for it.</summary>
[Pending]
public sealed class GarageManager : Manager<GarageManager>
{
    public event Action<Node?>? OnActiveVehicleChanged;

    public Node? ActiveVehicle { get; private set; }

    public void SetActiveVehicle(Node? vehicle)
    {
        ActiveVehicle = vehicle;
        OnActiveVehicleChanged.Raise(vehicle);
    }

    public bool AddVehicleToSpot(Node vehicle, int spotIndex, bool setAsActive, bool moveToSpot)
    {
        if (vehicle.Get<VehicleIdentity>() is { VehicleDataId: { } model } identity)
        {
            identity.SetInstanceId(model + VehicleIdentity.Separator + "1");
            SaveManager.Instance?.RestoreVehicle(identity);
        }
        if (setAsActive) SetActiveVehicle(vehicle);
        return true;
    }
}
