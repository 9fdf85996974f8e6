namespace Quarnby;

[Pending]
public sealed class WorkstationController : Component, ISaved<WorkstationSaveData>
{
    public static IReadOnlyList<WorkstationController> All => [];

    public void LoadFromSave(WorkstationSaveData? record) { }

    public WorkstationSaveData GetSaveData() => new();
}
