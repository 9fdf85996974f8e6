using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>Drives badly along the roads and straight at things, and wants to get away again.</summary>
internal sealed class WildDriver : WildPlayer
{
    /// <summary>All that is sold; what tows also with a trailer, which a plus behind its name stands for.</summary>
    public static readonly string[] Vehicles =
    [
        .. VehicleCatalog.Models.SelectMany(static model =>
            model.Coupling is null ? [model.Name] : (string[])[model.Name, model.Name + "+"]
        ),
    ];

    /// <summary>Seconds on the roads, and at a thing.</summary>
    private const double DrivesFor = 25,
        RamsFor = 5;

    /// <summary>Metres before a thing from which he drives at it, from where he was that count as away, and behind him to a trailer's end.</summary>
    private const float RunUp = 14,
        Away = 9,
        TrailerEnd = 16;

    /// <summary>Metres a second upward that neither the ground nor a spring gives, and metres below the ground.</summary>
    private const float Thrown = 4.5f,
        Fallen = 1.5f;

    private const float Gravity = 9.81f;

    /// <summary>By which anybody tries to get free.</summary>
    private static readonly Key[][] WaysOut =
    [
        [Key.W],
        [Key.S],
        [Key.W, Key.D],
        [Key.S, Key.A],
    ];

    private static readonly double[] FrameRates = [144, 30, 60];
    private static readonly List<Collider> InTheWay = [];

    private readonly List<Lane> _lanes = [.. Resources.Load<RoadNet>("world/lanes")!.Lanes.Where(static lane => lane.Length > 25)];
    private readonly HeightGrid _ground = Resources.Load<HeightGrid>("world/heights")!;
    private readonly List<List<Collider>> _kinds;
    private readonly Veltra_CarController _car;
    private readonly WheelCollider[] _wheels;
    private readonly GameTrailer? _trailer;
    private readonly WildView _view;
    private bool _isOnRoad;
    private float _climb,
        _landing;

    public WildDriver(Stage stage, int seed, string vehicle)
        : base(stage, (seed * Vehicles.Length) + Array.IndexOf(Vehicles, vehicle))
    {
        Scenes.Find<NearbySolids>()!.PutUpAll();
        _view = new(Tell);
        var garage = GarageManager.Instance!;
        var model = garage.GetVehicleData(vehicle.TrimEnd('+'))!;
        _car = garage.SpawnIAPVehicleToGarage(model)!.Get<Veltra_CarController>()!;
        _wheels = [.. _car.Node.GetAllInChildren<WheelCollider>()];
        Stage.Run(1);
        _car.Get<CarEnterExit>()!.EnterCar();
        Stage.Run(2);
        if (vehicle.EndsWith('+'))
        {
            var trailers = TrailerManager.Instance!;
            var trailer = trailers.GetCatalog().Where(one => one.hitchClass == model.hitchClass).MaxBy(static one => one.price);
            _trailer = trailers.GrantTrailer(trailer, "to drive wildly with")!;
            // What has just come stands on its legs for a moment.
            Stage.RunUntil(() => _trailer.AttachTo(_car));
            Stage.RunUntil(() => _car.ConnectedTrailer is not null);
        }
        _kinds =
        [
            .. Scenes
                .FindAll<BoxCollider>()
                .Where(solid => !solid.IsTrigger && solid.Body is null && HeightOf(solid) is > 0.1f and < 3)
                .GroupBy(static solid => solid.Node.Name)
                .OrderBy(static kind => kind.Key)
                .Select(static kind => kind.ToList<Collider>()),
        ];
        Stage.FrameRate = FrameRates[seed % FrameRates.Length];
    }

    protected override string Begin()
    {
        _isOnRoad = Dice.Next(3) < 1;
        var (place, heading, what) = _isOnRoad ? FindRoad() : FindThing();
        Veltra.Transport(_car, place + new Vector3(0, 0.3f, 0), Maths.Yaw(heading));
        // The last round may have bent the two.
        _trailer?.SnapBehind(_car);
        // Distant traffic is nothing that can be touched: it would become a body inside them.
        CityTraffic.Instance!.MakeRoomFor(_car.Node);
        if (_trailer is not null)
            CityTraffic.Instance.MakeRoomFor(_trailer.Node);
        Stage.Run(0.7);
        _climb = _landing = 0;
        if (!_isOnRoad)
        {
            var velocity = _car.Node.Forward * (_car.Engine!.maximumSpeed / 3.6f * (0.1f + (0.9f * Dice.NextSingle())));
            _car.Rigid!.Velocity = velocity;
            _car.ConnectedTrailer?.Rigid?.Velocity = velocity;
        }
        return $"from {place:0} {what}, {_car.Rigid!.Velocity.Length() * 3.6f:0} km/h";
    }

