/*
 * Keeps the stock in one array and lets it change through storing, spending and loading, each of
 * which then raises signals for the displays. Capacity is one running total that starts at the
 * base and grows by rented sections and by bonuses. Created sets the base capacity and Started
 * announces the state; LoadFromSave replaces both stock and capacity and announces them again.
 * City goods are turned away by AddResource, as they travel from the port to the city hall.
 */
namespace Quarnby;

/// <summary>
/// The player's main store: an amount for each resource under one capacity that all of them share. Storing takes what fits
/// and says how much; spending is all or nothing.
/// </summary>
public sealed class ResourceWarehouse : Manager<ResourceWarehouse>, ISaved<ResourceWarehouseSaveData>
{
    /// <summary>Names, pictures and colours of the resources.</summary>
    public List<ResourceData> resourceCatalog = [];

    /// <summary>
    /// Already includes the base, the rented sections and the bonus from videos. The two counters
    /// below record what came from where; adding them on top would count that space twice.
    /// </summary>
    public int Capacity { get; private set; }

    /// <summary>The part of the capacity that rewarded videos brought.</summary>
    public int AdBonusCapacity { get; private set; }
    public int RentedSections { get; private set; }

    public static int BaseCapacity => GameBalanceConfig.Instance.warehouseBaseCapacity;
    public static int RentSectionCapacity => GameBalanceConfig.Instance.warehouseRentSectionCapacity;
    public int RentedCapacity => RentedSections * RentSectionCapacity;

    /// <summary>
    /// Summed as a long and cut off at int.MaxValue, so huge amounts can't overflow into a negative
    /// total.
    /// </summary>
    public int TotalAmount
    {
        get
        {
            var total = 0L;
            foreach (var amount in _amounts)
                total += amount;
            return (int)Math.Min(total, int.MaxValue);
        }
    }

    /// <summary>
    /// Stays at 0 when a save holds more than the capacity; FillPercent then goes above 1.
    /// </summary>
    public int FreeSpace => Math.Max(0, Capacity - TotalAmount);
    public bool IsFull => FreeSpace < 1;
    public float FillPercent => Capacity < 1 ? 0 : (float)TotalAmount / Capacity;

    public Signal<ResourceType, int> OnResourceChanged { get; } = new();

    /// <summary>The total amount and the capacity.</summary>
    public Signal<int, int> OnTotalChanged { get; } = new();
    public Signal OnWarehouseFull { get; } = new();
    public Signal<int> OnCapacityChanged { get; } = new();
    public Signal<int> OnRentedSectionsChanged { get; } = new();

    /// <summary>
    /// Indexed by the number of the type. That needs numbers from 0 without gaps: after a gap the
    /// highest type would lie outside the array.
    /// </summary>
    private readonly int[] _amounts = new int[ResourceCategoryUtil.AllTypes.Count];

    protected override void Created() => Capacity = BaseCapacity;

    protected override void Started() => NotifyAllChanged();

    public int GetAmount(ResourceType type) => Holds(type) ? _amounts[(int)type] : 0;

    public bool HasResource(ResourceType type, int amount) => GetAmount(type) >= amount;

    /// <summary>
    /// A missing price counts as affordable, and so does an empty one.
    /// </summary>
    public bool HasResources(IReadOnlyDictionary<ResourceType, int>? costs)
    {
        if (costs is null)
            return true;
        foreach (var (type, amount) in costs)
            if (!HasResource(type, amount))
                return false;
        return true;
    }

    public Dictionary<ResourceType, int> GetAllResources() => ResourceCategoryUtil.AllTypes.ToDictionary(static t => t, GetAmount);

    /// <summary>Stores what fits and returns how much that was; the caller keeps the rest.</summary>
    public int AddResource(ResourceType type, int amount)
    {
        if (amount <= 0 || !Holds(type))
            return 0;
        if (ResourceTypeUtil.IsCityGood(type))
        {
            Log.Warning(
                $"[ResourceWarehouse] Попытка положить городской товар {type} на общий склад — отклонено (путь товара: порт → мэрия)"
            );
            return 0;
        }
        // With a capacity of 100 and 95 in store, 10 more give 5 stored, and the caller keeps the
        // other 5.
        var stored = Math.Min(amount, FreeSpace);
        if (stored > 0)
        {
            _amounts[(int)type] += stored;
            NotifyChanged(type);
        }
        // Checked after storing, so the signal comes with the delivery that takes the last space
        // and again with each later attempt that finds none.
        if (IsFull)
            OnWarehouseFull.Raise();
        return stored;
    }

    /// <summary>Stores a gift, of which what doesn't fit is lost; then a text tells of it.</summary>
    public static string? StoreReward(ResourceType type, int amount)
    {
        if (amount < 1 || Instance is not { } warehouse)
            return null;
        // A city good is refused whole, so its full amount counts as lost.
        var lost = amount - warehouse.AddResource(type, amount);
        return lost < 1
            ? null
            : Loc.GetOr("contract_news_reward_lost_body", "Часть награды не поместилась: {0} × {1} потеряно.", lost, NameOf(type));
    }

    public Dictionary<ResourceType, int> AddResources(IReadOnlyDictionary<ResourceType, int>? amounts)
    {
        var stored = new Dictionary<ResourceType, int>();
        // The entries compete for the same space in the order of the dictionary; one that was
        // refused still gets its line, with 0.
        foreach (var (type, amount) in amounts ?? new Dictionary<ResourceType, int>())
            stored[type] = AddResource(type, amount);
        return stored;
    }

