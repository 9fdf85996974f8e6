namespace Quarnby;

/// <summary>How a vehicle is steered on a touch screen.</summary>
public enum MobileController
{
    TouchScreen,
    Gyro,
    SteeringWheel,
    Joystick,
}
