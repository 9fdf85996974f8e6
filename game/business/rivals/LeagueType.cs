namespace Quarnby;

/// <summary>From the lowest to the top.</summary>
public enum LeagueType
{
    GarageStartups = 0,
    RegionalPlayers = 1,
    Quarnbyes = 2,
}
