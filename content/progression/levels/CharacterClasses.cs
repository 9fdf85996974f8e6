/*
 * Keeps the playable classes as one static table, which AddManager hands whole to a
 * CharacterBonusManager and Figures turns into one human model per class. The characterId is also
 * the body name that PersonLook takes, so an id needs a matching body. Portraits are delegates:
 * building the table makes no picture, and PortraitOf runs when a delegate is called.
 */
namespace Quarnby.Content;

/// <summary>The classes that the player can be, in the order in which the menu shows them.</summary>
internal static class CharacterClasses
{
    /// <summary>
    /// The sign of a bonus gives its direction, not whether it helps: HireCost at -15 is a gain,
    /// while the engineer's OilSellPrice at -5 is a drawback. Each party aura here is one of the
    /// class's own bonus types at 5.
    /// </summary>
    public static readonly CharacterData[] All =
    [
        new()
        {
            characterId = "engineer",
            displayName = "Инженер",
            localizationKey = "character_engineer_name",
            portrait = static () => PortraitOf("engineer"),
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
            portrait = static () => PortraitOf("worker"),
            bonuses = [new(CharacterBonusType.HarvestSpeed, 15), new(CharacterBonusType.RigFuelConsumption, -10)],
            partyAuras = [new(CharacterBonusType.HarvestSpeed, 5)],
        },
        new()
        {
            characterId = "businessman",
            displayName = "Бизнесмен",
            localizationKey = "character_businessman_name",
            portrait = static () => PortraitOf("businessman"),
            bonuses = [new(CharacterBonusType.HireCost, -15), new(CharacterBonusType.ContractMoney, 10)],
            partyAuras = [new(CharacterBonusType.ContractMoney, 5)],
        },
        new()
        {
            characterId = "sheikh",
            displayName = "Шейх",
            localizationKey = "character_sheikh_name",
            portrait = static () => PortraitOf("sheikh"),
            bonuses = [new(CharacterBonusType.OilSellPrice, 12), new(CharacterBonusType.ExpGain, 10)],
            partyAuras = [new(CharacterBonusType.ExpGain, 5)],
        },
    ];

    /// <summary>
    /// The query is lazy, so each walk through it asks ModelOf again.
    /// </summary>
    public static IEnumerable<Model> Figures => All.Select(static c => FigureKinds.Human.ModelOf(new(c.characterId)));

    /// <summary>It lives on when the scene goes.</summary>
    [JoinsGame]
    public static void AddManager(Scene scene)
    {
        // The manager outlives its scene, so without this check the next scene would add a second
        // one.
        if (CharacterBonusManager.Instance is null)
            scene.Add("CharacterBonusManager").Add<CharacterBonusManager>(static c => c.allCharacters = All);
    }

    private static Sprite PortraitOf(string body) => Pictures.Of(FigureKinds.Human, new PersonLook(body), Photo.Portrait);
}
