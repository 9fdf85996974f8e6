/*
 * Holds the ids of learned recipes and decides what the player may use: a recipe must be learned
 * and its profession level reached. Grant adds an id, tells the listeners and saves, while
 * LoadFromSave replaces the whole set. CanProduce follows a product down through its inputs,
 * calling itself by way of CanProduceAll. Loading and activation also set off the payment for old
 * leftovers.
 */
namespace Quarnby;

/// <summary>The recipes that the player has learned, and what can be made with them.</summary>
public sealed partial class RecipeBookManager : Manager<RecipeBookManager>, ISaved<RecipeBookSaveData>
{
    /// <summary>
    /// Ends the recursion should recipes ever need each other in a circle: a crafted good at depth
    /// 9 counts as closed.
    /// </summary>
    private const int MaxProduceChainDepth = 8;

    public int LearnedCount => _learned.Count;

    /// <summary>After every change and every load.</summary>
    public Signal OnBookChanged { get; } = new();
    public Signal<string> OnRecipeLearned { get; } = new();

    private readonly HashSet<string> _learned = [];

    protected override void Activated() => ScheduleLegacyRefund();

    /// <summary>
    /// A routine still noted here would make ScheduleLegacyRefund refuse at the next activation.
    /// </summary>
    protected override void Deactivated() => _refundRoutine = null;

    public static int RequiredProfessionLevel(RecipeTier tier) =>
        tier switch
        {
            RecipeTier.Legendary => GameBalanceConfig.Instance.recipeLegendaryLevel,
            RecipeTier.Master => GameBalanceConfig.Instance.recipeMasterLevel,
            _ => 0,
        };

    public static bool ProfessionAllows(RecipeDef? def)
    {
        if (def is null)
            return false;
        var level = RequiredProfessionLevel(def.tier);
        // Simple and Craft need level 0, so the manager isn't asked. Without a manager the answer
        // is yes.
        return level < 1 || (ProfessionManager.Instance?.HasLevel(def.profession, level) ?? true);
    }

    /// <summary>Also true for no recipe at all, and without a book.</summary>
    public static bool CanUseStatic(string? id) => string.IsNullOrEmpty(id) || (Instance?.CanUse(id) ?? true);

    public static bool CanProduceStatic(ResourceType type) => CanProduce(type, 0);

    /// <summary>Whether the whole chain is open, down to what needs no factory.</summary>
    public static bool CanProduce(ResourceType type, int depth)
    {
        if (!ResourceTypeUtil.IsCraftedGood(type))
            return true;
        // For Crate at depth 0, Wood and Nails are asked at depth 1. Plastic is no book recipe, so
        // it needs only its line researched and its inputs open.
        return depth <= MaxProduceChainDepth
            && RecipeCatalog.FindProducer(type) is { } producer
            && MiniFactoryLineUtil.IsResearched(producer.line)
            && (!RecipeCatalog.IsBookRecipe(producer.id) || CanUseStatic(producer.id))
            && CanProduceAll(producer.inputs, depth + 1);
    }

    /// <summary>Makes no garbage: idle customers ask twice a second.</summary>
    private static bool CanProduceAll(ResourceType[] types, int depth)
    {
        foreach (var type in types)
        {
            if (!CanProduce(type, depth))
                return false;
        }
        return true;
    }

    public bool IsLearned(string? id) => id is not null && _learned.Contains(id);

    public bool CanUse(string? id) => IsLearned(id) && ProfessionAllows(RecipeCatalog.Get(id));

    /// <summary>True if it is new.</summary>
    public bool Grant(string id, string source, bool save = true)
    {
        if (!RecipeCatalog.IsBookRecipe(id))
        {
            Log.Warning($"[RecipeBook] Неизвестный рецепт '{id}' — не выдан.", this);
            return false;
        }
        // A recipe already known raises no signal and causes no save.
        if (!_learned.Add(id))
            return false;
        AnalyticsManager.Track(
            "recipe_grant",
            AnalyticsParam.Of("recipe", id),
            AnalyticsParam.Of("source", source),
            AnalyticsParam.Of("new", 1)
        );
        OnRecipeLearned.Raise(id);
        OnBookChanged.Raise();
        if (save)
            SaveManager.Instance?.QuickSave();
        return true;
    }

    public void DebugLearnAll()
    {
        // Raises OnBookChanged once, but no OnRecipeLearned for the single recipes.
        _learned.UnionWith(RecipeCatalog.Recipes.Select(static def => def.id));
        OnBookChanged.Raise();
        SaveManager.Instance?.QuickSave();
    }

    public void DebugClear()
    {
        LoadFromSave(null);
        SaveManager.Instance?.QuickSave();
    }

    public void LoadFromSave(RecipeBookSaveData? record)
    {
        _learned.Clear();
        // Ids that aren't book recipes in the catalog are dropped here, and so vanish from the
        // next save.
        _learned.UnionWith(record?.learnedIds?.Where(RecipeCatalog.IsBookRecipe) ?? []);
        // Set before the signal, so that a listener which saves still writes the unpaid leftovers.
        _legacy = record is null ? null : LegacyWorthPaying(record);
        OnBookChanged.Raise();
        ScheduleLegacyRefund();
    }

    public RecipeBookSaveData GetSaveData()
    {
        // A fresh copy, so filling in learnedIds leaves _legacy untouched.
        var record = _legacy is null ? new() : CopyLegacy(_legacy);
        record.learnedIds = [.. _learned];
        return record;
    }
}
