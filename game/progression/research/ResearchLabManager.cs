/*
 * Holds the set of researched products and answers what state each entry is in. Unlocks and
 * recipes are asked of SystemUnlockManager and RecipeBookManager, and the local sets answer only
 * where those are absent. GetEntryState combines these answers with the building, permit,
 * prerequisite and level checks, and purchases, counts and refusal texts build on it. Created
 * prepares the entries, and the methods that take an index rely on them.
 */
namespace Quarnby;

/// <summary>
/// The research lab: what has been researched, what could be, and the one research that runs, with its queue. Entries go by
/// their index in <see cref="Entries"/> while the game runs, and by their id in saves.
/// </summary>
public sealed partial class ResearchLabManager : Manager<ResearchLabManager>
{
    /// <summary>
    /// The numbers give no order of precedence; that lies in the order of tests in GetEntryState.
    /// </summary>
    public enum ProjectState
    {
        /// <summary>Something else must be researched first.</summary>
        LockedChain = 0,
        LockedBuilding = 1,
        Available = 2,
        InProgress = 3,
        Researched = 4,
        LockedPermit = 5,
        ComingSoon = 6,
        LockedLevel = 7,
        Queued = 8,
    }

    /// <summary>
    /// Known from the start. They are left out of saves and put back by LoadFromSave, and
    /// ResearchedProductsCount subtracts their number, so a duplicate here would make that count
    /// too low.
    /// </summary>
    private static readonly ResourceType[] BaseResources =
    [
        ResourceType.Oil,
        ResourceType.Wood,
        ResourceType.Stone,
        ResourceType.Metal,
        ResourceType.Gasoline,
    ];

    /// <summary>
    /// When false, both the building and the permit count as satisfied.
    /// </summary>
    public bool requireResearchCenter = true;

    /// <summary>Static, so that refinery and missions can listen before there is a lab.</summary>
    public static Signal<ResourceType> OnResourceUnlocked { get; } = new();
    public Signal<ResourceType> OnResearchStarted { get; } = new();
    /// <summary>
    /// Raised only when a research of a product finishes, while OnResourceUnlocked follows any new
    /// product, however it was obtained.
    /// </summary>
    public Signal<ResourceType> OnResearchCompleted { get; } = new();
    public Signal<string> OnUnlockResearchStarted { get; } = new();
    public Signal<string> OnUnlockResearchCompleted { get; } = new();
    public Signal<int> OnEntryStarted { get; } = new();
    /// <summary>
    /// Also raised for a recipe bought with gems, which never ran. A running entry that is released
    /// with a refund doesn't raise it.
    /// </summary>
    public Signal<int> OnEntryCompleted { get; } = new();
    public Signal<int> OnEntryQueued { get; } = new();
    public Signal OnStateChanged { get; } = new();

    private readonly HashSet<ResourceType> _researched = [.. BaseResources];

    // Only for a scene without gates or without a recipe book; never saved.
    private readonly HashSet<string> _localUnlocks = [],
        _localRecipes = [];

    public int ResearchedProductsCount => _researched.Count - BaseResources.Length;

    /// <summary>A scientist stands for the research centre.</summary>
    public bool BuildingRequirementMet =>
        !requireResearchCenter || ResearchNpc.Any || ConstructionManager.Instance?.HasBuilding(BuildingType.ResearchCenter) == true;
    /// <summary>
    /// With no scientist enabled there is no permit to ask for, and HasPermit is true.
    /// </summary>
    public bool RequiresPermit => requireResearchCenter && ResearchNpc.Any;
    public bool HasPermit => !RequiresPermit || SystemUnlockManager.IsGateOpen(SystemUnlockManager.ResearchPermit);
    public int PermitCost => Balance.researchPermitCost;

    private static GameBalanceConfig Balance => GameBalanceConfig.Instance;

    protected override void Created()
    {
        PriceProjects();
        BuildEntries();
    }

    /// <summary>True for no id at all, and where nobody could know.</summary>
    public static bool IsUnlockResearchedStatic(string? unlockId) =>
        string.IsNullOrEmpty(unlockId)
        || (Instance?.IsUnlockResearched(unlockId) ?? SystemUnlockManager.Instance?.IsUnlocked(unlockId) ?? true);

    /// <summary>
    /// Only recipes and unlocks carry the flag; products and the permit count as released.
    /// </summary>
    public static bool IsEntryReleased(ResearchEntry entry) => entry.recipe?.available ?? entry.unlock?.available ?? true;

    public static bool LevelAllows(ResearchEntry entry) => entry.recipe is null || RecipeBookManager.ProfessionAllows(entry.recipe);

    public bool IsResourceResearched(ResourceType product) => _researched.Contains(product);

    public List<ResourceType> GetResearched() => [.. _researched];

    /// <summary>
    /// An empty id is false here but true in IsUnlockResearchedStatic, so the two can't be swapped.
    /// </summary>
    public bool IsUnlockResearched(string? unlockId) =>
        !string.IsNullOrEmpty(unlockId) && (SystemUnlockManager.Instance?.IsUnlocked(unlockId) ?? _localUnlocks.Contains(unlockId));

