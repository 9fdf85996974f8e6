/*
 * Holds plain fields for one staff member; nothing here ties isOnDelivery to deliveryEndUnixSec.
 */
namespace Quarnby;

[Pending]
public sealed class StaffData
{
    public string staffName = "";
    public string? assignedVehicleId;
    public long deliveryEndUnixSec;
    public bool isOnDelivery;
}
