namespace Quarnby;

[Pending]
public sealed class PortTradeManager : Manager<PortTradeManager>, ISaved<PortTradeSaveData>
{
    public void LoadFromSave(PortTradeSaveData? record) { }

    public PortTradeSaveData GetSaveData() => new();
}
