namespace Quarnby;

/// <summary>The flat, its furniture and the mail's counters. There is one: all who write to it change it in place.</summary>
public sealed class ApartmentSaveData
{
    public string buildingId = "";
    public int unit;
    public long sinceUnix;
    public int pricePaid;
    public bool paidWithIap;
    public bool iapEntitlement; // paid in the store, and still to be moved into
    public ApartmentPendingClaim pending = new();
    public string lastSnapshotHash = "";
    public string lastSeenDateUtc = "";
    public string lastReadMailKey = "";
    public string mailNewsWatermark = "";
    public string mailSentDateUtc = "";
    public int mailSentToday;
    public List<string> mailSentToToday = [];
    public string doorCode = "";
    public string decor = "";
    public int decorVersion;
    public bool decorDirty;
    public string decorLayout = ""; // the interior in which it was arranged; empty for "Apaertment_1"
    public string furnitureOwned = "";
    public string furnitureSets = "";
    public int comfortCached;
    public long furnitureValueCached;
    public bool furnitureHintShown;
    public long lastSleepUnix;
    public int sleepCount;
    public string saleBegunBy = ""; // the user whose sale may have reached the server unanswered
    public int saleRefund;

    public bool HasApartment => !string.IsNullOrEmpty(buildingId) && unit > 0;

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

    /// <summary>Answers how many pieces went into storage.</summary>
    public int MoveDecorToInventory()
    {
        List<PlacedItem> placed = [];
        if (!string.IsNullOrEmpty(decor))
        {
            FurnitureDecor.Parse(decor, placed);
            var storage = new FurnitureInventory();
            storage.Load(furnitureOwned);
            foreach (var item in placed)
                storage.Add(item.no, 1);
            furnitureOwned = storage.Serialize();
        }
        (decor, decorDirty) = ("", false);
        (comfortCached, furnitureValueCached) = (0, 0);
        decorVersion++;
        return placed.Count;
    }

    public bool HasFurnitureSet(string? setId) => !string.IsNullOrEmpty(setId) && furnitureSets.Split(';').Contains(setId);

    public void AddFurnitureSet(string? setId)
    {
        if (!string.IsNullOrEmpty(setId) && !HasFurnitureSet(setId))
            furnitureSets += setId + ";";
    }
}
