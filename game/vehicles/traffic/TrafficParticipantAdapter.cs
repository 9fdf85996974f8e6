namespace Quarnby;

/// <summary>Shows the city's traffic someone on foot or a vehicle that the player drives.</summary>
public sealed class TrafficParticipantAdapter : Component, ITrafficParticipant
{
    private Body? _body;
    private Walker? _walker;

    /// <summary>Adds the adapter, unless the traffic heeds this node already.</summary>
    public static void Attach(Node node)
    {
        if (node.Get<ITrafficParticipant>() is null)
            node.Add<TrafficParticipantAdapter>();
    }

    protected override void Created()
    {
        _body = Get<Body>();
        _walker = Get<Walker>();
    }

    protected override void Activated() => CityTraffic.Heed(this);

    protected override void Deactivated() => CityTraffic.Forget(this);

    public float GetCurrentSpeedMS() => (_body.Live?.Velocity ?? _walker.Live?.Velocity ?? Vector3.Zero).Length();

    public Vector3 GetHeading() => Node.Forward;

    public bool AlreadyCollidingWith(IReadOnlyList<Collider> colliders) => false;
}
