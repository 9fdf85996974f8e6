namespace Quarnby;

/// <summary>A flat at one server, with all that goes with it: its layout, its door code and mail, and a purchase or a sale that is under way.</summary>
public class ApartmentHome
{
    public string server = ""; // see ServerLink.Place; empty if an earlier version saved it
    public string user = ""; // whose it is there, once the server has said so
    public string buildingId = "";
    public int unit;
    public long sinceUnix;
    public int pricePaid;
    public bool paidWithIap;
    public ApartmentPendingClaim pending = new();
    public string lastSnapshotHash = "";
    public string lastSeenDateUtc = "";
    public string lastReadMailKey = "";
    public string mailNewsWatermark = "";
    public string doorCode = "";
    public string decor = "";
    public int decorVersion;
    public bool decorDirty;
    public string decorLayout = ""; // the interior in which it was arranged; empty for "Apaertment_1"
    public int comfortCached;
    public long furnitureValueCached;
    public string saleBegunBy = ""; // the user whose sale may have reached the server unanswered
    public int saleRefund;

    public string Place => server.Length > 0 ? server : FormerServer.Place;
    public bool HasApartment => !string.IsNullOrEmpty(buildingId) && unit > 0;

    /// <summary>Neither a flat nor one that is paid for.</summary>
    public bool IsEmpty => !HasApartment && !pending.active;

    public bool IsPaidInStore => HasApartment ? paidWithIap : pending is { active: true, paidWithIap: true };

    public void SetOwnership(string? bid, int unitNumber, long since, int price, bool iap)
    {
        buildingId = bid ?? "";
        unit = unitNumber;
        sinceUnix = since;
        pricePaid = price;
        paidWithIap = iap;
    }

    /// <summary>Door code and furniture are left to the caller.</summary>
    public void ClearOwnership()
    {
        SetOwnership("", 0, 0, 0, iap: false);
        (lastSnapshotHash, lastSeenDateUtc) = ("", "");
    }

    /// <summary>Whether it became the player's at that moment, or was claimed then.</summary>
    public bool Is(string bid, int unitNumber, long since) =>
        HasApartment
            ? (buildingId, unit, sinceUnix) == (bid, unitNumber, since)
            : pending.active && (pending.buildingId, pending.unit, pending.ts) == (bid, unitNumber, since);

    public void Become(ApartmentHome other)
    {
        foreach (var field in typeof(ApartmentHome).GetFields())
            field.SetValue(this, field.GetValue(other));
    }
}
