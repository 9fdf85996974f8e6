/*
 * Sorts items into kinds; ItemData turns each into a localized label.
 */
namespace Quarnby;

public enum ItemCategory
{
    Tool = 0,
    Consumable = 1,
    Material = 2,
    Quest = 3,
    Misc = 4,
}
