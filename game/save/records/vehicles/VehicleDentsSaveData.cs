namespace Quarnby;

public sealed class VehicleDentsSaveData
{
    public string? vehicleId;
    public List<Vector4> posRadius = []; // dent position and radius
    public List<Vector4> dirDepth = []; // dent direction and depth, in parallel to the other list
}
