/*
 * Turns the zone into a record and back. The record holds counts and remaining times but no
 * positions, so LoadFromSave clears the ground and lays packs and nuggets at places worked out
 * from their index. MostSavedPacks limits saving, loading and Saves alike, which keeps them agreed
 * on the packs that belong to the record.
 */
namespace Quarnby;

// The record. It counts the packs that nobody has picked up yet; all others are loose goods or cargo.
public sealed partial class HarvestZoneController
{
    private const int MaxRestoredNuggets = 16;

    /// <summary>
    /// With no limit set (0) this is zero too: the record then holds no packs, and Saves is false
    /// for each.
    /// </summary>
    private int MostSavedPacks => Math.Max(0, maxPacksAround);

    /// <summary>Packs beyond the limit are not restored from here, so they are left to the loose goods.</summary>
    public bool Saves(HarvestPackInteractable pack) =>
        zoneId != "" && LyingPacks.IndexOf(pack) is >= 0 and var place && place < MostSavedPacks;

    /// <summary>
    /// Goes round the nodes and moves aside by 0.9 on each further round: with 3 nodes, index 4
    /// lands at node 1, shifted once.
    /// </summary>
    private Vector3 GetRestoreSpawnPosition(int index) =>
        nodes.Length == 0
            ? Node.Position + new Vector3(1.2f * index, 0.3f, 0)
            : nodes[index % nodes.Length].PackSpawnPosition + new Vector3(0.9f * (index / nodes.Length), 0, 0);

    private void ClearGround()
    {
        // Copied to an array, so that destroying things cannot disturb the lists being walked.
        // Packs already picked up are no longer in LyingPacks and survive.
        foreach (var thing in LyingPacks.Concat<Component>(_nuggets).ToArray())
            thing.Live?.Node.Destroy();
        _packs.Clear();
        _nuggets.Clear();
        _nuggetsOwed = 0;
    }

    private void RestoreNodes(HarvestZoneSaveData record)
    {
        // Time away counts as growth: 90 seconds left and 60 away leave 30. A clock set back
        // counts as no time away.
        var away = record.lastSaveUnixTime > 0 ? Math.Max(0, GameClock.UtcNowUnix - record.lastSaveUnixTime) : 0;
        for (var i = 0; i < nodes.Length; i++)
            nodes[i].RestoreState((record.nodeStumpRemainSeconds?.ElementAtOrDefault(i) ?? 0) - away);
    }

    private void RestoreNuggets(HarvestZoneSaveData record)
    {
        (_nuggetsToday, _nuggetDayIndex) = (Math.Max(0, record.minedToday), record.minedDayIndex);
        for (var i = 0; i < Math.Min(record.nuggetsOnGround, MaxRestoredNuggets); i++)
            if (!SpawnNugget(GetRestoreSpawnPosition(i) + new Vector3(NuggetAside, 0, 0)))
                _nuggetsOwed++;
    }

    public void LoadFromSave(HarvestZoneSaveData? record)
    {
        record ??= new();
        ClearGround();
        RestoreNodes(record);
        for (var i = 0; i < Math.Min(record.spawnedPacksCount, MostSavedPacks); i++)
            if (LayPack(GetRestoreSpawnPosition(i), Quaternion.Identity) is null)
                break;
        if (DropsGoldNuggets)
            RestoreNuggets(record);
    }

    /// <summary>
    /// NuggetsToday must be read before _nuggetDayIndex, as its getter may start a new day and
    /// change both. Nuggets still owed are added to those on the ground, so saving does not lose
    /// them.
    /// </summary>
    public HarvestZoneSaveData GetSaveData() =>
        new()
        {
            zoneId = zoneId,
            spawnedPacksCount = Math.Min(PacksAround, MostSavedPacks),
            nodeStumpRemainSeconds = [.. nodes.Select(static node => node.RespawnRemainSeconds)],
            lastSaveUnixTime = GameClock.UtcNowUnix,
            minedToday = NuggetsToday,
            minedDayIndex = _nuggetDayIndex,
            nuggetsOnGround = NuggetsOnGround + _nuggetsOwed,
        };
}
