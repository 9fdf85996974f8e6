namespace Quarnby;

/// <summary>What a card of the passport opens.</summary>
public enum PassportStatTarget
{
    None = 0,
    Shop = 1,
    NetWorth = 2,
    Management = 3,
    Garage = 4,
    Research = 5,
    Missions = 6,
    Contracts = 7,
}
