namespace Quarnby;

/// <summary>How far each of a vehicle's controls is pressed or turned.</summary>
internal struct Veltra_Controls
{
    public float throttle,
        brake,
        steer,
        handbrake,
        clutch,
        nos;
}
