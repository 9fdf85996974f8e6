/*
 * Ties a vehicle id to its condition, which starts at undamaged and not at zero.
 */
namespace Quarnby;

public sealed class VehicleConditionSaveData
{
    public string? vehicleId;
    public float condition = 1; // 1: undamaged
}
