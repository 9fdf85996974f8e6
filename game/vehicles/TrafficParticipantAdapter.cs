namespace Quarnby;

[Pending]
public sealed class TrafficParticipantAdapter : Component
{
    /// <summary>Lets the city's traffic heed someone on foot or a vehicle.</summary>
    public static void Attach(Node node) { }
}
