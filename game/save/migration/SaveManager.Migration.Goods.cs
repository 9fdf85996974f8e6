/*
 * Carries the goods in old saves over to newer rules. StepTo picks the method for a version, and
 * MigrateSaveData runs the steps in ascending order on one SaveData, which they change in place.
 * Market lots and finished batches go to the warehouse through AddWarehouseResource56, while gold
 * and the permit go to gems and money through Credit. Version 56 runs two of these methods, the
 * workstations first and then the gold mine.
 */
namespace Quarnby;

// Steps for what lies in the warehouse, on vehicles and in machines.
public sealed partial class SaveManager
{
    /// <summary>
    /// Factor for finished packs and station fuel, and divisor for raw stock in the warehouse.
    /// </summary>
    private const int LegacyUnitsPerPack47 = 5;
    private const int LegacyWorkstationOutput56 = 5;
    private const string LegacyGoldRecipeId56 = "gold_ingot";
    private const string LegacyGoldZoneId56 = "gold_mine_01";

    /// <summary>
    /// Puts each lot's amount back into the warehouse before the market record is replaced, so no
    /// lot is both returned and still on offer.
    /// </summary>
    private static void ReturnMarketOffers26(SaveData data)
    {
        foreach (var lot in data.market.playerLots)
            AddWarehouseResource56(data, (ResourceType)lot.resourceType, lot.amount);
        data.market = new();
    }

    /// <summary>A pack became one unit: finished goods are counted in more packs, raw ones in fewer units.</summary>
    private static void MigratePacksToUnitSize47(SaveData data)
    {
        // Oil and raw packs keep their count. Of another type, 3 packs become 15.
        foreach (var pack in PackLists(data).SelectMany(static packs => packs))
            if ((ResourceType)pack.resourceTypeInt is not ResourceType.Oil and var type && !IsRawPackType47(type))
                Scale(ref pack.packCount);
        // Rounds up, so that a remainder still gives a unit: 11 becomes (10 / 5) + 1 = 3, and 1
        // stays 1. Subtracting first also avoids an overflow near the top of the range.
        foreach (var stored in data.resourceWarehouse.resources)
            if (IsRawPackType47(stored.type) && stored.amount > 0)
                stored.amount = ((stored.amount - 1) / LegacyUnitsPerPack47) + 1;
        if (data.gasStation.stationFuel > 0)
            data.gasStation.stationFuel *= LegacyUnitsPerPack47;
        Scale(ref data.gasStation.deliveryLiters);

        // Multiplies as long, so that a large count stops at int.MaxValue instead of wrapping.
        // Zero and negative counts stay as they are.
        static void Scale(ref int count) => count = count > 0 ? int.CreateSaturating((long)count * LegacyUnitsPerPack47) : count;
    }

    private static bool IsRawPackType47(ResourceType type) => type is ResourceType.Log or ResourceType.Boulder or ResourceType.Ore;

    /// <summary>The batch that a machine was working on counts as finished.</summary>
    private static void MigrateWorkstationsToConveyor56(SaveData data)
    {
        foreach (var machine in data.workstations)
        {
            // Must come first, for the next line replaces the batch that this call reads.
            CreditBatch56(data, machine.active);
            machine.active = new();
            machine.recipeId = "";
            machine.inputQueued = machine.pendingEmit = machine.outputReady = 0;
            (machine.isProcessing, machine.processElapsed) = (false, 0);
        }
    }

    /// <summary>
    /// A batch that waits for space pays what is still pending. Another pays its full output: 1 gem
    /// for gold, 5 units for the other known recipes. An unknown recipe id gives null in
    /// LegacyRecipeOutput56 and pays nothing.
    /// </summary>
    private static void CreditBatch56(SaveData data, WorkstationSlotSaveData batch)
    {
        if (batch.recipeId == LegacyGoldRecipeId56)
            Credit(ref data.gems, batch.isWaitingForSpace ? batch.pendingOutputAmount : 1);
        else if (LegacyRecipeOutput56(batch.recipeId) is { } type)
            AddWarehouseResource56(data, type, batch.isWaitingForSpace ? batch.pendingOutputAmount : LegacyWorkstationOutput56);
    }

    private static ResourceType? LegacyRecipeOutput56(string recipeId) =>
        recipeId switch
        {
            "sawmill_wood" => ResourceType.Wood,
            "crusher_stone" => ResourceType.Stone,
            "smelter_metal" => ResourceType.Metal,
            _ => null,
        };

