/*
 * Separates the two tool families by which ToolCatalog finds tools, permits and professions.
 */
namespace Quarnby;

public enum HarvestToolKind
{
    Axe,
    Pickaxe,
}
