using static Quarnby.NewsCategory;
using static Quarnby.NewsImportance;
using static Quarnby.SystemUnlockManager;

namespace Quarnby;

// The city's orders and levels, and the two rewards that the player has to fetch elsewhere.
public sealed partial class NewsIntegrationBootstrap
{
    private bool _cityRewardsCheckPending;

    private void ListenToCity(Subscriptions events)
    {
        var city = CityDevelopmentManager.Instance;
        events.Listen(city?.OnCityLevelUp, CityGrew);
        events.Listen(city?.OnOrderCompleted, OrderDone);
        events.Listen(city?.OnStateChanged, CityChanged);
        events.Listen(SystemUnlockManager.Instance?.OnSystemUnlocked, Unlocked);
        _cityRewardsCheckPending = true;
    }

    private void CityGrew(int level)
    {
        var body = Loc.GetOr("news_city_level_body", "Город достиг уровня {0}", level);
        Post(World, High, "rig", Loc.GetOr("news_city_level_title", "Город вырос!"), body);
    }

    private void OrderDone(CityDevelopmentManager.CityOrder order)
    {
        var body = Loc.GetOr("news_city_order_body_v2", "Очки развития города: +{0}", order.PointsReward);
        Post(Self, Normal, "mission", Loc.GetOr("news_city_order_title", "Заказ выполнен"), body);
    }

    private void CityChanged() => _cityRewardsCheckPending = true;

    private void Unlocked(string id) => _cityRewardsCheckPending |= id is CityStaff or CityTruck;

    private void CheckCityRewards()
    {
        if (!_cityRewardsCheckPending)
            return;
        _cityRewardsCheckPending = false;
        if (IsUnannounced(CityStaff) && StaffManager.Instance?.HasDriverCandidateFor(CityStaff) == true)
        {
            var body = Loc.GetOr("news_city_reward_staff_body", "В найме появился уникальный водитель — самый быстрый в городе.");
            Announce(CityStaff, CityStaffLevel, "staff", body);
        }
        if (IsUnannounced(CityTruck) && CarDealershipTerminal.HasReleasedVehicleFor(CityTruck))
        {
            var body = Loc.GetOr("news_city_reward_truck_body", "У дилера появился эксклюзивный грузовик города.");
            Announce(CityTruck, CityTruckLevel, "vehicle", body);
        }
    }

    private static bool IsUnannounced(string unlockId) =>
        CityDevelopmentManager.Instance is { IsInitialized: true } city
        && SystemUnlockManager.Instance?.IsUnlocked(unlockId) == true
        && !city.IsRewardAnnounced(unlockId);

    private static void Announce(string unlockId, int level, string icon, string body)
    {
        Post(Self, High, icon, Loc.GetOr("news_city_reward_title", "Награда города: ур. {0}", level), body);
        CityDevelopmentManager.Instance?.MarkRewardAnnounced(unlockId);
    }
}
