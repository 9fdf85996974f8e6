namespace Quarnby;

/// <summary>Rewarded videos watched towards a vehicle.</summary>
public sealed class AdVehicleProgressData
{
    public string? vehicleId; // vehicle model id
    public int watched; // rewarded ads watched
    public bool claimed; // the vehicle was granted
}
