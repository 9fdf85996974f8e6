namespace Quarnby;

/// <summary>The tank of a tanker: one liquid at a time. An empty one takes any.</summary>
public sealed class VehicleOilTank : Component
{
    private const float InletHeight = 1.5f;

    public int capacityUnits = 15;

    /// <summary>Where hoses connect.</summary>
    public Node? inletPoint;

    /// <summary>Units in the tank, and its capacity.</summary>
    public Signal<int, int> OnChanged { get; } = new();

    public int Capacity => Math.Max(0, capacityUnits);
    public int CurrentUnits { get; private set; }

    /// <summary>Of an empty tank: what it held last.</summary>
    public ResourceType Product { get; private set; } = ResourceType.Oil;

    public int OilUnits => Product == ResourceType.Oil ? CurrentUnits : 0;
    public int FreeSpace => Math.Max(0, Capacity - CurrentUnits);
    public bool HasOil => OilUnits > 0;
    public bool HasAnyFluid => CurrentUnits > 0;
    public bool IsEmpty => CurrentUnits < 1;
    public bool IsFull => CurrentUnits >= Capacity;
    public Vector3 InletPosition => inletPoint.Live?.Position ?? (Node.Position + new Vector3(0, InletHeight, 0));

    public bool CanAccept(ResourceType type) => IsEmpty || Product == type;

    /// <summary>Adds what fits and returns how much that was.</summary>
    public int AddUnits(ResourceType type, int units)
    {
        var added = CanAccept(type) ? Math.Min(units, FreeSpace) : 0;
        if (added <= 0)
            return 0;
        Product = type;
        SetUnits(CurrentUnits + added);
        return added;
    }

    public int AddOil(int units) => AddUnits(ResourceType.Oil, units);

    /// <summary>Of whatever is in it; returns how much came out.</summary>
    public int RemoveUnits(int units)
    {
        var removed = Math.Min(units, CurrentUnits);
        if (removed <= 0)
            return 0;
        SetUnits(CurrentUnits - removed);
        return removed;
    }

    public int RemoveOil(int units) => Product == ResourceType.Oil ? RemoveUnits(units) : 0;

    public void LoadFromSave(int units, int productInt = 0)
    {
        Product = Enum.IsDefined((ResourceType)productInt) ? (ResourceType)productInt : ResourceType.Oil;
        SetUnits(Math.Clamp(units, 0, Capacity));
    }

    private void SetUnits(int units)
    {
        CurrentUnits = units;
        OnChanged.Raise(CurrentUnits, Capacity);
    }
}
