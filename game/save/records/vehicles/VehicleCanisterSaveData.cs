namespace Quarnby;

public sealed class VehicleCanisterSaveData
{
    public string? vehicleId;
    public int canisterCount; // only vehicles carrying at least one canister
}
