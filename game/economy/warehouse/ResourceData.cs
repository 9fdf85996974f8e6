namespace Quarnby;

/// <summary>How a resource is shown and what it is worth on the market.</summary>
public sealed class ResourceData
{
    public ResourceType resourceType;

    /// <summary>The key of the name.</summary>
    public string displayName = "Resource";
    public string description = "";

    /// <summary>The name of the picture.</summary>
    public string icon = "";
    public Color uiColor = Color.White;
    public int basePrice = 10;
    public int minPrice = 5;
    public int maxPrice = 50;
    public bool canBeSold = true;
    public bool canBeBought => MarketDealManager.CanBuy(resourceType);
}
