/*
 * Stores refinery products in one section per product and keeps the selection the hose uses for an
 * empty tank. TryRegister creates the sections from the refinery's lines, and until it has done
 * so, space and amounts read as 0. Add and Take clamp the request and pass through Move, which
 * changes the amount and notifies the refinery. WriteSave and ReadSave carry the amounts and the
 * selection.
 */
namespace Quarnby;

/// <summary>A tank with a section for each product of the refinery: packs are poured in, and the hose fills tankers from it.</summary>
public sealed class RefineryProductHub : Component
{
    public RefineryController? refinery;

    /// <summary>
    /// Holds the same products as the keys of _amounts, in the order of the refinery's lines, which
    /// CycleSelected follows.
    /// </summary>
    private readonly List<ResourceType> _products = [];
    private readonly Dictionary<ResourceType, int> _amounts = [];

    public RefineryController? Refinery => refinery.Live;
    public IReadOnlyList<ResourceType> Products => _products;

    /// <summary>What the hose gives to an empty tank.</summary>
    public ResourceType SelectedProduct { get; private set; } = ResourceType.Gasoline;

    /// <summary>Of each section.</summary>
    public int Capacity =>
        RefineryController.CapacityAt(
            Refinery?.BuildingLevel ?? 1,
            GameBalanceConfig.Instance.refineryHubCapacityBase,
            GameBalanceConfig.Instance.refineryHubCapacityPerLevel
        );

    public int TotalUnits
    {
        get
        {
            var total = 0;
            foreach (var amount in _amounts.Values)
                total += amount;
            return total;
        }
    }

    public bool HasAnyProduct => TotalUnits > 0;

    protected override void Created() => refinery ??= this.FindOwner<RefineryController>("хаб не работает");

    protected override void Activated() => TryRegister();

    /// <summary>
    /// A second try, for a refinery that had no lines yet at activation. If the first one worked,
    /// TryRegister returns early.
    /// </summary>
    protected override void Started() => TryRegister();

    protected override void Deactivated() => Refinery?.UnregisterHub(this);

    public bool HasSection(ResourceType type) => _amounts.ContainsKey(type);

    public int GetAmount(ResourceType type) => _amounts.GetValueOrDefault(type);

    /// <summary>
    /// ReadSave doesn't cap amounts, so a section may hold more than Capacity. The lower bound
    /// keeps the space from going negative.
    /// </summary>
    public int GetFreeSpace(ResourceType type) => HasSection(type) ? Math.Max(0, Capacity - GetAmount(type)) : 0;

    /// <summary>Adds what fits and returns how much that was.</summary>
    public int Add(ResourceType type, int units) => Move(type, Math.Clamp(units, 0, GetFreeSpace(type)));

    /// <summary>Takes what there is and returns how much that was.</summary>
    public int Take(ResourceType type, int units) => -Move(type, -Math.Clamp(units, 0, GetAmount(type)));

    public bool SetSelected(ResourceType type)
    {
        // Choosing the current product again succeeds without a notification. The result tells
        // whether the section exists, not whether anything changed.
        if (HasSection(type) && type != SelectedProduct)
        {
            SelectedProduct = type;
            Refinery?.NotifyHubChanged();
        }
        return HasSection(type);
    }

    /// <summary>To the next section that holds something; false when none does.</summary>
    public bool CycleSelected()
    {
        // The last step returns to the start, so the current section is tried after the others.
        // From index 2 of three the order is 0, 1, 2. An index of −1 begins at 0.
        var from = _products.IndexOf(SelectedProduct);
        for (var step = 1; step <= _products.Count; step++)
            if (_products[(from + step) % _products.Count] is var next && GetAmount(next) > 0)
                return SetSelected(next);
        return false;
    }

    /// <summary>A tank that holds something is only topped up with the same.</summary>
    public ResourceType ResolvePumpProduct(VehicleOilTank tank) => tank.HasAnyFluid ? tank.Product : SelectedProduct;

    public void WriteSave(List<ResourceAmountData> into, out int selectedProductInt)
    {
        selectedProductInt = (int)SelectedProduct;
        into.Clear();
        foreach (var product in _products.Where(product => GetAmount(product) > 0))
            into.Add(new() { type = product, amount = GetAmount(product) });
    }

    /// <summary>
    /// Fills existing sections, so it has an effect only after TryRegister. A product missing from
    /// the list becomes 0, which is why WriteSave may omit empty ones. On duplicates the last entry
    /// wins.
    /// </summary>
    public void ReadSave(List<ResourceAmountData>? from, int selectedProductInt)
    {
        foreach (var product in _products)
            _amounts[product] = Math.Max(0, from?.FindLast(entry => entry.type == product)?.amount ?? 0);
        if (HasSection((ResourceType)selectedProductInt))
            SelectedProduct = (ResourceType)selectedProductInt;
    }

    private void TryRegister()
    {
        // Requires at least one line, which guarantees that _products[0] exists below.
        if (Refinery is not { Lines.Count: > 0 } plant || plant.Hub == this)
            return;
        // TryAdd leaves known sections alone, so registering again after a deactivation keeps
        // their contents.
        foreach (var line in plant.Lines)
            if (_amounts.TryAdd(line.Product, 0))
                _products.Add(line.Product);
        if (!HasSection(SelectedProduct))
            SelectedProduct = _products[0];
        plant.RegisterHub(this);
    }

    /// <summary>
    /// The change is signed and must already be clamped, as an unknown type would throw here. With
    /// 30 units stored, Take of 50 arrives as −30 and is returned to the caller as 30.
    /// </summary>
    private int Move(ResourceType type, int change)
    {
        if (change == 0)
            return 0;
        _amounts[type] += change;
        Refinery?.NotifyHubChanged();
        return change;
    }
}
