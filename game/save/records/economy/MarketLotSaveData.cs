namespace Quarnby;

/// <summary>One offer on the market of earlier versions.</summary>
public sealed class MarketLotSaveData
{
    public string? lotId;
    public int resourceType;
    public int amount;
    public int pricePerUnit;
    public string? sellerName;
    public bool isPlayerLot;
    public float createdAtGameTime;
    public float expiresAtGameTime;
}
