namespace Quarnby;

/// <summary>
/// The packs that a vehicle carries, one in each cargo place. The places of a trailer follow the vehicle's own as long as it
/// is attached. Nothing here pays money: whoever takes or sells packs does.
/// </summary>
public sealed partial class VehicleCargo : Interactable
{
    /// <summary>The places on the vehicle, the first to be filled first.</summary>
    public Node[] barrelSlots = [];

    public SoundSource? audioSource;
    public SoundClip? loadBarrelSound;
    public SoundClip? cargoFullSound;

    public string promptNoCargo = "cargo_no_barrel";
    public string promptCanLoad = "cargo_load_barrel";
    public string promptFull = "cargo_trunk_full";

    // As long as the places, once they are known.
    private CargoPack?[] _packs = [];
    private int _baseSlotCount = -1;
    private PlayerCarry? _playerCarry;

    /// <summary>How many packs there are, and how many places.</summary>
    public Signal<int, int> OnCargoChanged { get; } = new();

    /// <summary>The barrel is about to go, for it was sold.</summary>
    public Signal<OilBarrel> OnBarrelSelling { get; } = new();

    public int Capacity => barrelSlots.Length;

    /// <summary>Without a trailer.</summary>
    public int BaseCapacity => _baseSlotCount >= 0 ? _baseSlotCount : Capacity;
    public bool HasTrailerSlots => BaseCapacity < Capacity;

    public int CurrentCount
    {
        get
        {
            var count = 0;
            foreach (var pack in _packs)
                if (pack.Live is not null)
                    count++;
            return count;
        }
    }

    public int FreeSlots => Capacity - CurrentCount;
    public bool HasFreeSlot => FreeSlots > 0;

    /// <summary>Any pack at all.</summary>
    public bool HasAnyBarrels => CurrentCount > 0;
    public bool HasOilBarrels => CountPacks(ResourceType.Oil) > 0;
    public bool HasNonOilPacks => FindLastNonOil() is not null;
    public int TotalOilAmount => CountPacks(ResourceType.Oil);

    protected override void Created()
    {
        Prepare();
        GameSfx.Resolve(ref loadBarrelSound, "barrel_load");
        GameSfx.Resolve(ref cargoFullSound, "cargo_full");
    }

    protected override void Activated() => WhileActive.Listen(SaveManager.Instance?.OnBeforeQuit, EarnFromSale);

    public int CountPacks(ResourceType type)
    {
        var count = 0;
        foreach (var pack in _packs)
            if (pack.Live?.CargoType == type)
                count++;
        return count;
    }

    public int CountUnits(ResourceType type)
    {
        var units = 0;
        foreach (var pack in _packs)
            if (pack.Live is { } one && one.CargoType == type)
                units += one.Units;
        return units;
    }

    public int PeekPackUnits(ResourceType type) => FindFirst(type) is >= 0 and var slot ? _packs[slot]!.Units : 0;

    /// <summary>The type of the pack that is taken out next, oil aside.</summary>
    public bool TryPeekLastNonOilPack(out ResourceType type)
    {
        var last = FindLastNonOil();
        type = last?.CargoType ?? ResourceType.Oil;
        return last is not null;
    }

    /// <summary>What has to come off by hand before the last pack of that type.</summary>
    public bool TryFindAbove(ResourceType type, out ResourceType other)
    {
        var first = FindFirst(type);
        var above = Array.FindLastIndex(_packs, pack => pack.Live?.CargoType is { } one && one != type && one != ResourceType.Oil);
        other = first >= 0 && above > first ? _packs[above]!.CargoType : ResourceType.Oil;
        return first >= 0 && above > first;
    }

    /// <summary>A gap is filled first, so what is loaded now may lie under what is aboard.</summary>
    public bool LoadsUnderneath => FindFreeSlot() is >= 0 and var slot && Array.FindLastIndex(_packs, IsNonOil) > slot;

    /// <summary>Without such a pack: that of the cargo itself.</summary>
    public bool TryGetFirstPackPosition(ResourceType type, out Vector3 position)
    {
        var slot = FindFirst(type);
        position = slot >= 0 ? _packs[slot]!.Node.Position : Node.Position;
        return slot >= 0;
    }

    public void GetPackCounts(Dictionary<ResourceType, int>? counts) => GetPackCountsInRange(0, Capacity, counts);

    /// <summary>Counts the packs of some places, the last one excluded, into the caller's map.</summary>
    public void GetPackCountsInRange(int from, int to, Dictionary<ResourceType, int>? counts)
    {
        if (counts is null)
            return;
        counts.Clear();
        for (var i = Math.Max(0, from); i < Math.Min(to, _packs.Length); i++)
            if (_packs[i].Live is { } pack)
                counts[pack.CargoType] = counts.GetValueOrDefault(pack.CargoType) + 1;
    }

    public IReadOnlyList<OilBarrel> GetBarrels() => [.. _packs.Select(static pack => pack.Live).OfType<OilBarrel>()];

    public Node[] GetSlotTransforms() => barrelSlots;

    /// <summary>A save may bring its packs before the vehicle is awake.</summary>
    private void Prepare()
    {
        if (_baseSlotCount >= 0)
            return;
        _packs = new CargoPack?[barrelSlots.Length];
        _baseSlotCount = barrelSlots.Length;
    }

    private int FindFreeSlot()
    {
        for (var i = 0; i < _packs.Length; i++)
            if (_packs[i].Live is null && !barrelSlots[i].IsDestroyed)
                return i;
        return -1;
    }

    private int FindFirst(ResourceType type) => Array.FindIndex(_packs, pack => pack.Live?.CargoType == type);

    private CargoPack? FindLastNonOil() => Array.FindLast(_packs, IsNonOil);

    private static bool IsNonOil(CargoPack? pack) => pack.Live is { CargoType: not ResourceType.Oil };

    private void TellChanged() => OnCargoChanged.Raise(CurrentCount, Capacity);
}
