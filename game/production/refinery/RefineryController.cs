namespace Quarnby;

[Pending]
public sealed partial class RefineryController : Component, ISaved<RefinerySaveData>
{
    public static IReadOnlyList<RefineryController> All => [];

    public static RefinerySaveData? FindSaveEntry(List<RefinerySaveData> entries, string refineryId) => null;

    public void LoadFromSave(RefinerySaveData? record) { }

    public RefinerySaveData GetSaveData() => new();

    public static bool SaveShowsActivity(RefinerySaveData? data) => false;
}
