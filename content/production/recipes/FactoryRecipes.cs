namespace Quarnby.Content;

/// <summary>The mini factory's recipes, made from the catalog, and the book that they are learned into.</summary>
public static class FactoryRecipes
{
    private const string CanisterRecipe = "fuel_canister";

    private static readonly Photo Item = new(192, 192) { Turn = 60, Icon = "canister" };

    [JoinsGame]
    private static void AddBook(Scene scene) => scene.Add("RecipeBookManager").Add<RecipeBookManager>();

    [Resource(WorkstationRecipe.FactoryRecipes)]
    private static WorkstationRecipe[] Make()
    {
        List<RecipeDef> catalog = [];
        RecipeCatalog.CollectAll(catalog);
        // Simple ones first: a line's list begins with them, and a locked line opens on its first.
        return [.. catalog.OrderBy(static def => (def.line, def.tier)).SelectMany(RecipesOf)];
    }

    /// <summary>One entry of the catalog may teach two tools.</summary>
    private static IEnumerable<WorkstationRecipe> RecipesOf(RecipeDef def) =>
        !def.isItem ? [Plain(def)]
        : def.id == CanisterRecipe ? [Canister(def)]
        : ToolCatalog.Tools.Where(tool => tool.bookRecipeId == def.id).Select(tool => Tool(def, tool));

    private static WorkstationRecipe Plain(RecipeDef def) =>
        new()
        {
            recipeId = def.id,
            displayName = def.TitleKey,
            inputs = [.. def.inputs.Zip(def.inputAmounts, static (resource, amount) => new RecipeInput(resource, amount))],
            outputResource = def.output,
            outputAmount = def.outputAmount,
            craftSeconds = def.craftSeconds,
            bookRecipeId = RecipeCatalog.IsBookRecipe(def.id) ? def.id : "",
            useXpProfession = true,
            xpProfession = def.profession,
        };

    private static WorkstationRecipe Canister(RecipeDef def)
    {
        var recipe = Plain(def);
        recipe.outputCanister = true;
        recipe.icon = static () => Pictures.Of(CanisterModel.Model, Item);
        return recipe;
    }

    private static WorkstationRecipe Tool(RecipeDef def, ToolDef tool)
    {
        var recipe = Plain(def);
        (recipe.recipeId, recipe.outputToolId, recipe.displayName) = (tool.id, tool.id, tool.NameKey);
        recipe.icon = () => ToolModels.PictureOf(tool);
        return recipe;
    }
}
