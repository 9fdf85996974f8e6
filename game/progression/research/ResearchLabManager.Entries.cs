namespace Quarnby;

// The list of entries, made once from the tree, and what each of them costs.
public sealed partial class ResearchLabManager
{
    public enum EntryKind
    {
        /// <summary>A product of the refinery.</summary>
        Resource = 0,
        Unlock = 1,

        /// <summary>The scientist's permit, the root of the tree.</summary>
        Permit = 2,
        Recipe = 3,
    }

    public sealed class ResearchProject
    {
        public ResourceType target = ResourceType.Diesel;
        public int moneyCost = 10_000;
        public float durationRealMinutes = 20;
        public string titleRu = "";
        public string descRu = "";
    }

    /// <summary>Of project, unlock and recipe it has the one of its kind; the permit has none.</summary>
    public sealed class ResearchEntry(string id, EntryKind kind)
    {
        public readonly string id = id;
        public readonly EntryKind kind = kind;
        public ResearchIndustry industry;
        public ProfessionType branch;
        public int projectIndex = -1;
        public ResearchProject? project;
        public ResearchUnlock? unlock;
        public RecipeDef? recipe;
        public ResearchTreeNode? node;
        public int parent = -1;
        public int[] requires = NoEntries;

        /// <summary>The parent, unless that is the permit, and then <see cref="requires"/>.</summary>
        internal int[] prerequisites = NoEntries;

        public string Id => id;
    }

    public static readonly int[] NoEntries = [];

    public List<ResearchProject> projects =
    [
        Project(ResourceType.Diesel, 20, "Дизель", "Премиум-топливо вышек: расход −20%"),
        Project(ResourceType.HeavyFuelOil, 45, "Мазут", "Идёт на продажу и в рецепты минизавода: свечи, удобрение."),
        Project(ResourceType.Bitumen, 90, "Битум", "Идёт на продажу и в асфальт: уровни «Дорог» ускоряют рейсы водителей."),
        Project(
            ResourceType.Lubricants,
            180,
            "Технические масла",
            "Идёт на продажу и в рецепты минизавода: смазка, шланг, малый двигатель, ремкомплект."
        ),
    ];

    private readonly List<ResearchEntry> _entries = [];
    private readonly Dictionary<string, int> _indexById = [];

    public static int LegendaryGemsCost => Math.Max(1, Balance.researchLegendaryGemsCost);

    public IReadOnlyList<ResearchProject> Projects => projects;
    public IReadOnlyList<ResearchEntry> Entries => _entries;

    public static ResearchIndustry IndustryOf(ProfessionType profession) =>
        profession switch
        {
            ProfessionType.Mine => ResearchIndustry.Heavy,
            ProfessionType.Wood => ResearchIndustry.Forestry,
            ProfessionType.Farm => ResearchIndustry.Agriculture,
            _ => ResearchIndustry.Oil,
        };

    public static bool IsLegendaryNode(ResearchEntry? entry) => entry?.node is { legendary: true };

    public static bool IsGemEntry(ResearchEntry? entry) => entry is { kind: EntryKind.Recipe } && IsLegendaryNode(entry);

    public static bool TryGetEntryIcon(ResearchEntry? entry, out ResourceType resource)
    {
        ResourceType? found = entry switch
        {
            { recipe: { isItem: false } recipe } => recipe.output,
            { unlock: { HasIcon: true } unlock } => unlock.iconResource,
            _ => entry?.project?.target,
        };
        resource = found ?? default;
        return found is not null;
    }

    public ResearchEntry? EntryAt(int entryIndex) => (uint)entryIndex < _entries.Count ? _entries[entryIndex] : null;

    public int FindEntryById(string? id) => id is null ? -1 : _indexById.GetValueOrDefault(id, -1);

    public int FindEntryByUnlock(string? unlockId) =>
        FindEntryById(unlockId) is var index && EntryAt(index) is { kind: EntryKind.Unlock } ? index : -1;

    public int FindEntryByResource(ResourceType product) => _entries.FindIndex(entry => entry.project?.target == product);

    public int FindEntryByRecipe(string? recipeId) => _entries.FindIndex(entry => entry.recipe is { } recipe && recipe.id == recipeId);

    public int FindEntryByProject(int projectIndex) =>
        _entries.FindIndex(entry => entry.kind == EntryKind.Resource && entry.projectIndex == projectIndex);

    public int FindProject(ResourceType target) => projects.FindIndex(project => project.target == target);

    /// <summary>In money; 0 for what is sold for gems.</summary>
    public int GetEntryCost(int entryIndex) => IsEntryForGems(entryIndex) ? 0 : PaidMoney(entryIndex);

    public bool IsEntryForGems(int entryIndex) => IsGemEntry(EntryAt(entryIndex));

