/*
 * Decides which recipe the machine works on and which lock, if any, bars it. A choice sits in
 * _selectedRecipe; without one, SelectedRecipe falls back on the catalog. GetLockKind looks at
 * research, then the recipe book, then the player's level, and GetLockText puts the result into
 * words. A choice made through TrySelectRecipe and a pack laid on the belt both end in
 * SetSelectedRecipe, which returns buffered packs that the new recipe doesn't accept.
 */
namespace Quarnby;

// Which recipe is in force, and what keeps the player from one.
public sealed partial class WorkstationController
{
    public enum LockKind
    {
        None,
        Research,
        Book,
        ProfessionLevel,
        PlayerLevel,
    }

    public IReadOnlyList<WorkstationRecipe?> Recipes => recipeCatalog;
    /// <summary>
    /// Empty catalog slots don't count, so this can be less than the length of Recipes, over which
    /// GetRecipeAt runs.
    /// </summary>
    public int RecipeCount => recipeCatalog.Count(static recipe => recipe is not null);
    public bool HasRecipeChoice => RecipeCount > 1;

    /// <summary>The one that was chosen, or else the first that is open.</summary>
    public WorkstationRecipe? SelectedRecipe => _selectedRecipe ?? FirstOpenRecipe(taking: null);
    /// <summary>
    /// SelectedRecipe can answer a fallback while this is false.
    /// </summary>
    public bool HasSelectedRecipe => _selectedRecipe is not null;
    public string ActiveRecipeDisplayKey => SelectedRecipe?.displayName ?? "";
    /// <summary>
    /// Buffered inputs are no obstacle, since SetSelectedRecipe gives back those that no longer
    /// fit.
    /// </summary>
    public bool CanChangeRecipe => IsBeltEmpty;

    public static string BusyText => Loc.GetOr("ws_recipe_busy", "Сначала дождитесь конца работы и заберите готовое");

    public static string GetRecipeTitle(WorkstationRecipe? recipe) =>
        recipe is null ? ""
        : string.IsNullOrEmpty(recipe.displayName) ? ResourceWarehouse.NameOf(recipe.outputResource)
        : Loc.GetOr(recipe.displayName, ResourceWarehouse.NameOf(recipe.outputResource));

    public static LockKind GetLockKind(WorkstationRecipe? recipe) =>
        recipe is null ? LockKind.None
        : IsRecipeResearchLocked(recipe, out _) ? LockKind.Research
        : GetSkillLock(recipe);

    /// <summary>What the player himself still lacks for it, here as in the mini factory.</summary>
    internal static LockKind GetSkillLock(WorkstationRecipe recipe)
    {
        // CanUseStatic covers both the book and the profession. Only when it refuses is the
        // manager asked which of them is lacking, so a refusal relies on an instance being there.
        if (!RecipeBookManager.CanUseStatic(recipe.bookRecipeId))
            return RecipeBookManager.Instance!.IsLearned(recipe.bookRecipeId) ? LockKind.ProfessionLevel : LockKind.Book;
        // Without a level system the comparison with null is false, and no level lock applies.
        return PlayerLevelSystem.Instance?.Level < recipe.requiredPlayerLevel ? LockKind.PlayerLevel : LockKind.None;
    }

    internal static string NeedsResearchText(string title) => Loc.GetOr("ws_need_research", "Нужно исследование: {0}", title);

    public static LockKind GetLockKind(WorkstationRecipe? recipe, out string? lockText)
    {
        var kind = GetLockKind(recipe);
        lockText = GetLockText(recipe, kind);
        return kind;
    }

    /// <summary>
    /// A null recipe counts as unlocked, so callers have to rule out null themselves.
    /// </summary>
    public static bool IsRecipeUnlocked(WorkstationRecipe? recipe) => GetLockKind(recipe) == LockKind.None;

    public static bool IsRecipeResearchLocked(WorkstationRecipe recipe, out string? researchTitle)
    {
        var unlock = ResearchCatalog.RequiredForWorkstationOutput(recipe.outputResource);
        // A product for which the catalog names no unlock needs no research.
        var isLocked = unlock is not null && !ResearchLabManager.IsUnlockResearchedStatic(unlock.unlockId);
        researchTitle = isLocked ? ResearchCatalog.Title(unlock) : null;
        return isLocked;
    }

