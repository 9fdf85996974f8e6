namespace Quarnby;

// Brings a document that was just read to the current version.
public sealed partial class SaveManager
{
    private static void MigrateSaveData(SaveData data)
    {
        if (data.version < SaveData.CurrentVersion)
            RaiseVersion(data);
        data.chips = Math.Max(0, data.chips);
        PetLedger.AppendTo(data.pet.ownedPetIds);
        RepairSkins(data);
    }

    private static void RepairSkins(SaveData data)
    {
        if (data.ownedSkins.Count == 0 && !string.IsNullOrEmpty(data.selectedCharacterId))
            data.ownedSkins.Add(data.selectedCharacterId);
        if (string.IsNullOrEmpty(data.selectedSkinId))
            data.selectedSkinId = data.selectedCharacterId;
        if (SkinManager.ResolveClassId(data.selectedSkinId) is { Length: > 0 } classId)
            data.selectedCharacterId = classId;
    }

    /// <summary>Tells in the news what a migration has given back.</summary>
    [Pending]
    private static void PostTrustRepairNotices(SaveData data) { }

    /// <summary>Refuses rather than to read old numbers with their new meaning.</summary>
    [Pending]
    private static void RaiseVersion(SaveData data) =>
        throw new NotSupportedException($"The save has version {data.version}, which this build can't read yet.");
}
