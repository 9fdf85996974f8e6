namespace Quarnby;

/// <summary>
/// Where the driving camera is: behind the vehicle, on its hood, at a wheel, beside the road, circling, above, or behind
/// a trailer.
/// </summary>
public enum CameraMode
{
    TPS,
    FPS,
    WHEEL,
    FIXED,
    CINEMATIC,
    TOP,
    TRUCKTRAILER,
}
