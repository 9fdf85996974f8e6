/*
 * Ties a vehicle id to its paint, kept as an index and not as a colour.
 */
namespace Quarnby;

public sealed class VehiclePaintSaveData
{
    public string? vehicleId;
    public int paintIndex;
}
