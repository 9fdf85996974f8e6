namespace Quarnby;

/// <summary>Tells the ranking which model a vehicle is, and so what it is worth.</summary>
public sealed class VehicleInfo : Component
{
    /// <summary>For a vehicle that the garage doesn't know.</summary>
    public VehicleData? vehicleData;

    private VehicleData? _resolved;

    public VehicleData? Data =>
        (_resolved ??= GarageManager.Instance?.GetVehicleData(Get<VehicleIdentity>()?.VehicleDataId)) ?? vehicleData;

    public void SetData(VehicleData? data) => vehicleData = _resolved = data;

    public int GetCurrentValue(float depreciationRate) =>
        Data is { IsChips: false } data ? Maths.Round((1 - depreciationRate) * data.price) : 0;
}
