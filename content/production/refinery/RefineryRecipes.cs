namespace Quarnby.Content;

/// <summary>
/// The lines, in the order in which they stand. They share their time, so each must gain more in an hour than the one before.
/// No batch may be larger than 44: with full Yield and the boost it would never fit into the first store.
/// </summary>
public static class RefineryRecipes
{
    /// <summary>Of a batch of diesel, by level of Speed. The window shows them, so they are what a player waits.</summary>
    public static float[] SecondsPerCycle() => [600, 450, 350, 250, 150];

    [Resource("RefineryRecipes")]
    public static RefineryRecipe[] Make() =>
        [
            Of("gasoline", 10, 20, ResourceType.Gasoline, 0.95f),
            Of("diesel", 12, 24, ResourceType.Diesel, 1),
            Of("heavy_fuel_oil", 14, 36, ResourceType.HeavyFuelOil, 1),
            Of("bitumen", 16, 44, ResourceType.Bitumen, 1.1f),
            Of("lubricants", 20, 40, ResourceType.Lubricants, 1.3f),
        ];

    private static RefineryRecipe Of(string id, int crude, int output, ResourceType product, float time) =>
        new()
        {
            recipeId = id,
            displayName = "",
            inputAmount = crude,
            outputResource = product,
            baseOutputAmount = output,
            processTimeMultiplier = time,
            skipResearchGate = product == ResourceType.Gasoline,
        };
}
