namespace Quarnby;

[Pending]
public sealed class PortTradeManager : Manager<PortTradeManager>, ISaved<PortTradeSaveData>
{
    public TradeGoodData? FindImportByType(ResourceType type) => null;

    public int ExportTrips => 0;

    public void LoadFromSave(PortTradeSaveData? record) { }

    public PortTradeSaveData GetSaveData() => new();
}
