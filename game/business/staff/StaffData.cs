namespace Quarnby;

[Pending]
public sealed class StaffData : KeptRecord
{
    public string staffName = "";
    public StaffType staffType;
    public LandmanBonusType landmanBonusType;
    public string? assignedVehicleId;
    public long deliveryEndUnixSec;
    public bool isOnDelivery;
    public int baseSalaryPerDay;
    public int hireCost;
    public int passiveIncomePerDay;
    public long salesPremiumEarned;
}
