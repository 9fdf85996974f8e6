namespace Quarnby;

[Pending]
public sealed class ApartmentSaveData : KeptRecord
{
    public string buildingId = "";
    public int unit;
    public long lastSleepUnix;
    public int sleepCount;
    public bool paidWithIap;
    public bool iapEntitlement; // paid in the store, and still to be moved into

    public bool HasApartment => buildingId.Length > 0 && unit > 0;
}
