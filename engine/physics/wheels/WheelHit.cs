namespace Quarnby.Engine;

/// <summary>How a wheel stands on the ground.</summary>
/// <param name="Force">Load on the tyre in newtons.</param>
/// <param name="ForwardSlip">Above 0 the tread is faster than the ground, as when spinning; below 0 it is braked.</param>
/// <param name="SidewaysSlip">Above 0 the wheel slides to its own right.</param>
public readonly record struct WheelHit(
    Collider Collider,
    Vector3 Point,
    Vector3 Normal,
    Vector3 Forward,
    Vector3 Sideways,
    float Force,
    float ForwardSlip,
    float SidewaysSlip
);
