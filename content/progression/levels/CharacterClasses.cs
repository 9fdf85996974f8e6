namespace Quarnby.Content;

/// <summary>The classes that the player can be, in the order in which the menu shows them.</summary>
internal static class CharacterClasses
{
    public static readonly CharacterData[] All =
    [
        new()
        {
            characterId = "engineer",
            displayName = "Инженер",
            localizationKey = "character_engineer_name",
            bonuses =
            [
                new(CharacterBonusType.OilProductionSpeed, 10),
                new(CharacterBonusType.ConstructionSpeed, 15),
                new(CharacterBonusType.OilSellPrice, -5),
            ],
            partyAuras = [new(CharacterBonusType.ConstructionSpeed, 5)],
        },
        new()
        {
            characterId = "worker",
            displayName = "Рабочий",
            localizationKey = "character_worker_name",
            bonuses = [new(CharacterBonusType.HarvestSpeed, 15), new(CharacterBonusType.RigFuelConsumption, -10)],
            partyAuras = [new(CharacterBonusType.HarvestSpeed, 5)],
        },
        new()
        {
            characterId = "businessman",
            displayName = "Бизнесмен",
            localizationKey = "character_businessman_name",
            bonuses = [new(CharacterBonusType.HireCost, -15), new(CharacterBonusType.ContractMoney, 10)],
            partyAuras = [new(CharacterBonusType.ContractMoney, 5)],
        },
        new()
        {
            characterId = "sheikh",
            displayName = "Шейх",
            localizationKey = "character_sheikh_name",
            bonuses = [new(CharacterBonusType.OilSellPrice, 12), new(CharacterBonusType.ExpGain, 10)],
            partyAuras = [new(CharacterBonusType.ExpGain, 5)],
        },
    ];
}
