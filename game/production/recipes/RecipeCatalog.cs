/*
 * Indexes the recipe tables once, in the static constructor, and answers lookups from the result:
 * by id, by the resource made, by line, or by profession and tier. Two arrays indexed by the
 * number of the resource hold its producer and whether it is a part. The rest turns recipes and
 * tiers into text, with the Russian words as the fallback for a missing translation.
 */
namespace Quarnby;

/// <summary>All that the player can learn to make, and how it is put into words.</summary>
public static partial class RecipeCatalog
{
    /// <summary>
    /// Must match the number of RecipeTier values: the refund of old scraps casts the indexes 0 to
    /// 3 to tiers.
    /// </summary>
    public const int TierCount = 4;

    private static readonly RecipeDef[] s_all;
    private static readonly Dictionary<string, RecipeDef> s_byId;
    /// <summary>
    /// Indexed by (int)ResourceType, so the values have to lie between 0 and the count of AllTypes
    /// less one. An output beyond that would throw in the static constructor.
    /// </summary>
    private static readonly RecipeDef?[] s_producers = new RecipeDef?[ResourceCategoryUtil.AllTypes.Count];
    private static readonly bool[] s_partFlags = new bool[ResourceCategoryUtil.AllTypes.Count];

    // Runs after the table of the other file is filled, which a field's initializer couldn't count on.
    static RecipeCatalog()
    {
        s_all = [.. BaseMaterials, .. Recipes];
        // Throws on a duplicate id.
        s_byId = s_all.ToDictionary(static def => def.id);
        // The first recipe for a resource wins. Items are skipped, or the fuel canister would pass
        // for the producer of Oil.
        foreach (var def in s_all.Where(static def => def is { available: true, isItem: false }))
            s_producers[(int)def.output] ??= def;
        foreach (var def in s_all.Where(IsPartDef))
            s_partFlags[(int)def.output] = true;
    }

    public static RecipeDef? Get(string? id) => id is null ? null : s_byId.GetValueOrDefault(id);

    /// <summary>
    /// The cast to uint checks both ends at once: -1 becomes 4294967295, fails the comparison and
    /// gives null.
    /// </summary>
    public static RecipeDef? FindProducer(ResourceType output) => (uint)output < s_producers.Length ? s_producers[(int)output] : null;

    /// <summary>
    /// True for "nails", false for "plastic", null and unknown ids.
    /// </summary>
    public static bool IsBookRecipe(string? id) => Get(id) is { } def && !BaseMaterials.Contains(def);

    public static bool IsPartDef(RecipeDef? def) => def is { isPart: true, isItem: false };

    public static bool IsPart(ResourceType type) => (uint)type < s_partFlags.Length && s_partFlags[(int)type];

    /// <summary>
    /// Adds to the buffer without clearing it, as do the other two Collect methods.
    /// </summary>
    public static void Collect(ProfessionType profession, RecipeTier tier, List<RecipeDef> buffer) =>
        buffer.AddRange(Recipes.Where(def => def.profession == profession && def.tier == tier));

    /// <summary>Base materials come first.</summary>
    public static void CollectByLine(MiniFactoryLine line, List<RecipeDef> buffer) => buffer.AddRange(s_all.Where(def => def.line == line));

    public static void CollectAll(List<RecipeDef> buffer)
    {
        foreach (var line in Enum.GetValues<MiniFactoryLine>())
            CollectByLine(line, buffer);
    }

    public static int Count(ProfessionType profession) => Recipes.Count(def => def.profession == profession);

    public static bool TryLineForOutput(ResourceType output, out MiniFactoryLine line)
    {
        var producer = FindProducer(output);
        // Forge is also what comes out when nothing makes the resource, so the line counts only if
        // the method returns true.
        line = producer?.line ?? MiniFactoryLine.Forge;
        return producer is not null;
    }

    public static string Title(RecipeDef? def) => def is null ? "" : Loc.GetOr(def.TitleKey, def.titleRu);

    public static string Desc(RecipeDef? def) => def is null ? "" : Loc.GetOr(def.DescKey, def.descRu);

    public static string TierKey(RecipeTier tier) => TierText(tier).Key;

    public static string TierRu(RecipeTier tier) => TierText(tier).Russian;

    public static string TierName(RecipeTier tier) => Loc.GetOr(TierKey(tier), TierRu(tier));

    public static string ResourceName(ResourceType type) => ResourceWarehouse.NameOf(type);

    /// <summary>"2 Wood + 5 Nails → 1 Crate"</summary>
    public static string FormatFormula(RecipeDef? def)
    {
        if (def is null)
            return "";
        // The tools recipe ends in its title, without an amount.
        var result = def.isItem || !def.available ? Title(def) : Amount(def.output, def.outputAmount);
        return Formula(def.inputs.Zip(def.inputAmounts), result);
    }

    public static string FormatFormula(WorkstationRecipe? recipe)
    {
        if (recipe is null)
            return "";
        var result = recipe.IsToolOutput
            ? ToolCatalog.Title(ToolCatalog.Get(recipe.outputToolId))
            : Amount(recipe.outputResource, recipe.outputAmount);
        return Formula(recipe.InputLines, result);
    }

    private static string Formula(IEnumerable<(ResourceType Resource, int Amount)> inputs, string result) =>
        $"{string.Join(" + ", inputs.Select(static input => Amount(input.Resource, input.Amount)))} → {result}";

    private static string Amount(ResourceType type, int amount) => Loc.Line($"{amount} {ResourceName(type)}");

    /// <summary>
    /// A value outside the enum also reads as legendary.
    /// </summary>
    private static (string Key, string Russian) TierText(RecipeTier tier) =>
        tier switch
        {
            RecipeTier.Simple => ("recipe_tier_simple", "простой"),
            RecipeTier.Craft => ("recipe_tier_craft", "ремесленный"),
            RecipeTier.Master => ("recipe_tier_master", "мастерский"),
            _ => ("recipe_tier_legendary", "легендарный"),
        };
}
