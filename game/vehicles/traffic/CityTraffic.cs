namespace Quarnby;

/// <summary>
/// The traffic of the city and its roads around the player. Cars come and go out of sight, as many as the roads nearby
/// can take.
/// </summary>
public sealed partial class CityTraffic : Manager<CityTraffic>
{
    /// <summary>One of its own, for it passes through other players' vehicles.</summary>
    public const string Layer = "Traffic";

    public const int MinDensity = 0,
        MaxDensity = 3;

    private static readonly List<ITrafficParticipant> Participants = [];

    private readonly List<TrafficCar> _cars = [];
    private TrafficRoads? _roads;
    private int _density;

    /// <summary>A car touched something, or something touched it.</summary>
    public static Signal<TrafficCrash> Crashed { get; } = new();

    /// <summary>The car with this number was taken off the roads.</summary>
    public static Signal<int> CarDisabled { get; } = new();

    /// <summary>Templates of the cars, the frequent ones more than once.</summary>
    public Node[] Models = [];
    public Color[] Paints = [];

    /// <summary>True once the roads are known: only then cars can come.</summary>
    public bool IsInitialized => _roads is not null;

    /// <summary>0 none to 3 lively.</summary>
    public int Density
    {
        get => _density;
        set => _density = Math.Clamp(value, MinDensity, MaxDensity);
    }

    /// <summary>All that there ever were, also those that wait unseen for their next turn.</summary>
    public IReadOnlyList<TrafficCar> Cars => _cars;

    internal TrafficRoads Roads => _roads!;
    internal static List<ITrafficParticipant> Heeded => Participants;

    protected override void Started()
    {
        if (Resources.Load<RoadNet>("world/lanes") is { } net)
            _roads = new(net);
    }

    protected override void PhysicsStep()
    {
        foreach (var car in _cars)
            if (car is { IsNear: true, Node.IsActive: true })
                car.Drive(Time.Delta);
    }

    protected override void Frame()
    {
        if (_roads is null || Camera.Main is not { } camera)
            return;
        Populate(camera.Node);
        foreach (var car in _cars)
        {
            if (!car.Node.IsActive)
                continue;
            if (!car.IsNear)
                car.Drive(Time.Delta);
            car.Show();
        }
    }

    /// <summary>The car with this number, while it is on the roads.</summary>
    public TrafficCar? CarAt(int index) =>
        index >= 0 && index < _cars.Count && _cars[index] is { IsDestroyed: false, Node.IsActive: true } car ? car : null;

    internal static void Heed(ITrafficParticipant participant) => Participants.Add(participant);

    internal static void Forget(ITrafficParticipant participant) => Participants.Remove(participant);

    internal static void Tell(TrafficCar car, Collision collision)
    {
        var isPlayer = collision.OtherNode.Get<ITrafficParticipant>() is not null;
        Crashed.Raise(
            new TrafficCrash(
                car.Index,
                isPlayer ? TrafficObstacle.Player : TrafficObstacle.Other,
                collision.Other,
                collision.RelativeVelocity
            )
        );
    }

    [AtStart(StartStage.Earliest)]
    private static void Reset()
    {
        Participants.Clear();
    }
}
