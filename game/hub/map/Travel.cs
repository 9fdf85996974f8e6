namespace Quarnby;

/// <summary>How somebody gets about: it decides which way is the best.</summary>
/// <param name="Ahead">Where a moving vehicle is heading; zero for one that stands.</param>
public readonly record struct Travel(bool IsOnFoot, Vector3 Ahead = default)
{
    private const float SlowestMoving = 2;

    public static Travel OfPlayer =>
        CarEnterExit.CurrentDrivenCar is not { } car ? new(IsOnFoot: true)
        : car.Get<Body>()?.Velocity is { } velocity && velocity.Length() > SlowestMoving ? new(IsOnFoot: false, velocity)
        : new(IsOnFoot: false);
}
