namespace Quarnby;

public sealed class GasStationSaveData
{
    public bool owned;
    public bool operatorHired;
    public float stationFuel; // litres in the station
    public int deliveryLiters; // litres of the running delivery
    public long deliveryEndUnix;
    public long lastSellUnix;
    public long totalEarned;
}
