/*
 * Words and prices for the next level, shared by the cards so that they read alike. ShowUpgrade
 * fetches the resources for a level and passes them to Show, or puts the maximum label in the row
 * when no level is left.
 */
namespace Quarnby;

/// <summary>What the cards of house, garage and buildings say of the next step.</summary>
internal static class LevelPrice
{
    public static string Max => Loc.GetOr("mgmt_upgrade_max", "МАКС");

    public static string LevelText(int level) => Loc.GetOr("mgmt_level", "УРОВЕНЬ {0}", level);

    /// <summary>
    /// Begin has to come before the amounts, as it opens the row that they are added to.
    /// </summary>
    public static void Show(CostChipsRowUI chips, int money, int wood, int stone, int metal)
    {
        chips.Begin();
        chips.SetMoney(money);
        chips.AddResource(ResourceType.Wood, wood);
        chips.AddResource(ResourceType.Stone, stone);
        chips.AddResource(ResourceType.Metal, metal);
    }

    public static void ShowUpgrade(CostChipsRowUI chips, BuildingLevelManager levels, int level, int money)
    {
        levels.GetUpgradeResourceCost(level, out var wood, out var stone, out var metal);
        // Level is the present one, not the one for sale: with a MaxLevel of 5, a building at 4
        // still shows a price and one at 5 shows the label.
        if (level < levels.MaxLevel)
            Show(chips, money, wood, stone, metal);
        else
            chips.ShowMessage(Max);
    }
}