    public int GetEntryGemsCost(int entryIndex) => IsEntryForGems(entryIndex) ? LegendaryGemsCost : 0;

    public float GetEntryDurationSeconds(int entryIndex) =>
        60
        * EntryAt(entryIndex) switch
        {
            { project: { } project } => project.durationRealMinutes,
            { unlock: { } unlock } => unlock.durationMinutes,
            { recipe: { } recipe } => ResearchCatalog.GetRecipeMinutes(recipe.tier),
            _ => 0,
        };

    public bool IsEntryInstant(int entryIndex) =>
        IsEntryForGems(entryIndex)
            ? entryIndex != _active && !_queue.Contains(entryIndex)
            : EntryAt(entryIndex) is { kind: EntryKind.Permit } or { unlock.durationMinutes: <= 0 };

    /// <summary>Today's price, not a remembered payment. Older saves may have queued a legendary recipe for money.</summary>
    private int PaidMoney(int entryIndex) =>
        EntryAt(entryIndex) switch
        {
            null => 0,
            { project: { } project } => project.moneyCost,
            { unlock: { } unlock } => ResearchCatalog.GetCost(unlock),
            { recipe: { } recipe } => ResearchCatalog.GetRecipeCost(recipe.tier),
            _ => PermitCost,
        };

    private static ResearchProject Project(ResourceType target, float minutes, string title, string description) =>
        new()
        {
            target = target,
            durationRealMinutes = minutes,
            titleRu = title,
            descRu = description,
        };

    private void PriceProjects()
    {
        foreach (var project in projects)
            project.moneyCost = project.target switch
            {
                ResourceType.Diesel => Balance.researchCostDiesel,
                ResourceType.HeavyFuelOil => Balance.researchCostHfo,
                ResourceType.Bitumen => Balance.researchCostBitumen,
                ResourceType.Lubricants => Balance.researchCostLubricants,
                _ => project.moneyCost,
            };
    }

    /// <summary>The tree's nodes in their order, then the projects and unlocks that it leaves out.</summary>
    private void BuildEntries()
    {
        foreach (var node in ResearchTree.Nodes)
            AddEntry(EntryOf(node), node);
        for (var i = 0; i < projects.Count; i++)
            AddEntry(ProjectEntry(i), null);
        foreach (var unlock in ResearchCatalog.Unlocks)
            AddEntry(UnlockEntry(unlock), null);
        _entries.ForEach(ResolveLinks);
    }

    private ResearchEntry? EntryOf(ResearchTreeNode node) =>
        node.kind switch
        {
            ResearchNodeKind.Root => new(node.id, EntryKind.Permit),
            ResearchNodeKind.Product when FindProject(node.product) is >= 0 and var index => ProjectEntry(index),
            ResearchNodeKind.Unlock when ResearchCatalog.Get(node.unlockId) is { } unlock => UnlockEntry(unlock),
            ResearchNodeKind.Recipe when RecipeCatalog.IsBookRecipe(node.recipeId) => RecipeEntry(RecipeCatalog.Get(node.recipeId)!),
            _ => null,
        };

    private ResearchEntry ProjectEntry(int index) =>
        new(ResearchTree.ProductId(projects[index].target), EntryKind.Resource) { projectIndex = index, project = projects[index] };

    private static ResearchEntry UnlockEntry(ResearchUnlock unlock) =>
        new(unlock.unlockId, EntryKind.Unlock) { industry = unlock.industry, unlock = unlock };

    private static ResearchEntry RecipeEntry(RecipeDef recipe) =>
        new(ResearchTree.RecipeNodeId(recipe.id), EntryKind.Recipe) { industry = IndustryOf(recipe.profession), recipe = recipe };

    private void AddEntry(ResearchEntry? entry, ResearchTreeNode? node)
    {
        if (entry is null || !_indexById.TryAdd(entry.id, _entries.Count))
            return;
        (entry.node, entry.branch) = (node, node?.branch ?? ProfessionType.Oil);
        _entries.Add(entry);
    }

    private void ResolveLinks(ResearchEntry entry)
    {
        if (entry.node is { } node)
            (entry.parent, entry.requires) = (FindEntryById(node.parentId), IndicesOf(node.requires));
        else if (entry.unlock is { } unlock)
            entry.requires = IndicesOf([
                unlock.requiresUnlockId,
                unlock.RequiresResource ? ResearchTree.ProductId(unlock.requiresResource) : null,
            ]);
        else
            entry.parent = FindEntryByProject(entry.projectIndex - 1);
        entry.prerequisites = EntryAt(entry.parent) is { kind: not EntryKind.Permit } ? [entry.parent, .. entry.requires] : entry.requires;
    }

    private int[] IndicesOf(IEnumerable<string?> ids) => [.. ids.Select(FindEntryById).Where(static index => index >= 0)];
}
