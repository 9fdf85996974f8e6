namespace Quarnby;

/// <summary>The lifetime counters, and the boards that rank them. Saves and the server hold the numbers.</summary>
public enum WorldStatKind
{
    OilExtracted = 0,
    BoulderMined = 1,
    LogMined = 2,
    OreMined = 3,
    WoodProduced = 4,
    MetalProduced = 5,
    StoneProduced = 6,
    FuelRefueled = 7,
    OilSold = 8,
    GoldOreMined = 9,
    PortTrips = 10,
    CasinoChipsWon = 11,
}
