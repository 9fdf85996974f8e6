/*
 * Holds the fixed table of tools and answers questions about them by id, kind or tier. Lookups
 * scan the table and give null when nothing fits. Durability and the speed of the higher tiers are
 * read from the balance config at each call, while names pair a localization key with a Russian
 * text.
 */
namespace Quarnby;

/// <summary>The six tools, and what follows from a tool's kind and tier.</summary>
public static class ToolCatalog
{
    /// <summary>
    /// Must be kept equal to the number of HarvestToolKind values by hand.
    /// </summary>
    public const int KindCount = 2;

    /// <summary>
    /// Each kind has one tool per tier, so Of finds a single match. Oil in the fuel column marks a
    /// tool that burns nothing, as ToolDef.UsesFuel reads it.
    /// </summary>
    public static IReadOnlyList<ToolDef> Tools { get; } =
    [
        new("axe", HarvestToolKind.Axe, ToolTier.Basic, "tools", ResourceType.Oil, "Топор"),
        new("pickaxe", HarvestToolKind.Pickaxe, ToolTier.Basic, "tools", ResourceType.Oil, "Кирка"),
        new("steel_axe", HarvestToolKind.Axe, ToolTier.Steel, "steel_tools", ResourceType.Oil, "Стальной топор"),
        new("steel_pickaxe", HarvestToolKind.Pickaxe, ToolTier.Steel, "steel_tools", ResourceType.Oil, "Стальная кирка"),
        new("chainsaw", HarvestToolKind.Axe, ToolTier.Powered, "chainsaw", ResourceType.Gasoline, "Бензопила"),
        new("jackhammer", HarvestToolKind.Pickaxe, ToolTier.Powered, "jackhammer", ResourceType.Diesel, "Отбойный молоток"),
    ];

    private static GameBalanceConfig Balance => GameBalanceConfig.Instance;

    /// <summary>
    /// A null or unknown id gives null, since no tool has a null id.
    /// </summary>
    public static ToolDef? Get(string? id) => Tools.FirstOrDefault(tool => tool.id == id);

    public static ToolDef? Basic(HarvestToolKind kind) => Of(kind, ToolTier.Basic);

    public static ToolDef? Of(HarvestToolKind kind, ToolTier tier) => Tools.FirstOrDefault(tool => tool.kind == kind && tool.tier == tier);

    /// <summary>
    /// Adds one to the numeric tier, so the order of the ToolTier values decides the upgrade path.
    /// Where no tool has the resulting tier, the result is null.
    /// </summary>
    public static ToolDef? Next(ToolDef? def) => def is null ? null : Of(def.kind, def.tier + 1);

    /// <summary>
    /// A tier without a case of its own gets the basic durability, and likewise the basic speed,
    /// key and name in the methods below.
    /// </summary>
    public static int MaxDurability(ToolTier tier) =>
        tier switch
        {
            ToolTier.Powered => Balance.toolPoweredDurability,
            ToolTier.Steel => Balance.toolSteelDurability,
            _ => Balance.toolBasicDurability,
        };

    public static float SpeedMult(ToolTier tier) =>
        tier switch
        {
            ToolTier.Powered => Balance.toolPoweredSpeedMult,
            ToolTier.Steel => Balance.toolSteelSpeedMult,
            _ => 1,
        };

    public static string Title(ToolDef? def) => def is null ? "" : Loc.GetOr(def.NameKey, def.nameRu);

    /// <summary>
    /// Whatever isn't a pickaxe is treated as an axe here, in KindRu and in ProfessionOf.
    /// IsKindPermitted tests the other way round, so a third kind would need a case in each of
    /// them.
    /// </summary>
    public static string KindKey(HarvestToolKind kind) => kind == HarvestToolKind.Pickaxe ? "tool_kind_pickaxe" : "tool_kind_axe";

    public static string KindRu(HarvestToolKind kind) => kind == HarvestToolKind.Pickaxe ? "Кирка" : "Топор";

    public static string KindName(HarvestToolKind kind) => Loc.GetOr(KindKey(kind), KindRu(kind));

    public static string TierKey(ToolTier tier) =>
        tier switch
        {
            ToolTier.Steel => "tool_tier_steel",
            ToolTier.Powered => "tool_tier_powered",
            _ => "tool_tier_basic",
        };

    public static string TierRu(ToolTier tier) =>
        tier switch
        {
            ToolTier.Steel => "стальной",
            ToolTier.Powered => "техника",
            _ => "обычный",
        };

    public static string TierName(ToolTier tier) => Loc.GetOr(TierKey(tier), TierRu(tier));

    /// <summary>Whether the player holds a permit for some work that this kind does.</summary>
    public static bool IsKindPermitted(HarvestToolKind kind) =>
        kind == HarvestToolKind.Axe
            ? SystemUnlockManager.IsGateOpen(SystemUnlockManager.LoggingPermit)
            : SystemUnlockManager.IsGateOpen(SystemUnlockManager.QuarryPermit)
                || SystemUnlockManager.IsGateOpen(SystemUnlockManager.MinePermit);

    /// <summary>
    /// One profession per kind, though a pickaxe is permitted by either the quarry or the mine
    /// permit.
    /// </summary>
    public static ProfessionType ProfessionOf(HarvestToolKind kind) =>
        kind == HarvestToolKind.Pickaxe ? ProfessionType.Mine : ProfessionType.Wood;
}