    private (Vector3 Place, float Heading, string What) FindRoad()
    {
        while (true)
        {
            var lane = _lanes[Dice.Next(_lanes.Count)];
            var along = lane.Length * Dice.NextSingle();
            var (place, ahead) = (lane.PointAt(along), lane.AheadAt(along));
            if (IsFree(place, ahead))
                return (place, Maths.HeadingOf(ahead), "along the road");
        }
    }

    /// <summary>There is room for the vehicle and what it tows.</summary>
    private bool IsFree(Vector3 place, Vector3 ahead)
    {
        for (var behind = -4; behind <= (_trailer is null ? 4 : TrailerEnd); behind += 4)
        {
            var centre = place - (ahead * behind) + new Vector3(0, 2.3f, 0);
            Physics.OverlapBox(centre, new(4), Maths.Yaw(Maths.HeadingOf(ahead)), InTheWay);
            if (InTheWay.Exists(static solid => solid is not TerrainCollider))
                return false;
        }
        return true;
    }

    /// <summary>Before something that can be driven at over level ground.</summary>
    private (Vector3 Place, float Heading, string What) FindThing()
    {
        while (true)
        {
            var kind = _kinds[Dice.Next(_kinds.Count)];
            var thing = kind[Dice.Next(kind.Count)];
            var heading = 360 * Dice.NextSingle();
            if (thing.IsDestroyed)
                continue;
            var ahead = Vector3.Transform(Vector3.UnitZ, Maths.Yaw(heading));
            var (centre, size) = (thing.Bounds.Centre, thing.Bounds.Size);
            var place = centre - (ahead * (RunUp + (MathF.Max(size.X, size.Z) / 2)));
            if (!_ground.Contains(place.X, place.Z))
                continue;
            place.Y = _ground.HeightAt(place.X, place.Z);
            if (
                place.Y > 1
                && _ground.NormalAt(place.X, place.Z).Y > 0.98f
                && _ground.NormalAt(centre.X, centre.Z).Y > 0.98f
                && IsFree(place, ahead)
                && Physics.SphereCast(place + new Vector3(0, 1.6f, 0), 1.2f, ahead, out var hit, 2 * RunUp)
                && hit.Collider == thing
            )
                return (place, heading, $"at {thing.Node.Name}");
        }
    }

    private float HeightOf(Collider solid)
    {
        var bounds = solid.Bounds;
        return _ground.Contains(bounds.Centre.X, bounds.Centre.Z)
            ? bounds.Max.Y - _ground.HeightAt(bounds.Centre.X, bounds.Centre.Z)
            : float.NaN;
    }

    protected override void PlayRound()
    {
        if (_isOnRoad)
            for (var end = Time.Now + DrivesFor; Time.Now < end; )
                Hold(0.2 + (2.2 * Dice.NextDouble()), [.. PressAnything()]);
        else
            Hold(RamsFor, Key.W);
        if (GetsAway())
            return;
        var place = _car.Node.Position;
        Stage.Press(Key.R);
        Stage.Run(3.5);
        if (!GetsAway())
            Tell("stuck for good", $"at {place:0}, and after R at {_car.Node.Position:0}");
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
        var from = _car.Node.Position;
        foreach (var keys in WaysOut)
        {
            for (var end = Time.Now + 6; Time.Now < end; )
            {
                Hold(0.5, keys);
                if (Maths.FlatDistance(from, _car.Node.Position) > Away)
                    return true;
            }
        }
        return false;
    }

    protected override void Watch()
    {
        base.Watch();
        _view.Look();
        LookAtWay();
    }

    /// <summary>Who jumps off a hill rises no faster than the ground did before, and who lands or rolls over no faster than a corner came down.</summary>
    private void LookAtWay()
    {
        var velocity = _car.Rigid!.Velocity;
        _climb -= Gravity * Time.Delta;
        _landing -= Gravity * Time.Delta;
        foreach (var wheel in _wheels)
            if (wheel.GetGroundHit(out var hit))
                _climb = MathF.Max(_climb, -Vector3.Dot(velocity with { Y = 0 }, hit.Normal) / hit.Normal.Y);
        var place = _car.Node.Position;
        if (velocity.Y > MathF.Max(MathF.Max(0, _climb) + Thrown, _landing))
            Tell("thrown", $"{velocity.Y:0.0} m/s upward at {place:0}");
        foreach (var wheel in _wheels)
            _landing = MathF.Max(_landing, -_car.Rigid.VelocityAt(wheel.Node.Position).Y);
        if (_ground.Contains(place.X, place.Z) && _ground.HeightAt(place.X, place.Z) - place.Y > Fallen)
            Tell("fallen through the ground", $"at {place:0}");
    }
}
