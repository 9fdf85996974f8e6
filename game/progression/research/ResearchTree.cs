namespace Quarnby;

/// <summary>All that can be researched, what each needs first, and where it stands on the board. The ids are save keys.</summary>
public static partial class ResearchTree
{
    public const string ProductPrefix = "res_",
        RecipePrefix = "rcp_",
        NodeObjectPrefix = "Node_";
    public const float LegendaryTitleX = 0,
        LegendaryTitleY = -430;

    public const string RootId = "research_permit",
        Diesel = "res_Diesel",
        Hfo = "res_HeavyFuelOil",
        Bitumen = "res_Bitumen",
        Lubricants = "res_Lubricants",
        Petrochem = "petrochem",
        AsphaltPlant = "asphalt_plant",
        Quarry = "quarry_permit",
        Crusher = "heavy_stone",
        Mine = "mine_permit",
        Smelter = "heavy_metal",
        Forge = "forge",
        Logging = "logging_permit",
        Sawmill = "heavy_wood",
        Joinery = "joinery";

    public static readonly string[] NoRequires = [];

    // A row: what it is, its parent, x, y, and what else it needs.
    public static readonly ResearchTreeNode[] Nodes =
    [
        Root(),
        Product(ResourceType.Diesel, RootId, -202, 131),
        Product(ResourceType.HeavyFuelOil, Diesel, -382, 248),
        Product(ResourceType.Bitumen, Hfo, -565, 366),
        Product(ResourceType.Lubricants, Bitumen, -746, 483),
        Unlock(Petrochem, ProfessionType.Oil, RootId, -344, -8),
        Unlock(AsphaltPlant, ProfessionType.Oil, Bitumen, -344, 536, Quarry),
        Recipe("fuel_canister", Petrochem, -536, -128),
        Recipe("casing", "rcp_fuel_canister", -739, -179),
        Recipe("candles", Petrochem, -528, 109, Hfo),
        Recipe("fertilizer", "rcp_candles", -723, 19),
        Recipe("grease", Lubricants, -854, 315, Petrochem),
        Recipe("hose", Lubricants, -637, 651, Petrochem),
        Recipe("asphalt", AsphaltPlant, -176, 680),
        Recipe("repair_kit", Lubricants, -816, 776, Petrochem, Forge),
        Recipe("small_engine", Lubricants, -941, 611, "rcp_gears"),
        Unlock(Mine, ProfessionType.Mine, RootId, 202, 131),
        Unlock(Smelter, ProfessionType.Mine, Mine, 390, 253),
        Unlock(Forge, ProfessionType.Mine, Smelter, 592, 384),
        Unlock(Quarry, ProfessionType.Mine, RootId, 328, 3),
        Unlock(Crusher, ProfessionType.Mine, Quarry, 560, 22),
        Recipe("concrete_block", AsphaltPlant, -128, 464),
        Recipe("pipes", Forge, 595, 614),
        Recipe("gears", "rcp_pipes", 778, 744),
        Recipe("tin_plate", "rcp_gears", 966, 866),
        Recipe("nails", Forge, 803, 291),
        Recipe("saw_chain", "rcp_nails", 995, 408),
        Recipe("tools", Forge, 794, 515),
        Recipe("steel", "rcp_tools", 995, 645, "rcp_charcoal"),
        Recipe("steel_tools", "rcp_steel", 1197, 776, "rcp_handle"),
        Unlock(Logging, ProfessionType.Wood, RootId, 202, -131),
        Unlock(Sawmill, ProfessionType.Wood, Logging, 390, -253),
        Unlock(Joinery, ProfessionType.Wood, Sawmill, 592, -384),
        Recipe("charcoal", Joinery, 686, -178),
        Recipe("crate", Joinery, 842, -307, "rcp_nails"),
        Recipe("frame", "rcp_crate", 1048, -432),
        Recipe("handle", Joinery, 794, -515),
        Recipe("planed_board", "rcp_handle", 995, -645),
        Recipe("log_cabin", "rcp_planed_board", 1197, -776, "rcp_concrete_block", "rcp_pipes"),
        Recipe("stool", Joinery, 624, -643),
        Recipe("table", "rcp_stool", 821, -781, "rcp_nails"),
        Recipe("furniture_set", "rcp_table", 1018, -918, "rcp_planed_board"),
        Legendary("turbo_pump", -240, -610, "rcp_small_engine", "rcp_pipes", "rcp_hose"),
        Legendary("jackhammer", 0, -610, "rcp_small_engine", "rcp_gears", "rcp_handle"),
        Legendary("chainsaw", 240, -610, "rcp_small_engine", "rcp_saw_chain", "rcp_casing"),
    ];

    private static readonly Dictionary<string, int> s_index = Nodes
        .Index()
        .DistinctBy(static at => at.Item.id)
        .ToDictionary(static at => at.Item.id, static at => at.Index);

    public static string ProductId(ResourceType product) => ProductPrefix + product;

    public static string RecipeNodeId(string recipeId) => RecipePrefix + recipeId;

    public static int IndexOf(string? nodeId) => nodeId is null ? -1 : s_index.GetValueOrDefault(nodeId, -1);

    public static ResearchTreeNode? Get(string? nodeId) => Nodes.ElementAtOrDefault(IndexOf(nodeId));

    public static bool IsLegendaryRecipe(string? recipeId) =>
        !string.IsNullOrEmpty(recipeId) && Get(RecipeNodeId(recipeId)) is { legendary: true };

    /// <summary>"Node_rcp_gears (2)" gives "rcp_gears".</summary>
    public static string? IdFromObjectName(string? objectName) =>
        objectName?.StartsWith(NodeObjectPrefix, StringComparison.Ordinal) == true
        && objectName[NodeObjectPrefix.Length..].Split(' ')[0] is { Length: > 0 } id
            ? id
            : null;

    public static bool DependsOn(ResearchTreeNode node, string id) => node.parentId == id || node.requires.Contains(id);

    private static ResearchTreeNode Root() => new(RootId, ResearchNodeKind.Root, ProfessionType.Oil, null, null, default, null, 0, 0);

    private static ResearchTreeNode Product(ResourceType product, string parentId, float x, float y, params string[] requires) =>
        new(ProductId(product), ResearchNodeKind.Product, ProfessionType.Oil, parentId, requires, product, null, x, y);

    private static ResearchTreeNode Unlock(
        string unlockId,
        ProfessionType branch,
        string parentId,
        float x,
        float y,
        params string[] requires
    ) => new(unlockId, ResearchNodeKind.Unlock, branch, parentId, requires, default, unlockId, x, y);

    private static ResearchTreeNode Recipe(string recipeId, string parentId, float x, float y, params string[] requires) =>
        new(RecipeNodeId(recipeId), ResearchNodeKind.Recipe, BranchOf(recipeId), parentId, requires, default, null, x, y, recipeId);

    private static ResearchTreeNode Legendary(string recipeId, float x, float y, params string[] requires) =>
        new(
            RecipeNodeId(recipeId),
            ResearchNodeKind.Recipe,
            BranchOf(recipeId),
            null,
            requires,
            default,
            null,
            x,
            y,
            recipeId,
            legendary: true
        );

    private static ProfessionType BranchOf(string recipeId) => RecipeCatalog.Get(recipeId)?.profession ?? ProfessionType.Oil;
}
