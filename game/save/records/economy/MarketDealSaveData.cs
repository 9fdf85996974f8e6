/*
 * Keeps one deal as plain values, with its start and end as Unix times, so that no running timer
 * has to be stored.
 */
namespace Quarnby;

/// <summary>One running deal.</summary>
public sealed class MarketDealSaveData
{
    public int slotIndex;
    /// <summary>
    /// An int for the type, so renumbering the types would change what older saves mean.
    /// </summary>
    public int resourceTypeInt;
    public bool isBuy;
    public bool isGood;
    public int volume;
    public int priceSnapshot;
    public int reservedMoney;
    public int ordersPaid;
    public float chanceAtStart;
    public bool adBoostUsed;
    public long startUnix;
    public long endUnix;
    public int remainingToClaim;
}
