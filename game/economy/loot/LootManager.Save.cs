namespace Quarnby;

public sealed partial class LootManager
{
    public void LoadFromSave(LootSaveData? record)
    {
        record ??= new();
        Keys = Math.Max(0, record.keys);
        Scrap = Math.Max(0, record.scrap);
        TotalOpened = Math.Max(0, record.totalOpened);
        LegendaryCount = Math.Max(0, record.legendaryCount);
        _keysBought = Math.Max(0, record.keysBought);
        _keysGranted = Math.Max(0, record.keysGranted);
        _salesSinceDrop = Math.Max(0, record.salesSinceDrop);
        _salesSinceCrate = Math.Max(0, record.salesSinceCrate);
        _tripsSinceDrop = Math.Max(0, record.tripsSinceDrop);
        _lastPortExportTrips = record.lastPortExportTrips;
        _hasPointedToPort = record.hasPointedToPort;

        _containers.Clear();
        _containers.AddRange(record.containers.Where(static state => !string.IsNullOrEmpty(state?.containerId)).Select(SoundCopy));
        _crates.Clear();
        _crates.AddRange(record.crates.Select(SoundCopy));
        _ownedItems.Clear();
        _ownedItems.UnionWith(record.ownedItemIds.Where(static id => !string.IsNullOrEmpty(id)));

        EnsureCrateSlots();
        (_nextCrateTick, IsLoaded) = (0, true);
        OnStateChanged.Raise();
    }

    public LootSaveData GetSaveData() =>
        new()
        {
            keys = Keys,
            scrap = Scrap,
            containers = [.. _containers.Select(SoundCopy)],
            ownedItemIds = [.. _ownedItems],
            keysBought = _keysBought,
            keysGranted = _keysGranted,
            totalOpened = TotalOpened,
            legendaryCount = LegendaryCount,
            salesSinceDrop = _salesSinceDrop,
            crates = [.. _crates.Select(SoundCopy)],
            salesSinceCrate = _salesSinceCrate,
            tripsSinceDrop = _tripsSinceDrop,
            lastPortExportTrips = _lastPortExportTrips,
            hasPointedToPort = _hasPointedToPort,
        };

    private static LootContainerState SoundCopy(LootContainerState state) =>
        new()
        {
            containerId = state.containerId,
            count = Math.Max(0, state.count),
            openedSinceLegendary = Math.Max(0, state.openedSinceLegendary),
            totalOpened = Math.Max(0, state.totalOpened),
        };

    private static LootCrateSlotState SoundCopy(LootCrateSlotState? crate) =>
        new()
        {
            state = Math.Clamp(crate?.state ?? CrateEmpty, CrateEmpty, CrateReady),
            readyAtUnix = crate?.readyAtUnix ?? 0,
            containerId = crate?.containerId,
        };
}
