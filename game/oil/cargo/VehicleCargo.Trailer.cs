namespace Quarnby;

// The places of an attached trailer, and what is saved. The trailer saves its own part.
public sealed partial class VehicleCargo
{
    /// <summary>Adds a trailer's places behind the own ones, with the packs that stand there.</summary>
    public void AttachTrailerSlots(Node[]? extraSlots, CargoPack?[]? extraPacks)
    {
        if (extraSlots is not { Length: > 0 })
            return;
        Prepare();
        if (HasTrailerSlots)
            DetachTrailerSlots();
        var packs = new CargoPack?[extraSlots.Length];
        extraPacks?.AsSpan(0, Math.Min(extraPacks.Length, packs.Length)).CopyTo(packs);
        (barrelSlots, _packs) = ([.. barrelSlots, .. extraSlots], [.. _packs, .. packs]);
        TellChanged();
    }

    /// <summary>The packs stay on the trailer, which takes them over.</summary>
    public void DetachTrailerSlots()
    {
        if (!HasTrailerSlots)
            return;
        (barrelSlots, _packs) = (barrelSlots[.._baseSlotCount], _packs[.._baseSlotCount]);
        TellChanged();
    }

    public List<CargoPackSaveData> BuildSaveData()
    {
        var counts = new Dictionary<ResourceType, int>();
        GetPackCountsInRange(0, BaseCapacity, counts);
        return [.. counts.Select(static count => new CargoPackSaveData { resourceTypeInt = (int)count.Key, packCount = count.Value })];
    }

    public void LoadFromSave(List<CargoPackSaveData>? data)
    {
        foreach (var record in data ?? [])
        {
            var type = (ResourceType)record.resourceTypeInt;
            if (!Enum.IsDefined(type))
            {
                Log.Warning(
                    $"[VehicleCargo] The save holds {record.packCount} packs of an unknown resource ({record.resourceTypeInt}).",
                    this
                );
                continue;
            }
            var left = Math.Max(0, record.packCount);
            // Without a sound: it stood there all the time.
            for (; left > 0 && Spawn(type) is { } pack; left--)
                pack.MarkHaulExpSpent();
            if (left > 0)
                SaveManager.AfterSections(() => StoreInWarehouse(type, left));
        }
    }

    /// <summary>What finds no place any more isn't lost.</summary>
    internal static void StoreInWarehouse(ResourceType type, int packs) =>
        ResourceWarehouse.Instance?.AddResource(
            type,
            (int)Math.Min(int.MaxValue, (long)packs * CargoPackCatalog.Instance.UnitsPerPack(type))
        );
}
