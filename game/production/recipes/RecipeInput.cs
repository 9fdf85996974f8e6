namespace Quarnby;

/// <summary>A line of what a <see cref="WorkstationRecipe"/> takes for one cycle.</summary>
public sealed class RecipeInput(ResourceType resource = ResourceType.Metal, int amount = 1)
{
    public ResourceType resource = resource;

    /// <summary>Packs. Less than 1 counts as 1.</summary>
    public int amount = amount;
}
