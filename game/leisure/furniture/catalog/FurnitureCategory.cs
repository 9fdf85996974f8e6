/*
 * Groups the catalog's pieces; the values index its lists and number the panel's tabs.
 */
namespace Quarnby;

public enum FurnitureCategory
{
    Living = 0,
    Bedroom = 1,
    Kitchen = 2,
    Bathroom = 3,
    Decor = 4,
    Plants = 5,
    Tech = 6,
    Premium = 7,
}
