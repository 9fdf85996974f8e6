namespace Quarnby;

/// <summary>What a car of the traffic ran into.</summary>
public enum TrafficObstacle
{
    Other = 0,
    Player = 1,
}
