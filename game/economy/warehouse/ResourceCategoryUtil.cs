/*
 * Sorts resources into the categories of the warehouse's window and gives each category its title,
 * by fixed lists first and then by the lookups of ResourceTypeUtil.
 */
namespace Quarnby;

public static class ResourceCategoryUtil
{
    /// <summary>The first categories have a section or tab of their own; the hidden one never does.</summary>
    public const int VisibleCategoryCount = 4;

    /// <summary>
    /// Sorted by number. The numbers run from 0 to 44 without a gap, so the warehouse can use the
    /// count as the length of its array.
    /// </summary>
    public static IReadOnlyList<ResourceType> AllTypes { get; } = Enum.GetValues<ResourceType>();

    /// <summary>
    /// The first arm that fits wins. Nails, which no list claims, falls through to Goods; so does a
    /// newly added resource unless an arm above catches it.
    /// </summary>
    public static ResourceCategory GetCategory(ResourceType type) =>
        type switch
        {
            ResourceType.Oil or ResourceType.Log or ResourceType.Boulder or ResourceType.Ore => ResourceCategory.Raw,
            ResourceType.Wood or ResourceType.Stone or ResourceType.Metal => ResourceCategory.Materials,
            _ when ResourceTypeUtil.IsRefineryProduct(type) => ResourceCategory.Fuel,
            _ when ResourceTypeUtil.IsCityGood(type) || ResourceTypeUtil.IsRemoved(type) => ResourceCategory.Hidden,
            _ => ResourceCategory.Goods,
        };

    /// <summary>Shown even when the player holds none.</summary>
    public static bool AlwaysVisible(ResourceType type) => type is >= ResourceType.Oil and <= ResourceType.Metal;

    public static string GetCategoryTitle(ResourceCategory category) =>
        category switch
        {
            ResourceCategory.Raw => Loc.GetOr("wh_cat_raw", "Сырьё"),
            ResourceCategory.Materials => Loc.GetOr("wh_cat_materials", "Стройматериалы"),
            ResourceCategory.Fuel => Loc.GetOr("wh_cat_fuel", "Нефтепродукты"),
            ResourceCategory.Goods => Loc.GetOr("wh_cat_goods", "Товары"),
            _ => "",
        };
}
