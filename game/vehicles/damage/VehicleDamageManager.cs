namespace Quarnby;

/// <summary>Dents, scratches and dirt of the player's vehicles.</summary>
[Pending]
public sealed class VehicleDamageManager : Manager<VehicleDamageManager>
{
    public void RefreshVisual(string vehicleId) { }
}
