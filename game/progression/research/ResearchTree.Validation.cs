using System.Text;

namespace Quarnby;

// Whether the tree agrees with itself and with the catalogs. Only tests ask.
public static partial class ResearchTree
{
    /// <summary>Every fault that was found; empty when there is none.</summary>
    public static string Validate()
    {
        var faults = new StringBuilder();
        if (s_index.Count < Nodes.Length)
            faults.Append("повторяются id узлов; ");
        foreach (var node in Nodes)
            ValidateNode(node, faults);
        foreach (var recipe in RecipeCatalog.Recipes.Where(static recipe => Get(RecipeNodeId(recipe.id)) is null))
            faults.Append($"рецепт {recipe.id} не стоит в дереве; ");
        foreach (var unlock in ResearchCatalog.Unlocks)
            ValidateUnlock(unlock, faults);
        return faults.ToString();
    }

    public static void ValidateLegendary(ResearchTreeNode node, StringBuilder builder)
    {
        var recipe = node.kind == ResearchNodeKind.Recipe ? RecipeCatalog.Get(node.recipeId) : null;
        var isLegendary = recipe is { tier: RecipeTier.Legendary };
        if (node.legendary && !isLegendary)
            builder.Append($"{node.id}: в ветке легендарных стоит не легендарный рецепт; ");
        if (!node.legendary && isLegendary)
            builder.Append($"{node.id}: легендарный рецепт стоит вне ветки легендарных; ");
        if (!node.legendary || recipe is null)
            return;
        foreach (var part in recipe.inputs.Select(RecipeCatalog.FindProducer))
            if (RecipeCatalog.IsBookRecipe(part?.id) && !DependsOn(node, RecipeNodeId(part!.id)))
                builder.Append($"{node.id}: нет требования рецепта детали {part.id}; ");
    }

    private static void ValidateNode(ResearchTreeNode node, StringBuilder faults)
    {
        if (node.parentId is null != (node.IsRoot || node.legendary))
            faults.Append($"{node.id}: родитель задан неверно; ");
        if (node.parentId is not null && Get(node.parentId) is null)
            faults.Append($"{node.id}: нет родителя {node.parentId}; ");
        ValidateLegendary(node, faults);
        foreach (var unknown in node.requires.Where(static id => Get(id) is null))
            faults.Append($"{node.id}: нет требования {unknown}; ");
        if (node.kind == ResearchNodeKind.Unlock && !ResearchCatalog.IsKnownUnlockId(node.unlockId))
            faults.Append($"{node.id}: нет анлока в ResearchCatalog; ");
        if (node.kind == ResearchNodeKind.Recipe && !RecipeCatalog.IsBookRecipe(node.recipeId))
            faults.Append($"{node.id}: нет рецепта в RecipeCatalog; ");
        if (RunsInCircle(node))
            faults.Append($"{node.id}: цикл в пути к корню; ");
    }

    private static bool RunsInCircle(ResearchTreeNode node)
    {
        var steps = 0;
        for (var at = Get(node.parentId); at is not null; at = Get(at.parentId))
            if (++steps > Nodes.Length)
                return true;
        return false;
    }

    private static void ValidateUnlock(ResearchUnlock unlock, StringBuilder faults)
    {
        if (Get(unlock.unlockId) is not { } node)
        {
            faults.Append($"анлок {unlock.unlockId} не стоит в дереве; ");
            return;
        }
        if (unlock.requiresUnlockId is { } first && !DependsOn(node, first))
            faults.Append($"{node.id}: в дереве потеряно требование {first}; ");
        if (unlock.RequiresResource && !DependsOn(node, ProductId(unlock.requiresResource)))
            faults.Append($"{node.id}: в дереве потеряно требование {unlock.requiresResource}; ");
    }
}
