/*
 * Counts the imports on the pier by good id and moves them to and from the player's hands and
 * vehicles. Units change place through AddStock, after the checks of each method, and the change
 * is then announced and saved. The need is worked out from the same count: GetImportShortfall
 * decides whether an order is for the city, GetImportLoadLimit how much a vehicle may take.
 */
namespace Quarnby;

// What lies on the import pier, and how much of the city's need it covers.
public sealed partial class PortTradeManager
{
    private readonly Dictionary<string, int> _importStock = new(8);

    public int GetImportStock(string? goodId) => goodId is null ? 0 : _importStock.GetValueOrDefault(goodId);

    public int GetImportStockTotal()
    {
        var total = 0;
        foreach (var units in _importStock.Values)
            total += units;
        return total;
    }

    public void GetImportStockList(List<(TradeGoodData Good, int Units)> into)
    {
        into.Clear();
        // Goods in no catalogue are left out here, though GetImportStockTotal counts them.
        foreach (var (goodId, units) in _importStock)
            if (units > 0 && FindImport(goodId) is { } good)
                into.Add((good, units));
        into.Sort(static (a, b) => a.Good.sortOrder.CompareTo(b.Good.sortOrder));
    }

    public int GetImportInTransitUnits(string? goodId)
    {
        // An unknown or null id gives a batch of 0, so empty slots, whose id is null too, add
        // nothing.
        var (units, batch) = (0, FindImport(goodId)?.batchUnits ?? 0);
        foreach (var slot in _importSlots)
            units += slot.GoodId == goodId ? batch : 0;
        return units;
    }

    public int GetCityImportShortfall(string? goodId) => GetImportShortfall(goodId, CityNeed(goodId));

    /// <summary>What is missing of a need, after all that is at sea, on the pier or with the player.</summary>
    public int GetImportShortfall(string? goodId, int need)
    {
        if (need < 1 || string.IsNullOrEmpty(goodId))
            return 0;
        var held = FindImport(goodId) is { } good ? PortDeliveryTask.CountCityUnitsHeld(good.resourceType) : 0;
        // A need of 45 with 20 at sea, 3 with the player and 12 on the pier leaves 10; a surplus
        // gives 0.
        return Math.Max(0, need - (GetImportInTransitUnits(goodId) + held + GetImportStock(goodId)));
    }

    /// <summary>No more than the city still needs; of a good that it doesn't need, all.</summary>
    public int GetImportLoadLimit(TradeGoodData? good, VehicleCargo? cargo)
    {
        if (good is null)
            return 0;
        var (stock, need) = (GetImportStock(good.goodId), CityNeed(good.goodId));
        // With a need of 15 and 4 in the vehicle, 11 of 20 on the pier may go, but all 8 of 8. A
        // vehicle that carries more than the need gets 0.
        return need < 1 ? stock : Math.Clamp(need - (cargo.Live?.CountUnits(good.resourceType) ?? 0), 0, stock);
    }

    public bool HasPackPrefab(ResourceType type) => CargoPackCatalog.Instance.GetPrefab(type) is not null;

    /// <summary>By hand.</summary>
    /// <returns>The units that were there to take.</returns>
    public int TakeImportUnits(string? goodId, int units)
    {
        // Asking for more than there is takes what there is; zero or less takes nothing and saves
        // nothing.
        var taken = Math.Min(units, GetImportStock(goodId));
        if (taken < 1)
            return 0;
        AddStock(goodId!, -taken);
        ChangedByPlayer();
        return taken;
    }

    /// <summary>By hand.</summary>
    public int ReturnImportUnits(string? goodId, int units)
    {
        // Before loading a return is refused, as LoadImports would wipe it.
        if (units < 1 || !_isInitialized || FindImport(goodId) is not { } good)
            return 0;
        AddStock(good.goodId, units);
        ChangedByPlayer();
        return units;
    }

    public bool LoadOneImportToVehicle(string? goodId, VehicleCargo? cargo, out CargoPack? spawned)
    {
        spawned = null;
        if (cargo.Live is not { } bed || FindImport(goodId) is not { } good || GetImportStock(goodId) < 1)
            return false;
        // The spawn stands last because it makes the pack. The stock falls after it has succeeded,
        // and by 1, which is right only for packs of a single unit.
        if (
            !TravelsAsSingleUnits(good.resourceType)
            || GetImportLoadLimit(good, bed) < 1
            || !bed.TrySpawnPack(good.resourceType, out spawned)
        )
            return false;
        AddStock(good.goodId, -1);
        PortDeliveryTask.NotifyCargoLoaded(bed);
        Changed();
        return true;
    }

    /// <returns>The units of the pack, or 0 without one.</returns>
    public int ReturnOneImportFromVehicle(VehicleCargo? cargo, TradeGoodData? good)
    {
        if (good is null || !_isInitialized)
            return 0;
        // The pack's own size counts here, so it may be more than 1.
        var units = cargo.Live?.RemoveOnePack(good.resourceType) ?? 0;
        if (units <= 0)
            return 0;
        AddStock(good.goodId, units);
        ChangedByPlayer();
        return units;
    }

    public TradeGoodData? FindFirstImportInCargo(VehicleCargo? cargo)
    {
        // Local goods aren't looked for. Catalogue order decides if several are aboard, and
        // without a vehicle the comparison with null is false.
        foreach (var good in importCatalog)
            if (cargo.Live?.CountUnits(good.resourceType) > 0)
                return good;
        return null;
    }

    public int CountImportUnitsInCargo(VehicleCargo? cargo)
    {
        var units = 0;
        foreach (var good in importCatalog)
            units += cargo.Live?.CountUnits(good.resourceType) ?? 0;
        return units;
    }

    /// <summary>The import in the player's hands. A save counts it as the pier's.</summary>
    public TradeGoodData? ResolveCarriedImport(out int units)
    {
        var pack = PlayerInteraction.FindLocalCarry()?.CarriedPack;
        var good = pack is not null && ResourceTypeUtil.IsCityGood(pack.CargoType) ? FindImportByType(pack.CargoType) : null;
        units = good is null ? 0 : pack!.Units;
        return good;
    }

    private static int CityNeed(string? goodId) => goodId is null ? 0 : CityDevelopmentManager.Instance?.GetRemainingNeed(goodId) ?? 0;

    /// <summary>
    /// Nothing stops the count at 0, so a caller who takes units must first check that they are
    /// there.
    /// </summary>
    private void AddStock(string goodId, int units) => _importStock[goodId] = GetImportStock(goodId) + units;

    private bool TravelsAsSingleUnits(ResourceType type)
    {
        if (!HasPackPrefab(type))
            Log.Error($"[PortTrade] CargoPackCatalog: НЕТ префаба пака для {type} — добавьте в ассет каталога!");
        else if (CargoPackCatalog.Instance.UnitsPerPack(type) != 1)
            Log.Error($"[PortTrade] Пак {type} несёт ≠1 юнита — погрузка заблокирована, исправьте префаб.");
        else
            return true;
        return false;
    }
}
