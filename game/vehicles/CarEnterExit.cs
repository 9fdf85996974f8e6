namespace Quarnby;

[Pending]
public sealed class CarEnterExit : Component
{
    /// <summary>The vehicle that the player sits in, or none.</summary>
    public static CarEnterExit? CurrentDrivenCar => null;

    public Veltra_CarController? carController;
}