    public bool TrySpendResource(ResourceType type, int amount)
    {
        // Nothing to spend counts as success, without a signal.
        if (amount <= 0)
            return true;
        if (!HasResource(type, amount))
            return false;
        _amounts[(int)type] -= amount;
        NotifyChanged(type);
        return true;
    }

    /// <summary>For a price: all or nothing. What is only carried away or used up goes by <see cref="TrySpendResource"/>.</summary>
    public bool TrySpendResources(IReadOnlyDictionary<ResourceType, int>? costs)
    {
        // All entries are checked before any is taken: a price of 5 wood and 3 stone with only 2
        // stone in store leaves the wood alone.
        if (!HasResources(costs))
            return false;
        if (costs is null)
            return true;
        // Each entry raises its signals at once, so listeners see the stock with the price partly
        // paid until the loop ends.
        foreach (var (type, amount) in costs)
            TrySpendResource(type, amount);
        DoublePress.Paid();
        return true;
    }

    /// <summary>Nothing is thrown away when less fits than is there.</summary>
    public void SetCapacity(int newCapacity)
    {
        // At least 1, so there is always a capacity to divide by.
        Capacity = Math.Max(1, newCapacity);
        OnCapacityChanged.Raise(Capacity);
        OnTotalChanged.Raise(TotalAmount, Capacity);
    }

    public void AddCapacity(int additionalCapacity) => SetCapacity(Capacity + additionalCapacity);

    /// <summary>Adds up to what the limit of all such bonuses leaves, and returns it.</summary>
    public int AddAdBonusCapacity(int amount, int maxTotalBonus)
    {
        // With 80 of a limit of 100 used up, a bonus of 50 adds 20. At or past the limit the
        // result is below 1 and nothing changes.
        var added = Math.Min(amount, maxTotalBonus - AdBonusCapacity);
        if (added < 1)
            return 0;
        AdBonusCapacity += added;
        AddCapacity(added);
        return added;
    }

    public int AddRentedSection()
    {
        // The section is counted even when the configuration gives it no space; Capacity then
        // stays as it was.
        RentedSections++;
        var added = Math.Max(0, RentSectionCapacity);
        if (added > 0)
            AddCapacity(added);
        OnRentedSectionsChanged.Raise(RentedSections);
        return added;
    }

    public ResourceData? GetResourceData(ResourceType type)
    {
        // The first entry of a type wins if the catalog names it twice.
        foreach (var data in resourceCatalog)
            if (data.resourceType == type)
                return data;
        return null;
    }

    public string GetIcon(ResourceType type) => GetResourceData(type)?.icon ?? "";

    public Color GetUIColor(ResourceType type) => GetResourceData(type)?.uiColor ?? Color.White;

    public static string NameOf(ResourceType type) => Instance?.GetDisplayName(type) ?? type.ToString();

    /// <summary>
    /// The catalog's name comes first. A city good without an entry takes its name from the port's
    /// imports, and anything else shows the bare name of the enum.
    /// </summary>
    public string GetDisplayName(ResourceType type) =>
        GetResourceData(type) switch
        {
            { displayName.Length: > 0 } data => Loc.Get(data.displayName),
            null when ResourceTypeUtil.IsCityGood(type) && PortTradeManager.Instance?.FindImportByType(type) is { } good =>
                good.LocalizedName,
            _ => type.ToString(),
        };

    public void NotifyAllChanged()
    {
        foreach (var type in ResourceCategoryUtil.AllTypes)
            OnResourceChanged.Raise(type, GetAmount(type));
        OnTotalChanged.Raise(TotalAmount, Capacity);
        OnCapacityChanged.Raise(Capacity);
    }

    private void NotifyChanged(ResourceType type)
    {
        OnResourceChanged.Raise(type, GetAmount(type));
        OnTotalChanged.Raise(TotalAmount, Capacity);
    }

    /// <summary>
    /// The cast turns a negative number into a huge one, so one comparison rejects both ends: -1
    /// becomes 4294967295.
    /// </summary>
    private bool Holds(ResourceType type) => (uint)type < _amounts.Length;

    public void LoadFromSave(ResourceWarehouseSaveData? data)
    {
        if (data is null)
            return;
        AdBonusCapacity = Math.Max(0, data.adBonusCapacity);
        RentedSections = Math.Max(0, data.rentedSections);
        // The saved capacity already has bonuses and rented sections in it, so they aren't added
        // again. The base is the floor, which lifts an old save when the configured base has
        // grown.
        Capacity = Math.Max(data.capacity, BaseCapacity);
        // Types that the save leaves out must end at 0, since GetSaveData writes only amounts
        // above 0.
        Array.Clear(_amounts);
        foreach (var stored in data.resources ?? [])
        {
            // Amounts are taken even beyond the capacity, and of two entries for one type the last
            // counts.
            if (Holds(stored.type))
                _amounts[(int)stored.type] = Math.Max(0, stored.amount);
            else
                Log.Warning($"[ResourceWarehouse] The save holds {stored.amount} of an unknown resource ({(int)stored.type}).");
        }
        // Raised once every amount is in place, so no listener sees old and new stock mixed.
        // NotifyAllChanged doesn't cover the rented sections, hence the signal after it.
        NotifyAllChanged();
        OnRentedSectionsChanged.Raise(RentedSections);
    }

    public ResourceWarehouseSaveData GetSaveData()
    {
        var data = new ResourceWarehouseSaveData
        {
            capacity = Capacity,
            adBonusCapacity = AdBonusCapacity,
            rentedSections = RentedSections,
        };
        foreach (var type in ResourceCategoryUtil.AllTypes)
            if (GetAmount(type) > 0)
                data.resources.Add(new() { type = type, amount = GetAmount(type) });
        return data;
    }
}