    public bool IsRecipeResearched(string? recipeId) =>
        !string.IsNullOrEmpty(recipeId) && (RecipeBookManager.Instance?.IsLearned(recipeId) ?? _localRecipes.Contains(recipeId));

    /// <summary>
    /// The last case is the permit, which counts as researched wherever none is required.
    /// </summary>
    public bool IsEntryResearched(ResearchEntry entry) =>
        entry switch
        {
            { project: { } project } => IsResourceResearched(project.target),
            { unlock: { } unlock } => IsUnlockResearched(unlock.unlockId),
            { recipe: { } recipe } => IsRecipeResearched(recipe.id),
            _ => HasPermit,
        };

    /// <summary>
    /// The first match wins, so the order matters. An entry obtained elsewhere while it runs reads
    /// Researched before CatchUp releases it, and a running or queued entry keeps its state even if
    /// the building or permit is gone. An index without an entry reads LockedChain.
    /// </summary>
    public ProjectState GetEntryState(int entryIndex) =>
        EntryAt(entryIndex) is not { } entry ? ProjectState.LockedChain
        : IsEntryResearched(entry) ? ProjectState.Researched
        : entry.kind == EntryKind.Permit ? (BuildingRequirementMet ? ProjectState.Available : ProjectState.LockedBuilding)
        : entryIndex == _active ? ProjectState.InProgress
        : _queue.Contains(entryIndex) ? ProjectState.Queued
        : !IsEntryReleased(entry) ? ProjectState.ComingSoon
        : !BuildingRequirementMet ? ProjectState.LockedBuilding
        : !HasPermit ? ProjectState.LockedPermit
        : FirstMissingPrerequisite(entryIndex) >= 0 ? ProjectState.LockedChain
        : !LevelAllows(entry) ? ProjectState.LockedLevel
        : ProjectState.Available;

    public ProjectState GetState(int projectIndex) => GetEntryState(FindEntryByProject(projectIndex));

    /// <summary>−1 for none. The permit is never named: its lack is a state of its own.</summary>
    public int FirstMissingPrerequisite(int entryIndex)
    {
        // Indexes _entries directly, so the caller must pass a valid index.
        foreach (var first in _entries[entryIndex].prerequisites)
            if (!IsEntryResearched(_entries[first]))
                return first;
        return -1;
    }

    /// <summary>
    /// Fills the caller's list, replacing its old content. An unknown index leaves it empty, and a
    /// null buffer is ignored.
    /// </summary>
    public void GetPrerequisites(int entryIndex, List<int>? buffer)
    {
        buffer?.Clear();
        buffer?.AddRange(EntryAt(entryIndex)?.prerequisites ?? NoEntries);
    }

    public bool TryGetLevelRequirement(int entryIndex, out ProfessionType profession, out int required, out int current)
    {
        (profession, required, current) = (default, 0, 0);
        if (EntryAt(entryIndex)?.recipe is not { } recipe)
            return false;
        var level = RecipeBookManager.RequiredProfessionLevel(recipe.tier);
        if (level <= 0)
            return false;
        profession = recipe.profession;
        required = level;
        // Without a ProfessionManager the current level equals the required one, so the
        // requirement reads as met.
        current = ProfessionManager.Instance?.GetLevel(profession) ?? level;
        return true;
    }

    /// <param name="industry">Negative for all of them.</param>
    public void GetProgress(int industry, out int done, out int total) =>
        (done, total) = ProgressOf(entry => industry < 0 || (int)entry.industry == industry);

    public void GetBranchProgress(ProfessionType branch, out int done, out int total) =>
        (done, total) = ProgressOf(entry => entry.branch == branch && entry.kind != EntryKind.Permit && !IsLegendaryNode(entry));

    public void GetLegendaryProgress(out int done, out int total) => (done, total) = ProgressOf(IsLegendaryNode);

    /// <summary>What could be had for money now, and how much of it the wallet covers.</summary>
    public int CountAvailable(out int affordable)
    {
        var money = PlayerWallet.Instance?.Money ?? 0;
        var open = Enumerable
            .Range(0, _entries.Count)
            .Where(i => !IsEntryForGems(i) && GetEntryState(i) == ProjectState.Available)
            .ToList();
        // Each price is compared with the whole wallet by itself: 100 money against costs of 60,
        // 80 and 150 gives 2, though it can't pay for both.
        affordable = open.Count(i => GetEntryCost(i) <= money);
        return open.Count;
    }

    /// <summary>
    /// Unreleased entries count towards the total as well, unless the predicate leaves them out.
    /// </summary>
    private (int Done, int Total) ProgressOf(Predicate<ResearchEntry> counts)
    {
        var counted = _entries.FindAll(counts);
        return (counted.Count(IsEntryResearched), counted.Count);
    }
}
