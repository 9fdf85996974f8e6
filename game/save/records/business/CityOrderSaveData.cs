/*
 * Holds one city order with its rewards, its positions and its count of crates.
 */
namespace Quarnby;

public sealed class CityOrderSaveData
{
    public int orderId;
    public int pointsReward;
    public int moneyReward;
    public List<CityOrderPositionSaveData> positions = [];
    public bool isLocal;
    public int cratesRequired;
    public int cratesDelivered;
}
