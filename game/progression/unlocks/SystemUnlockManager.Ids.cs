namespace Quarnby;

// The ids. Saves and catalogs hold them as they are written here.
public sealed partial class SystemUnlockManager
{
    public const string Passport = "passport";
    public const string Management = "management";
    public const string Contracts = "contracts";
    public const string Missions = "missions";
    public const string ResourceWarehouseApp = "warehouse";
    public const string Region = "region";
    public const string GemShop = "gemshop";
    public const string BarrelWarehouseApp = "barrel_warehouse";
    public const string Market = "market";
    public const string Leaderboard = "leaderboard";
    public const string Port = "port";
    public const string RigTank = "rig_tank";
    public const string Trader = "trader";
    public const string LoggingPermit = "logging_permit";
    public const string QuarryPermit = "quarry_permit";
    public const string MinePermit = "mine_permit";

    /// <summary>Never granted: only old saves have it.</summary>
    public const string LegacyGoldMinePermit = "gold_mine_permit";
    public const string CityStaff = "city_staff";
    public const string CityTruck = "city_truck";
    public const string CityFactory = "city_factory";
    public const string ResearchPermit = "research_permit";
    public const string RefineryAccess = "refinery_access";
    public const string HeavyWood = "heavy_wood";
    public const string HeavyStone = "heavy_stone";
    public const string HeavyMetal = "heavy_metal";
    public const string Petrochem = "petrochem";
    public const string AsphaltPlant = "asphalt_plant";
    public const string Forge = "forge";
    public const string Joinery = "joinery";

    public const int CityStaffLevel = 4;
    public const int CityTruckLevel = 6;
    public const int CityFactoryLevel = 8;

    private static readonly string[] CityRewards = [CityStaff, CityTruck, CityFactory];

    /// <summary>The level of the city that brings it; 0 for what the city doesn't bring.</summary>
    public static int GetCityRewardLevel(string? id) =>
        id switch
        {
            CityStaff => CityStaffLevel,
            CityTruck => CityTruckLevel,
            CityFactory => CityFactoryLevel,
            _ => 0,
        };
}
