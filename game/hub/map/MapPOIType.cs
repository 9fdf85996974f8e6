namespace Quarnby;

public enum MapPOIType
{
    OilRig = 0,
    Refinery = 1,
    FuelStation = 2,
    CarDealership = 3,
    PlayerBase = 4,
    Market = 5,
    Office = 6,
    Warehouse = 7,
    DrillingSite = 8,
    ResourceTrader = 9,
    MissionTarget = 10,
    FtueTarget = 11,
    ContractNPC = 12,
    Port = 13,
    Vehicle = 14,
    Custom = 99,
}
