/*
 * Finds a picture by the resource made, and otherwise by searching the factory recipes for one
 * that matches and has an icon.
 */
namespace Quarnby;

/// <summary>The pictures of resources, recipes and tools. Each is rendered when it is first asked for, and then kept.</summary>
public static class RecipeIcons
{
    private static WorkstationRecipe[] FactoryRecipes => Resources.Load<WorkstationRecipe[]>(WorkstationRecipe.FactoryRecipes) ?? [];

    public static Sprite? ForResource(ResourceType type) => ResourcePictures.Of(type);

    public static Sprite? For(WorkstationRecipe? recipe) =>
        (recipe is { IsItemOutput: false } ? ForResource(recipe.outputResource) : null) ?? recipe?.icon?.Invoke();

    /// <summary>
    /// An item skips the resource picture, since its output means nothing. The search accepts the
    /// factory recipe's own id or its book id.
    /// </summary>
    public static Sprite? For(RecipeDef? def) =>
        def is null
            ? null
            : (def.isItem ? null : ForResource(def.output))
                ?? FirstIcon(recipe => recipe.recipeId == def.id || recipe.bookRecipeId == def.id);

    public static Sprite? ForTool(string? toolId) =>
        string.IsNullOrEmpty(toolId) ? null : FirstIcon(recipe => recipe.outputToolId == toolId);

    /// <summary>
    /// Recipes without an icon are passed over, so a later match can still supply one.
    /// </summary>
    private static Sprite? FirstIcon(Predicate<WorkstationRecipe> matches) =>
        Array.Find(FactoryRecipes, recipe => recipe.icon is not null && matches(recipe))?.icon!();
}
