namespace Quarnby;

public sealed class VehicleOilSaveData
{
    public string? vehicleId;
    public int oilUnits;
    public int productInt; // resource held in the tank; only vehicles whose tank is not empty
}
