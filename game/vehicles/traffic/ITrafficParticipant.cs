namespace Quarnby;

/// <summary>Someone the city's traffic heeds although it doesn't steer them. Counts while the component is enabled.</summary>
public interface ITrafficParticipant : IAlive
{
    Node Node { get; }

    float GetCurrentSpeedMS();
    Vector3 GetHeading();
    bool AlreadyCollidingWith(IReadOnlyList<Collider> colliders);
}
