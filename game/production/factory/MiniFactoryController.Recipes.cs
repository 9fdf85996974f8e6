/*
 * Finds recipes and tells what locks them. GetLockKind checks the research of the recipe's line
 * first and asks WorkstationController for the skill lock only after that, so a recipe short of
 * both reports Research. GetLockText puts a given kind into words, and the overload with lockText
 * does both steps.
 */
namespace Quarnby;

// The recipes, and what keeps the player from one.
public sealed partial class MiniFactoryController
{
    /// <summary>
    /// The values are taken from WorkstationController.LockKind because GetLockKind and GetLockText
    /// cast between the two.
    /// </summary>
    public enum LockKind
    {
        None = WorkstationController.LockKind.None,
        Research = WorkstationController.LockKind.Research,
        Book = WorkstationController.LockKind.Book,
        ProfessionLevel = WorkstationController.LockKind.ProfessionLevel,
        PlayerLevel = WorkstationController.LockKind.PlayerLevel,
    }

    public IReadOnlyList<WorkstationRecipe> Recipes => recipeCatalog;
    public int RecipeCount => recipeCatalog.Length;

    public WorkstationRecipe? GetRecipeAt(int index) => recipeCatalog.ElementAtOrDefault(index);

    /// <summary>
    /// Null for an unknown id, by which RestoreJob leaves out saved jobs whose recipe is gone.
    /// </summary>
    public WorkstationRecipe? GetRecipeById(string? id) =>
        string.IsNullOrEmpty(id) ? null : Array.Find(recipeCatalog, recipe => recipe.recipeId == id);

    /// <summary>Its entry of the catalog; a tool has that of its book recipe.</summary>
    public static RecipeDef? DefOf(WorkstationRecipe? recipe) =>
        RecipeCatalog.Get(recipe?.recipeId) ?? RecipeCatalog.Get(recipe?.bookRecipeId);

    /// <summary>
    /// A recipe without a catalog entry counts as Forge, and so depends on the research of that
    /// line.
    /// </summary>
    public static MiniFactoryLine LineOf(WorkstationRecipe? recipe) => DefOf(recipe)?.line ?? MiniFactoryLine.Forge;

    public static string RecipeTitle(WorkstationRecipe? recipe) => WorkstationController.GetRecipeTitle(recipe);

    /// <summary>
    /// Also true for null, which has no lock; callers that need a recipe must test for it
    /// themselves.
    /// </summary>
    public static bool IsRecipeUnlocked(WorkstationRecipe? recipe) => GetLockKind(recipe) == LockKind.None;

    public static LockKind GetLockKind(WorkstationRecipe? recipe) =>
        recipe is null ? LockKind.None
        : !MiniFactoryLineUtil.IsResearched(LineOf(recipe)) ? LockKind.Research
        : (LockKind)WorkstationController.GetSkillLock(recipe);

    public static LockKind GetLockKind(WorkstationRecipe? recipe, out string? lockText)
    {
        var kind = GetLockKind(recipe);
        lockText = GetLockText(recipe, kind);
        return kind;
    }

    /// <summary>
    /// The order of the arms matters: null goes first, as the others read the recipe, and a Book
    /// lock that isn't legendary falls through to the workstation's text.
    /// </summary>
    public static string? GetLockText(WorkstationRecipe? recipe, LockKind kind) =>
        kind switch
        {
            _ when recipe is null => null,
            LockKind.Research => WorkstationController.NeedsResearchText(MiniFactoryLineUtil.ResearchTitle(LineOf(recipe))),
            LockKind.Book when ResearchTree.IsLegendaryRecipe(recipe.bookRecipeId) => Loc.GetOr(
                "ws_need_recipe_gems",
                "Рецепт «{0}» не изучен — купи его в лаборатории за слитки",
                RecipeCatalog.Title(RecipeCatalog.Get(recipe.bookRecipeId))
            ),
            _ => WorkstationController.GetLockText(recipe, (WorkstationController.LockKind)kind),
        };
}
