namespace Quarnby;

[Pending]
public sealed class PortManager : Manager<PortManager>, ISaved<PortSaveData>
{
    public void LoadFromSave(PortSaveData? record) { }

    public PortSaveData GetSaveData() => new();
}
