namespace Quarnby;

[Pending]
public sealed class StaffData
{
    public string staffName = "";
    public StaffType staffType;
    public LandmanBonusType landmanBonusType;
    public string? assignedVehicleId;
    public long deliveryEndUnixSec;
    public bool isOnDelivery;
}
