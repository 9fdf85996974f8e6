namespace Quarnby;

/// <summary>What kind of good a resource is: follows from its recipe, the port's imports and its line in the catalog.</summary>
public static class ResourceTypeUtil
{
    private static ResourceType[]? s_cityGoods,
        s_refineryProducts,
        s_tradable;

    /// <summary>Imported through the port and delivered to the city hall; never stored in the warehouse.</summary>
    public static ReadOnlySpan<ResourceType> CityGoods =>
        s_cityGoods ??= [.. (Resources.Load<TradeGoodData[]>("PortImports") ?? []).Select(static good => good.resourceType).Order()];

    private static ReadOnlySpan<ResourceType> RefineryProducts =>
        s_refineryProducts ??= [
            .. (Resources.Load<RefineryRecipe[]>("RefineryRecipes") ?? []).Select(static recipe => recipe.outputResource),
        ];

    /// <summary>What the market deals in.</summary>
    public static IReadOnlyList<ResourceType> Tradable =>
        s_tradable ??= [
            .. (Resources.Load<List<ResourceData>>("ResourceCatalog") ?? [])
                .Where(static data => data.canBeSold)
                .Select(static data => data.resourceType)
                .Order(),
        ];

    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_cityGoods = s_refineryProducts = s_tradable = null;

    public static bool IsCityGood(ResourceType type) => CityGoods.Contains(type);

    public static bool IsRefineryProduct(ResourceType type) => RefineryProducts.Contains(type);

    public static bool IsRemoved(ResourceType type) => type == ResourceType.GoldOre;

    public static bool IsCraftedGood(ResourceType type) => RecipeCatalog.FindProducer(type) is not null;
}
