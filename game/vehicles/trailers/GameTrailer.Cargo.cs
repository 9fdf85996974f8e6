namespace Quarnby;

// What stands on it. A pack is always the child of its place, whoever counts it as theirs, so the places tell the truth
// both while it is towed and while it is free.
public sealed partial class GameTrailer
{
    private static readonly Dictionary<ResourceType, int> Counts = [];

    public bool HasAnyCargo => Array.Exists(cargoSlots, static slot => PackIn(slot) is not null);

    public List<CargoPackSaveData> BuildCargoSaveData()
    {
        Counts.Clear();
        foreach (var slot in cargoSlots)
            if (PackIn(slot) is { } pack)
                Counts[pack.CargoType] = Counts.GetValueOrDefault(pack.CargoType) + 1;
        return [.. Counts.Select(static count => new CargoPackSaveData { resourceTypeInt = (int)count.Key, packCount = count.Value })];
    }

    /// <summary>What finds no place goes to the warehouse.</summary>
    public void LoadCargoFromSave(List<CargoPackSaveData>? packs)
    {
        foreach (var record in packs ?? [])
        {
            var (type, left) = ((ResourceType)record.resourceTypeInt, record.packCount);
            while (left > 0 && TrySpawnPackInOwnSlot(type))
                left--;
            if (left > 0 && Enum.IsDefined(type))
                SaveManager.AfterSections(() => VehicleCargo.StoreInWarehouse(type, left));
        }
    }

    /// <summary>Only while it is free: the places of a towed one are filled through <see cref="AttachedCargo"/>.</summary>
    public bool TrySpawnPackInOwnSlot(ResourceType type)
    {
        if (AttachedCargo is not null || Array.Find(cargoSlots, static s => PackIn(s) is null) is not { } slot)
            return false;
        if (CargoPackCatalog.Instance.GetPrefab(type) is not { } template || template.Get<CargoPack>() is null)
            return false;
        var pack = template.Copy(slot).Get<CargoPack>()!;
        pack.EnsureWorldPickable();
        pack.AttachToCargoSlot(slot);
        pack.MarkHaulExpSpent();
        return true;
    }

    public int CountUnits(ResourceType type)
    {
        var units = 0;
        foreach (var slot in cargoSlots)
            units += PackIn(slot) is { } pack && pack.CargoType == type ? pack.Units : 0;
        return units;
    }

    public int FreeSlots => cargoSlots.Count(static slot => PackIn(slot) is null);

    private static CargoPack? PackIn(Node slot)
    {
        foreach (var child in slot.Children)
            if (child.Get<CargoPack>().Live is { } pack)
                return pack;
        return null;
    }
}
