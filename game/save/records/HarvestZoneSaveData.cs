/*
 * Counts a zone's loose packs, which RemoveGoldMine56 can turn into gems.
 */
namespace Quarnby;

[Pending]
public sealed class HarvestZoneSaveData : KeptRecord
{
    public string? zoneId;
    public int spawnedPacksCount; // lying around
}
