namespace Quarnby;

[Pending]
public static class ResearchTree
{
    public static bool IsLegendaryRecipe(string? recipeId) => false;
}
