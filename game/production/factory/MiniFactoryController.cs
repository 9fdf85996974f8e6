namespace Quarnby;

[Pending]
public sealed class MiniFactoryController : Manager<MiniFactoryController>, ISaved<MiniFactorySaveData>
{
    public void LoadFromSave(MiniFactorySaveData? record) { }

    public MiniFactorySaveData GetSaveData() => new();
}
