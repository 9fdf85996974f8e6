namespace Quarnby;

/// <summary>What the bonuses of characters, parties, items and talents change. Saves hold the numbers.</summary>
public enum CharacterBonusType
{
    ConstructionSpeed = 0,
    ConstructionCost = 1,
    OilProductionSpeed = 2,
    OilSellPrice = 3,
    HireCost = 4,
    CompanyRegistrationCost = 5,
    RigFuelConsumption = 6,
    HarvestSpeed = 7,
    ContractMoney = 8,
    ExpGain = 9,
}
