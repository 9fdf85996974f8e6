using static Quarnby.RewardedPointId;

namespace Quarnby;

// The table of the points.
public sealed partial class RewardedPointsManager
{
    /// <summary>Its name for the video service, in analytics and in the live values.</summary>
    public static string GetPlacement(RewardedPointId id) => Describe(id).Placement;

    /// <summary>Its videos a day, before the live values have their say.</summary>
    public static int GetBalanceLimit(RewardedPointId id) => Describe(id).Limit(GameBalanceConfig.Instance);

    private static (string Placement, Func<GameBalanceConfig, int> Limit) Describe(RewardedPointId id) =>
        id switch
        {
            HighDemandCall => ("point_high_demand", b => b.adHighDemandPerDay),
            VehicleRepair => ("point_vehicle_repair", b => b.adVehicleRepairPerDay),
            RigRepair => ("point_rig_repair", b => b.adRigRepairPerDay),
            TimerSkip => ("point_timer_skip", b => b.adTimerSkipPerDay),
            ContractDouble => ("point_contract_double", b => b.adContractDoublePerDay),
            DriverOrders => ("point_driver_orders", b => b.adDriverOrdersPerDay),
            DailyDouble => ("point_daily_double", b => b.adDailyDoublePerDay),
            FuelEmergency => ("point_fuel_emergency", b => b.adFuelEmergencyPerDay),
            AdVehicle => ("point_ad_vehicle", b => b.adVehiclePerDay),
            PetTrial => ("point_pet_trial", b => b.adPetTrialPerDay),
            WarehouseExpand => ("point_warehouse_expand", b => b.adWarehouseExpandPerDay),
            CityOrderReroll => ("point_city_reroll", b => b.adCityRerollPerDay),
            LootCrateSkip => ("point_loot_crate_skip", b => b.adLootCrateSkipPerDay),
            ShopFreeGems => ("point_shop_gems", b => b.adShopGemsPerDay),
            PortInstant => ("point_port_instant", b => b.adPortInstantPerDay),
            OfflineDouble => ("offline_income_x2", b => b.adOfflineDoublePerDay),
            MarketDealBoost => ("market_deal_boost", b => b.adMarketDealBoostPerDay),
            RefineryBoost => ("refinery_yield_boost", b => b.adRefineryBoostPerDay),
            RigService => ("point_rig_service", b => b.adRigServicePerDay),
            RigServiceAll => ("point_rig_service_all", b => b.adRigServiceAllPerDay),
            _ => ("point_unknown", _ => 0),
        };
}
