namespace Quarnby;

[Pending]
public sealed class PassengerRideController : Manager<PassengerRideController>
{
    public static bool IsRiding => false;
}
