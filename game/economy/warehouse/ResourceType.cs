namespace Quarnby;

/// <summary>Every countable good. Saves hold the numbers, so they never change.</summary>
public enum ResourceType
{
    Oil = 0,
    Wood = 1,
    Stone = 2,
    Metal = 3,

    Gasoline = 4,
    Diesel = 5,
    HeavyFuelOil = 6,
    Bitumen = 7,
    Lubricants = 8,

    Log = 9,
    Boulder = 10,
    Ore = 11,

    // Imported for the city hall; they never enter the warehouse.
    Beer = 12,
    Perfume = 13,
    Clothes = 14,
    Fruits = 15,
    Medicine = 16,
    Grain = 17,

    /// <summary>No longer in the game; old saves may name it.</summary>
    GoldOre = 18,

    // Made in workstations and the mini factory.
    Plastic = 19,
    Fertilizer = 20,
    Grease = 21,
    Candles = 22,
    Casing = 23,
    Hose = 24,
    Asphalt = 25,
    SmallEngine = 26,
    RepairKit = 27,
    Pipes = 28,
    Nails = 29,
    ConcreteBlock = 30,
    Gears = 31,
    SawChain = 32,
    TinPlate = 33,
    Steel = 34,
    Stool = 35,
    Handle = 36,
    Charcoal = 37,
    Crate = 38,
    PlanedBoard = 39,
    Table = 40,
    Frame = 41,
    LogCabin = 42,
    FurnitureSet = 43,
    TurboPump = 44,
}
