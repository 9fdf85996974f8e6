/*
 * Kinds of building; the catalogue and the slots are searched by them.
 */
namespace Quarnby;

public enum BuildingType
{
    None = 0,
    Warehouse = 1,
    Office = 2,
    Market = 3,
    Refinery = 4,
    ResearchCenter = 5,
    Sawmill = 6,
    StoneCrusher = 7,
    Smelter = 8,
}
