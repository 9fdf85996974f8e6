namespace Quarnby;

/// <summary>A flat that is paid for, and that the server hasn't confirmed yet.</summary>
public sealed class ApartmentPendingClaim
{
    public bool active;
    public string buildingId = "";
    public int unit;
    public int price;
    public bool paidWithIap;
    public long ts;

    public void Set(string? bid, int unitNumber, int priceSpent, bool iap, long now)
    {
        active = true;
        buildingId = bid ?? "";
        unit = unitNumber;
        price = priceSpent;
        paidWithIap = iap;
        ts = now;
    }

    public void Clear()
    {
        Set("", 0, 0, iap: false, 0);
        active = false;
    }
}
