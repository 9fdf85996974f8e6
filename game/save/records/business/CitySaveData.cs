/*
 * Holds points, counters and orders; RestartTradeAndCityOrders49 drops the active and offered
 * orders but leaves points and counters alone.
 */
namespace Quarnby;

public sealed class CitySaveData
{
    public int points;
    public int grantedRewardLevel = 1;
    public int nextOrderId = 1;
    public int completedOrders;
    public CityOrderSaveData? activeOrder;
    public List<CityOrderSaveData> offeredOrders = [];
    public string lastFreeRerollDay = ""; // UTC day
    public List<string> announcedRewards = [];
}
