/*
 * Works out where levels begin and how far points lead toward the next, and words the rewards for
 * the windows that show them. Threshold is the base for spans and progress, and the manager's
 * NextLevelPoints and LevelProgressAt rest on it too. Amounts come from the balance at each call,
 * but Describe and Short tie rewards to literal level numbers: moving a reward to another level
 * means changing both, along with the constants that AppendActiveBonuses uses.
 */
using System.Text;
using static Quarnby.CityDevelopmentManager;
using static Quarnby.SystemUnlockManager;

namespace Quarnby;

/// <summary>Where the city's levels begin, and what is said of their rewards.</summary>
public static class CityRewardTexts
{
    private static GameBalanceConfig Balance => GameBalanceConfig.Instance;
    private static bool IsTruckSold => CarDealershipTerminal.HasReleasedVehicleFor(CityTruck);

    /// <summary>The points at which a level begins; −1 beyond the highest.</summary>
    public static int Threshold(int level) =>
        level < 2 ? 0
        : level - 2 < Balance.cityLevelPoints.Length ? Balance.cityLevelPoints[level - 2]
        : -1;

    /// <summary>The points from the start of the level before up to this one.</summary>
    public static int SpanToward(int level) => Math.Max(1, Threshold(level) - Threshold(level - 1));

    /// <summary>
    /// The level is the one being approached, not the present one. With thresholds of 100 and 300,
    /// 150 points toward level 3 are 50 of 200, so 0.25. The cast keeps the division from being
    /// done in whole numbers, and SpanToward is at least 1, so it can't divide by zero.
    /// </summary>
    public static float ProgressToward(int level, int points) => Maths.Clamp01((float)(points - Threshold(level - 1)) / SpanToward(level));

    /// <param name="orderPoints">What an order is worth, to tell how many more it takes; 0 leaves that out.</param>
    public static string ToNextLevel(CityDevelopmentManager city, int orderPoints = 0)
    {
        // Has to come first: at the highest level NextLevelPoints is −1 and the difference below
        // would mean nothing.
        if (city.IsAtMaxLevel)
            return Loc.GetOr("city_hall_max", "Максимальный уровень — все награды получены");
        // At least 1 is left here, because Level stops at the first threshold that the points
        // don't reach.
        var (next, left) = (city.Level + 1, city.NextLevelPoints - city.Points);
        if (orderPoints < 1)
            return Loc.GetOr("city_hall_to_next_plain", "До ур. {0}: {1:N0} очк.", next, left);
        // Rounded up, as a part of an order can't be delivered: 250 points left at 100 each take 3
        // orders.
        var orders = (int)Math.Ceiling((double)left / orderPoints);
        return Loc.GetOr("city_hall_to_next", "До ур. {0}: {1:N0} очк. · заказов ≈ {2}", next, left, orders);
    }

    /// <summary>What the last level opens isn't built yet.</summary>
    public static bool HasReward(int level) => level < SystemUnlockManager.CityFactoryLevel;

    /// <summary>
    /// The guarded arm for level 6 must stay above the plain one, which would otherwise catch both
    /// cases. Levels without a text, such as 1, give a dash.
    /// </summary>
    public static string Describe(int level) =>
        level switch
        {
            2 => Loc.GetOr(
                "city_reward_l2_v2",
                "${0:N0} + скидка {1}% на заказы импорта",
                Balance.cityRewardL2Money,
                Balance.cityGoodDiscountPct
            ),
            3 => Loc.GetOr("city_reward_l3", "{0} орд. + реролл заказа 1/день", Balance.cityRewardL3Orders),
            4 => Loc.GetOr("city_reward_l4", "Уникальный сотрудник в найме"),
            5 => Loc.GetOr("city_reward_l5", "+{0}% к цене продажи нефти", Balance.cityOilBonusPct),
            6 when IsTruckSold => Loc.GetOr("city_reward_l6", "Эксклюзивный грузовик у дилера"),
            6 => Loc.GetOr("city_reward_l6_soon", "Эксклюзивный грузовик у дилера (скоро)"),
            7 => Loc.GetOr("city_reward_l7_v2", "Второй слот доставки импорта бесплатно"),
            8 => Loc.GetOr("city_reward_l8", "Завод (скоро)"),
            _ => "—",
        };

    /// <summary>
    /// Unlike Describe, it gives an empty string for a level without a text.
    /// </summary>
    public static string Short(int level) =>
        level switch
        {
            2 => Loc.GetOr("city_reward_short_l2", "Деньги + скидка"),
            3 => Loc.GetOr("city_reward_short_l3", "Ордера + реролл"),
            4 => Loc.GetOr("city_reward_short_l4", "Водитель"),
            5 => Loc.GetOr("city_reward_short_l5", "Нефть +{0}%", Balance.cityOilBonusPct),
            6 => Loc.GetOr("city_reward_short_l6", "Грузовик"),
            7 => Loc.GetOr("city_reward_short_l7", "2-й слот"),
            8 => Loc.GetOr("city_reward_short_l8", "Завод"),
            _ => "",
        };

    /// <summary>Returns how many are in force at this level.</summary>
    public static int AppendActiveBonuses(StringBuilder text, int level)
    {
        var count = 0;
        Add(DiscountLevel, Loc.GetOr("city3_bonus_discount", "скидка {0}% на импорт", Balance.cityGoodDiscountPct));
        Add(RerollLevel, Loc.GetOr("city3_bonus_reroll", "другие заказы 1/день"));
        Add(CityStaffLevel, Loc.GetOr("city3_bonus_driver", "водитель в найме"));
        Add(OilBonusLevel, Loc.GetOr("city3_bonus_oil", "нефть +{0}%", Balance.cityOilBonusPct));
        // Left out altogether until the truck can be bought, where Describe announces it as coming
        // soon.
        if (IsTruckSold)
            Add(CityTruckLevel, Loc.GetOr("city3_bonus_truck", "грузовик у дилера"));
        Add(SecondShipLevel, Loc.GetOr("city3_bonus_slot", "второй слот доставки"));
        return count;

        // Shares the text, the level and the count with the method around it; the order of the
        // calls is the order in the text.
        void Add(int fromLevel, string bonus)
        {
            // The count is compared before it grows, so the first bonus gets no separator and each
            // later one does. Text already in the builder isn't separated from the first bonus.
            if (level >= fromLevel)
                text.Append(count++ > 0 ? " · " : "").Append(bonus);
        }
    }
}
