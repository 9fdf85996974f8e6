namespace Quarnby;

/// <param name="Car">Number of the car that was hit.</param>
/// <param name="RelativeVelocity">Of the other one as seen from the car, before the impact slowed both.</param>
public readonly record struct TrafficCrash(int Car, TrafficObstacle Obstacle, Collider? Other, Vector3 RelativeVelocity);
