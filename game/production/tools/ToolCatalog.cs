namespace Quarnby;

[Pending]
public static class ToolCatalog
{
    public static IReadOnlyList<ToolDef> Tools { get; } =
    [
        new("axe", HarvestToolKind.Axe, ToolTier.Basic, "tools", ResourceType.Oil, "Топор"),
        new("pickaxe", HarvestToolKind.Pickaxe, ToolTier.Basic, "tools", ResourceType.Oil, "Кирка"),
        new("steel_axe", HarvestToolKind.Axe, ToolTier.Steel, "steel_tools", ResourceType.Oil, "Стальной топор"),
        new("steel_pickaxe", HarvestToolKind.Pickaxe, ToolTier.Steel, "steel_tools", ResourceType.Oil, "Стальная кирка"),
        new("chainsaw", HarvestToolKind.Axe, ToolTier.Powered, "chainsaw", ResourceType.Gasoline, "Бензопила"),
        new("jackhammer", HarvestToolKind.Pickaxe, ToolTier.Powered, "jackhammer", ResourceType.Diesel, "Отбойный молоток"),
    ];

    public static ToolDef? Get(string? id) => Tools.FirstOrDefault(tool => tool.id == id);

    public static string Title(ToolDef? def) => def is null ? "" : Loc.GetOr(def.NameKey, def.nameRu);
}
