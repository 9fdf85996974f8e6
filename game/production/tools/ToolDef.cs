/*
 * Describes one tool immutably, deriving its name key from the id, so that "axe" gives
 * "tool_axe_name".
 */
namespace Quarnby;

public sealed class ToolDef(string id, HarvestToolKind kind, ToolTier tier, string bookRecipeId, ResourceType fuel, string nameRu)
{
    public readonly string id = id;
    public readonly HarvestToolKind kind = kind;
    public readonly ToolTier tier = tier;
    public readonly string bookRecipeId = bookRecipeId;

    /// <summary>Crude stands for none.</summary>
    public readonly ResourceType fuel = fuel;
    public readonly string nameRu = nameRu;

    public string NameKey { get; } = $"tool_{id}_name";
    /// <summary>
    /// Both conditions are needed: a lower tier burns nothing whatever its fuel says, nor does a
    /// powered tool with Oil.
    /// </summary>
    public bool UsesFuel => tier == ToolTier.Powered && fuel != ResourceType.Oil;
}
