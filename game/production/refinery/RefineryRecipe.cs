namespace Quarnby;

/// <summary>What one batch of a line takes and gives.</summary>
public sealed class RefineryRecipe
{
    /// <summary>Names the line in the save.</summary>
    public string recipeId = "";
    public string displayName = "Recipe";
    public string description = "";

    /// <summary>What the batch is priced against. It always draws from the crude tank.</summary>
    public ResourceType inputResource = ResourceType.Oil;
    public int inputAmount = 1;
    public ResourceType outputResource = ResourceType.Gasoline;
    public int baseOutputAmount = 8;
    public float processTimeMultiplier = 1;
    public bool skipResearchGate;
    public int requiredPlayerLevel;

    /// <summary>Instead of the product's own picture.</summary>
    public Sprite? icon;
}
