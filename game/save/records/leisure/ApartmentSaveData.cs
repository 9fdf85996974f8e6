namespace Quarnby;

/// <summary>
/// The player's flat where he is now, those at other servers, the furniture in storage and the mail's counters. There is one: all who
/// write to it change it in place.
/// </summary>
public sealed class ApartmentSaveData : ApartmentHome
{
    public List<ApartmentHome> elsewhere = [];
    public bool iapEntitlement; // paid in the store, and still to be moved into
    public string mailSentDateUtc = "";
    public int mailSentToday;
    public List<string> mailSentToToday = [];
    public string furnitureOwned = "";
    public string furnitureSets = "";
    public bool furnitureHintShown;
    public long lastSleepUnix;
    public int sleepCount;

    public IEnumerable<ApartmentHome> Homes => elsewhere.Prepend(this).Where(static home => !home.IsEmpty);

    /// <summary>At the server that is chosen, or a user's who has come there by another way. Null when there is none.</summary>
    public ApartmentHome? HomeHere(string userId) =>
        Homes.FirstOrDefault(static home => home.Place == ServerLink.Place)
        ?? Homes.FirstOrDefault(home => userId.Length > 0 && home.user == userId);

    /// <summary>Lets the present home rest, and takes up another or none.</summary>
    public void MoveTo(ApartmentHome? home)
    {
        if (IsEmpty)
            MoveDecorToInventory();
        else
        {
            var resting = new ApartmentHome();
            resting.Become(this);
            elsewhere.Add(resting);
        }
        Become(home ?? Another());
        if (home is not null)
            elsewhere.Remove(home);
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

    /// <summary>It goes on counting, or an old layout that lies at that server would double furniture, and old letters be new.</summary>
    private ApartmentHome Another() =>
        new()
        {
            decorVersion = decorVersion,
            lastReadMailKey = lastReadMailKey,
            mailNewsWatermark = mailNewsWatermark,
        };
}
