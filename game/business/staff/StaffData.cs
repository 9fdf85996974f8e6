namespace Quarnby;

/// <summary>One employee. It is written into the save as it is; times are seconds of the trusted clock.</summary>
public sealed class StaffData
{
    public string staffId = "";
    public StaffType staffType;
    public string staffName = "";
    public string candidateId = "";
    public int baseSalaryPerDay;
    public int hireCost; // the catalog's, before discounts
    public long hiredTimestamp;
    public bool salaryDebt; // the last payday was missed

    public LandmanBonusType landmanBonusType;

    public string? assignedVehicleId;
    public int passiveIncomePerDay;
    public bool isOnDelivery;
    public long deliveryStartUnixSec;
    public long deliveryEndUnixSec;
    public string? deliveryRigId;
    public int deliveryBarrels;
    public bool wasBusyToday; // was on a run at some time of this game day

    public FinancierBonusType financierBonusType;
    public float financierBonusValue; // percent

    public float salesBaseAvgChance; // percentage points, as the next two
    public float salesBaseGoodChance;
    public float salesGrowthCapPp;
    public bool salesIsSenior;
    public int salesDealsCompleted;
    public int salesDealsSucceeded;
    public long salesPremiumEarned;

    public bool IsDriverAssigned => !string.IsNullOrEmpty(assignedVehicleId);
    public bool IsAvailableForDelivery => IsDriverAssigned && !isOnDelivery;

    /// <summary>0 from the run's end until the next tick brings the driver in.</summary>
    public long DeliverySecondsLeft
    {
        get
        {
            var whole = deliveryEndUnixSec - deliveryStartUnixSec;
            deliveryStartUnixSec = KeptMoment.Past(deliveryStartUnixSec);
            deliveryEndUnixSec = KeptMoment.EndOfWait(deliveryEndUnixSec, whole);
            return Math.Max(0, deliveryEndUnixSec - GameClock.UtcNowUnix);
        }
    }
}
