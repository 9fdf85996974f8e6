namespace Quarnby;

public sealed class TrailerSaveData
{
    public string? instanceId; // trailer model id, "#" and a number
    public string? trailerId; // trailer model
    public string? attachedToVehicleId; // instance id of the vehicle it is hitched to; empty when it stands alone
    public float posX;
    public float posY;
    public float posZ;
    public float yaw; // degrees
    public List<CargoPackSaveData> packs = [];
}
