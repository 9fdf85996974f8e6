namespace Quarnby;

public sealed partial class SaveManager
{
    /// <summary>The sites first: they bring back the rigs that were built on them.</summary>
    private static void ApplyRigs(SaveData data)
    {
        DrillingSiteController.SetRigCounter(data.builtRigCounter);
        foreach (var site in DrillingSiteController.All)
            site.LoadFromSave(data.drillingSites.Find(s => s.siteId == site.SiteId));
        foreach (var rig in Scenes.FindAll<OilRigController>())
        {
            if (rig.Get<OilRigIdentity>() is not { } identity)
                continue;
            if (data.oilRigs.Find(r => r.rigId == identity.RigId) is { } record)
                rig.LoadFromSave(record);
            // A new game has none yet.
            else if (data.oilRigs.Count > 0)
                Log.Warning($"[SaveManager] Нет сейв-данных для вышки '{identity.RigId}' — параметры по умолчанию (legacy-сейв?)");
        }
    }

    private static void CollectRigs(SaveData data)
    {
        var records = new List<OilRigSaveData>();
        foreach (var rig in Scenes.FindAll<OilRigController>())
        {
            if (rig.Get<OilRigIdentity>() is not { RigId.Length: > 0 } identity)
            {
                Log.Warning($"[SaveManager] OilRig '{rig.Node.Name}' has no OilRigIdentity!");
                continue;
            }
            var record = rig.GetSaveData();
            record.rigId = identity.RigId;
            records.Add(record);
        }
        data.oilRigs = records;
        data.drillingSites = [.. DrillingSiteController.All.Select(static site => site.GetSaveData())];
        data.builtRigCounter = DrillingSiteController.GetRigCounter();
    }
}
