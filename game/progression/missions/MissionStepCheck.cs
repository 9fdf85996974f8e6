namespace Quarnby;

/// <summary>What a step looks at in the world.</summary>
public enum MissionStepCheck
{
    Main = 0,
    Unlock = 1,
    CompanyRegistered = 2,
    Building = 3,
    Staff = 4,
    DriverWithVehicle = 5,
    Orders = 6,
    PlayerLevel = 7,
    CargoUnits = 8,
    ContractActive = 9,
    ResearchStarted = 10,
    RefineryLoaded = 11,
    Harvested = 12,
    OwnTractor = 13,
    CityOrderAccepted = 14,
    CityImportOrdered = 15,
    CityGoodsInCargo = 16,
}
