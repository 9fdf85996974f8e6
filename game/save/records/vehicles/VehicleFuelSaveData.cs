/*
 * Ties a vehicle id to its fuel, in litres and not as a share of the tank.
 */
namespace Quarnby;

public sealed class VehicleFuelSaveData
{
    public string? vehicleId;
    public float fuelLiters;
}
