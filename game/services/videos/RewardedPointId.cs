namespace Quarnby;

/// <summary>Where the player may watch a video for something.</summary>
public enum RewardedPointId
{
    HighDemandCall = 0,
    VehicleRepair = 1,
    RigRepair = 2,
    TimerSkip = 3,
    ContractDouble = 4,
    DriverOrders = 5,
    DailyDouble = 6,
    FuelEmergency = 7,
    AdVehicle = 8,
    PetTrial = 9,
    WarehouseExpand = 10,
    CityOrderReroll = 11,
    LootCrateSkip = 12,
    ShopFreeGems = 13,
    PortInstant = 14,
    OfflineDouble = 15,
    MarketDealBoost = 16,
    RefineryBoost = 17,
    RigService = 18,
    RigServiceAll = 19,
}
