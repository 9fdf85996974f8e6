namespace Quarnby;

[Pending]
public sealed class PortTradeManager : Manager<PortTradeManager>, ISaved<PortTradeSaveData>
{
    public event Action<int>? OnTripCompleted
    {
        add { }
        remove { }
    }

    public enum ImportOrderState
    {
        Ready = 0,
        Unavailable = 1,
        Locked = 2,
        NotNeeded = 3,
        NoSlot = 4,
        NoOrders = 5,
    }

    public event Action? OnStateChanged
    {
        add { }
        remove { }
    }

    public TradeGoodData? FindImportByType(ResourceType type) => null;

    public int ExportTrips => 0;

    public void LoadFromSave(PortTradeSaveData? record) { }

    public PortTradeSaveData GetSaveData() => new();
}
