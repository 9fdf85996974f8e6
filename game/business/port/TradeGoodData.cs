namespace Quarnby;

/// <summary>A good that the city hall orders: it comes by ship, or is made in the mini factory.</summary>
public sealed class TradeGoodData : PortGoodData
{
    private const float LeastMinutes = 0.1f;

    /// <summary>A save key.</summary>
    public string goodId = "";
    public string displayName = "";

    /// <summary>The price of one ship, before the city's discount.</summary>
    public int orderCostOrders = 5;
    public float deliveryMinutes = 5;
    public int cityPointsPerUnit = 15;
    public int cityRequestUnits = 15;
    public bool isLocal;
    public string recipeId = "";

    public TradeGoodData() => (resourceType, batchUnits) = (ResourceType.Beer, 20);

    public Sprite? icon => ResourcePictures.OfPack(resourceType);

    public float DeliverySeconds => Math.Max(LeastMinutes, deliveryMinutes) * 60;

    public string LocalizedName => Loc.GetOr("trade_good_" + goodId + "_name", FallbackName);

    public bool IsLocalAvailable =>
        isLocal
        && RecipeCatalog.Get(recipeId) is { available: true } recipe
        && MiniFactoryLineUtil.IsResearched(recipe.line)
        && (!RecipeCatalog.IsBookRecipe(recipeId) || RecipeBookManager.CanUseStatic(recipeId));

    // The warehouse names a good that it has no entry for after this one, so it is asked only about those that it has.
    private string FallbackName =>
        isLocal && ResourceWarehouse.Instance is { } warehouse && warehouse.GetResourceData(resourceType) is not null
            ? warehouse.GetDisplayName(resourceType)
            : displayName;
}
