using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>Drives badly, and wants to get away again.</summary>
internal sealed class WildDriver : WildPlayer
{
    private const double DrivesFor = 25;
    private const float Thrown = 2,
        Away = 9;

    /// <summary>By which anybody tries to get free.</summary>
    private static readonly Key[][] WaysOut =
    [
        [Key.W],
        [Key.S],
        [Key.W, Key.D],
        [Key.S, Key.A],
    ];

    private readonly RoadNet _roads = Resources.Load<RoadNet>("world/lanes")!;
    private readonly HeightGrid _ground = Resources.Load<HeightGrid>("world/heights")!;
    private readonly Node _vehicle;
    private readonly WildView _view;

    public WildDriver(Stage stage, int seed, string model)
        : base(stage, seed)
    {
        _view = new(Tell);
        var garage = GarageManager.Instance!;
        _vehicle = garage.SpawnIAPVehicleToGarage(garage.GetVehicleData(model))!;
        Stage.Run(1);
        _vehicle.Get<CarEnterExit>()!.EnterCar();
        Stage.Run(2);
    }

    private float AboveGround => _vehicle.Position.Y - _ground.HeightAt(_vehicle.Position.X, _vehicle.Position.Z);

    protected override string Begin()
    {
        var lanes = _roads.Lanes.Where(static lane => lane.Length > 25).ToList();
        var lane = lanes[Dice.Next(lanes.Count)];
        var along = lane.Length * Dice.NextSingle();
        var place = lane.PointAt(along);
        Veltra.Transport(
            _vehicle.Get<Veltra_CarController>()!,
            place + new Vector3(0, 0.4f, 0),
            Maths.Yaw(Maths.HeadingOf(lane.AheadAt(along)))
        );
        Stage.Run(0.5);
        return $"from {place.X:0}, {place.Z:0}";
    }

    protected override void PlayRound()
    {
        for (var end = Time.Now + DrivesFor; Time.Now < end; )
            Hold(0.2 + (2.2 * Dice.NextDouble()), [.. PressAnything()]);
        if (GetsAway())
            return;
        Stage.Press(Key.R);
        Stage.Run(3.5);
        if (!GetsAway())
            Tell("stuck for good", $"at {_vehicle.Position:0}");
    }

    private IEnumerable<Key> PressAnything()
    {
        if (Dice.Next(10) is var pedal and < 9)
            yield return pedal < 8 ? Key.W : Key.S;
        if (Dice.Next(4) is var side and < 2)
            yield return side < 1 ? Key.A : Key.D;
        if (Dice.Next(20) < 1)
            yield return Key.Space;
    }

    private bool GetsAway()
    {
        var from = _vehicle.Position;
        foreach (var keys in WaysOut)
        {
            Hold(6, keys);
            if (Maths.FlatDistance(from, _vehicle.Position) > Away)
                return true;
        }
        return false;
    }

    private void Hold(double seconds, Key[] keys)
    {
        foreach (var key in keys)
            Input.FeedKey(key, down: true);
        for (var end = Time.Now + seconds; Time.Now < end; )
        {
            Stage.RunFrames(1);
            _view.Look();
            if (AboveGround > Thrown)
                Tell("thrown", $"{AboveGround:0.0} m up at {_vehicle.Position:0}");
        }
        foreach (var key in keys)
            Input.FeedKey(key, down: false);
    }
}