    public static string? GetLockText(WorkstationRecipe? recipe, LockKind kind)
    {
        if (recipe is null)
            return null;
        var def = RecipeCatalog.Get(recipe.bookRecipeId);
        // None ends in null, and so does a profession lock whose recipe has no catalog entry to
        // name the profession and tier.
        return kind switch
        {
            LockKind.Research => NeedsResearchText(
                ResearchCatalog.Title(ResearchCatalog.RequiredForWorkstationOutput(recipe.outputResource))
            ),
            LockKind.Book => Loc.GetOr(
                "ws_need_recipe",
                "Рецепт «{0}» не изучен — исследуй в лаборатории",
                def is null ? recipe.bookRecipeId : RecipeCatalog.Title(def)
            ),
            LockKind.ProfessionLevel when def is not null => Loc.GetOr(
                "ws_need_profession_level",
                "Нужен {0} уровня {1}",
                ProfessionUtil.LocalizedName(def.profession),
                RecipeBookManager.RequiredProfessionLevel(def.tier)
            ),
            LockKind.PlayerLevel => Loc.GetOr("conveyor_locked_prompt", "Нужен уровень {0}", recipe.requiredPlayerLevel),
            _ => null,
        };
    }

    /// <summary>
    /// An index out of range gives null, just as an empty slot does.
    /// </summary>
    public WorkstationRecipe? GetRecipeAt(int index) => recipeCatalog.ElementAtOrDefault(index);

    public int IndexOfRecipe(WorkstationRecipe? recipe) => recipe is null ? -1 : Array.IndexOf(recipeCatalog, recipe);

    public WorkstationRecipe? GetRecipeById(string? recipeId) =>
        string.IsNullOrEmpty(recipeId) ? null : Array.Find(recipeCatalog, recipe => recipe?.recipeId == recipeId);

    /// <summary>A machine that holds work doesn't switch by itself.</summary>
    public WorkstationRecipe? FindRecipeForInput(ResourceType inputType) =>
        _selectedRecipe is null ? FirstOpenRecipe(inputType)
        : _selectedRecipe.AcceptsInput(inputType) ? _selectedRecipe
        : IsBeltEmpty && !HasBufferedInputs ? FirstOpenRecipe(inputType)
        : null;

    /// <summary>
    /// The recipe that is already chosen succeeds at once, even on a busy belt, because nothing
    /// changes. The lock check comes last and writes the error itself, which is null when there is
    /// no lock.
    /// </summary>
    public bool TrySelectRecipe(WorkstationRecipe? recipe, out string? error)
    {
        error = null;
        if (recipe is null || IndexOfRecipe(recipe) < 0)
            error = Loc.GetOr("ws_recipe_unknown", "Этого рецепта у станка нет");
        else if (recipe == _selectedRecipe)
            return true;
        else if (!CanChangeRecipe)
            error = BusyText;
        else if (GetLockKind(recipe, out error) == LockKind.None)
        {
            // The choice has to stand before AnnounceChange, so that listeners and the save find
            // the new recipe.
            SetSelectedRecipe(recipe);
            GameSfx.Play2D("ui_click");
            AnnounceChange();
            return true;
        }
        return false;
    }

    /// <summary>If all are locked, the first of those, so that its lock can be explained.</summary>
    private WorkstationRecipe? FirstOpenRecipe(ResourceType? taking)
    {
        WorkstationRecipe? firstLocked = null;
        foreach (var recipe in recipeCatalog)
        {
            // With null for taking, the inputs don't matter and every filled slot is considered.
            if (recipe is null || (taking is { } type && !recipe.AcceptsInput(type)))
                continue;
            // Catalog order is the order of preference: the earliest open recipe wins.
            if (IsRecipeUnlocked(recipe))
                return recipe;
            firstLocked ??= recipe;
        }
        return firstLocked;
    }

    private void SetSelectedRecipe(WorkstationRecipe recipe)
    {
        _selectedRecipe = recipe;
        // ToList makes a copy first, because Take removes types from the very list that is being
        // read.
        foreach (var type in _buffer.Types.Where(type => !recipe.AcceptsInput(type)).ToList())
        {
            var packs = _buffer.Take(type, int.MaxValue);
            // These packs earned their experience when they were laid on the belt. If 4 logs go
            // back here, the next 4 logs laid earn none.
            _paidFor.Add(type, packs);
            GiveBack(type, packs);
        }
    }
}
