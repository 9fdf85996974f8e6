namespace Quarnby;

public sealed class ResourceWarehouseSaveData
{
    public int capacity;
    public int adBonusCapacity;
    public int rentedSections;
    public List<ResourceAmountData> resources = [];
}