    /// <summary>Each piece of gold ore becomes an ingot, wherever it lies, and the permit is paid back.</summary>
    private static void RemoveGoldMine56(SaveData data)
    {
        // With 12 ore in the warehouse, 3 packs on a trailer and 4 lying in the zone, the three
        // kinds of exchange add 19 gems.
        Exchange(data.resourceWarehouse.resources, static stored => stored.type == ResourceType.GoldOre, static stored => stored.amount);
        foreach (var packs in PackLists(data))
            Exchange(packs, static pack => pack.resourceTypeInt == (int)ResourceType.GoldOre, static pack => pack.packCount);
        Exchange(data.harvestZones, static zone => zone.zoneId == LegacyGoldZoneId56, static zone => zone.spawnedPacksCount);
        // Remove returns true only if the permit was there, so a save without it is paid nothing.
        if (data.systemUnlock.unlockedIds.Remove("gold_mine_permit"))
            Credit(ref data.money, GameBalanceConfig.Instance.goldMinePermitCost);

        // Credits the matching records before it removes them, since the counts are read from
        // them. Both passes use the same predicate, so what is removed is what was counted.
        void Exchange<T>(List<T> records, Predicate<T> isGold, Func<T, int> count)
        {
            foreach (var record in records.FindAll(isGold))
                Credit(ref data.gems, count(record));
            records.RemoveAll(isGold);
        }
    }

    /// <summary>The queue drew its oil from the warehouse. So that its work goes on, the plant's new tank is filled from there.</summary>
    private static void MigrateRefineryToPlant57(SaveData data)
    {
        // Read before the loop hands the queues over for conversion. The pattern is false for an
        // empty list, so index 0 exists wherever this is true.
        var wasWorking = data.refineries is [{ queue.Count: > 0 }, ..];
        foreach (var refinery in data.refineries)
            RefineryController.MigrateLegacyQueue57(refinery, GameClock.UtcNowUnix, GameBalanceConfig.Instance.refineryAdBoostSeconds);
        if (wasWorking)
            FillCrudeTank57(data, data.refineries[0]);
    }

    /// <summary>
    /// Moves oil from the warehouse into the tank, limited by the stock and by the free room. The
    /// sum of both stays the same.
    /// </summary>
    private static void FillCrudeTank57(SaveData data, RefinerySaveData refinery)
    {
        var balance = GameBalanceConfig.Instance;
        var level = Math.Max(1, data.buildingLevels.Find(static b => b.buildingTypeInt == (int)BuildingType.Refinery)?.level ?? 1);
        // Level 1 has just the base, and a missing building counts as level 1. With a base of 100
        // and 50 per level, level 3 holds 200.
        var capacity = Math.Max(1, balance.refineryCrudeCapacityBase) + (Math.Max(0, balance.refineryCrudeCapacityPerLevel) * (level - 1));
        var room = capacity - refinery.crudeUnits;
        var stock = data.resourceWarehouse.resources;
        if (room < 1 || stock.Find(static stored => stored is { type: ResourceType.Oil, amount: > 0 }) is not { } oil)
            return;
        var moved = Math.Min(oil.amount, room);
        refinery.crudeUnits += moved;
        oil.amount -= moved;
        // An emptied entry leaves the list instead of staying with an amount of 0.
        if (oil.amount == 0)
            stock.Remove(oil);
    }

    /// <summary>
    /// Yields the lists of the save itself, vehicles before trailers, so a change made through them
    /// reaches the document. The sequence is lazy and is walked anew by each caller.
    /// </summary>
    private static IEnumerable<List<CargoPackSaveData>> PackLists(SaveData data) =>
        data.vehicleCargos.Select(static cargo => cargo.packs).Concat(data.trailers.Select(static trailer => trailer.packs));

    /// <summary>
    /// Adds to the entry of that type, or creates it. An amount below 1 returns early, so no empty
    /// entry arises.
    /// </summary>
    private static void AddWarehouseResource56(SaveData data, ResourceType type, int amount)
    {
        if (amount < 1)
            return;
        var stock = data.resourceWarehouse.resources;
        if (stock.Find(entry => entry.type == type) is not { } stored)
            stock.Add(stored = new() { type = type });
        // The list holds the same object, so a new entry can be filled after it was added.
        Credit(ref stored.amount, amount);
    }
}
