/*
 * Gathers the loot currencies, counters and owned item ids, with nested records for the container
 * kinds and the crate slots.
 */
namespace Quarnby;

public sealed class LootSaveData
{
    public int keys;
    public int scrap;
    public List<LootContainerState> containers = [];
    public List<string> ownedItemIds = [];
    public int keysBought;
    public int keysGranted;
    public int totalOpened;
    public int legendaryCount;
    public int salesSinceDrop;
    /// <summary>
    /// Each entry carries its own state and ready time, so one slot's progress says nothing of
    /// another's.
    /// </summary>
    public List<LootCrateSlotState> crates = [];
    public int salesSinceCrate;
    public int tripsSinceDrop;
    public int lastPortExportTrips = -1; // -1: unset
    public bool hasPointedToPort; // the player was told where containers are opened
}
