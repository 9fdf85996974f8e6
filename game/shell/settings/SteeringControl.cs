namespace Quarnby;

/// <summary>How vehicles are steered on a touch screen.</summary>
public enum SteeringControl
{
    Arrows,
    Tilt,
    Wheel,
}
