/*
 * Orders the groups of resources: Hidden stays last, behind the four that are shown.
 */
namespace Quarnby;

public enum ResourceCategory
{
    Raw,
    Materials,
    Fuel,
    Goods,
    Hidden,
}
