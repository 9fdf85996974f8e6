namespace Quarnby;

/// <summary>Where a vehicle was left.</summary>
public sealed class VehiclePlaceSaveData
{
    public string? vehicleId;
    public Vector3 position;
    public Quaternion rotation = Quaternion.Identity;
}
