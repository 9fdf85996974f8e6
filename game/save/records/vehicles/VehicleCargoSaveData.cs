/*
 * Ties a vehicle id to its cargo, one entry for each resource.
 */
namespace Quarnby;

public sealed class VehicleCargoSaveData
{
    public string? vehicleId;
    public List<CargoPackSaveData> packs = [];
}
