/*
 * Sets down vehicles, some with a trailer or barrels, at random spots on and around crossings,
 * lets the city's traffic run past them for 240 seconds and tells what goes wrong. The constructor
 * creates the load once, and Begin moves the same things to a new spot. PlayRound then looks at
 * them and at the cars second by second, while crashes arrive on their own through the event that
 * Hear has joined.
 */
using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>Leaves what he has on crossings and beside lanes, and watches how the others get along with it.</summary>
internal sealed class WildParker : WildPlayer
{
    /// <summary>Vehicles, a trailer behind the first, and barrels.</summary>
    public static readonly string[] Loads =
    [
        "pickup",
        "truck_tank",
        "truck_man+trailer_long",
        "truck_box+jeep",
        "van_town+barrel+barrel+barrel",
    ];

    private const int WatchesFor = 240,
        StandsAtMost = 120;

    /// <summary>Who has come no farther than this hasn't got along.</summary>
    private const float Little = 12;
    private const float Shoved = 1,
        Astray = 8;
    private const float Scratch = 2,
        Goods = 300;

    private readonly RoadNet _roads = Resources.Load<RoadNet>("world/lanes")!;
    private readonly Lane[] _ways;
    /// <summary>
    /// Without trailers, which are reached through the car that tows them. The first must be a
    /// vehicle: trailers are hitched to it, and he gets into it.
    /// </summary>
    private readonly List<Node> _things = [];
    private readonly Dictionary<TrafficCar, (Vector3 Place, double Since)> _seen = [];

    public WildParker(Stage stage, int seed, string with)
        : base(stage, seed)
    {
        var (garage, trailers) = (GarageManager.Instance!, TrailerManager.Instance!);
        _ways = [.. _roads.Lanes.Where(static lane => lane is { Junction: not null, HasTraffic: true })];
        foreach (var thing in with.Split('+'))
            if (thing == "barrel")
                _things.Add(
                    CargoPackCatalog.Instance.GetPrefab(ResourceType.Oil)!.Copy(position: _things[^1].Position + new Vector3(0, 4, 0))
                );
            else if (trailers.GetTrailerData(thing) is { } data)
                trailers.GrantTrailer(data, "wild")!.AttachTo(_things[0].Get<Veltra_CarController>()!);
            else
                _things.Add(garage.SpawnIAPVehicleToGarage(garage.GetVehicleData(thing))!);
        Stage.Run(1);
        Stage.FrameRate = 25;
        CityTraffic.Crashed.Join(Hear);
    }

    protected override string Begin()
    {
        // The brake stays pressed from the end of one Begin until here, so that the vehicle is
        // held while the traffic passes.
        Input.FeedKey(Key.Space, down: false);
        var way = _ways[Dice.Next(_ways.Length)];
        // Also before and behind the crossing.
        var along = (Dice.NextSingle() * (way.Length + 30)) - 15;
        // For a way of 20 m, along lies between -15 and 35. At -6 he stands 6 m before the end of
        // a lane that leads in, at 27 he stands 7 m into the first lane that leads out. The way
        // needs both neighbours for this.
        var lane =
            along < 0 ? _roads.Lanes.First(lane => lane.Next.Contains(way.Index))
            : along > way.Length ? _roads.Lanes[way.Next[0]]
            : way;
        along =
            along < 0 ? lane.Length + along
            : lane == way ? along
            : along - way.Length;
        var aside = (Dice.NextSingle() * 4) - 1;
        // Across a street nobody could get past.
        var heading = Maths.HeadingOf(lane.AheadAt(along)) + (lane == way ? Dice.Next(360) : Dice.Next(-20, 20));
        var place = lane.PointAt(along) + (Vector3.Cross(Vector3.UnitY, lane.AheadAt(along)) * aside) + new Vector3(0, 0.4f, 0);
        for (var i = 0; i < _things.Count; i++)
        {
            // The things stand in a row across the heading, 3.2 m apart, so the third barrel is
            // 9.6 m from the van.
            var (there, turn) = (place + Vector3.Transform(new(3.2f * i, 0, 0), Maths.Yaw(heading)), Maths.Yaw(heading));
            if (_things[i].Get<Veltra_CarController>() is { } car)
            {
                Veltra.Transport(car, there, turn);
                if (car.ConnectedTrailer is { } trailer)
                    CityTraffic.Instance!.MakeRoomFor(trailer.Node);
            }
            else
                _things[i].Get<Body>()!.Teleport(there, turn);
            CityTraffic.Instance!.MakeRoomFor(_things[i]);
        }
        // Somebody sits in it with his foot on the brake, or has got out and stands beside it.
        _things[0].Get<CarEnterExit>()!.EnterCar();
        Input.FeedKey(Key.Space, down: true);
        Stage.Run(3);
        if (Dice.Next(3) == 0)
            Stage.GetOut();
        return $"{lane}, {along:0} of {lane.Length:0} m, {aside:0.0} m aside, at {place:0}";
    }

    protected override void PlayRound()
    {
        var left = _things.ConvertAll(static thing => thing.Position);
        _seen.Clear();
        for (var second = 0; second < WatchesFor; second++)
        {
            Stage.Run(1);
            foreach (var car in CityTraffic.Instance!.Cars)
                Watch(car);
            // Measured from where it stood when the round began, so ten pushes of 0.2 m in one
            // direction make 2 m and are told. What has no CarEnterExit may be moved.
            for (var i = 0; i < left.Count; i++)
                if (_things[i].Get<CarEnterExit>() is not null && Vector3.Distance(left[i], _things[i].Position) is > Shoved and var metres)
                    Tell("shoved away", $"{metres:0.0} m after {second} s");
        }
    }

    private void Hear(TrafficCrash crash)
    {
        // A body with a mass of 300 or less may be hit, and so may anything without a body.
        // Contact at 2 m/s or less isn't told either.
        if (crash.Other?.Body is { Mass: > Goods } other && crash.RelativeVelocity.Length() > Scratch)
            Tell("crash", $"{CityTraffic.Instance!.CarAt(crash.Car)} into {other.Node} at {other.Node.Position:0}");
    }

    private void Watch(TrafficCar car)
    {
        // The kept place and time are renewed only when the car is more than 12 m away from that
        // place: 5 m in a minute leaves the clock running, and so does circling. An inactive car
        // starts afresh when it returns. Past 120 s the entry stays, so Tell is called every
        // second until the car gets along. Up.Y below 0.5 means tilted by more than 60 degrees,
        // which is asked before the distance from the lanes.
        var place = car.Node.Position;
        if (!car.Node.IsActive)
            _seen.Remove(car);
        else if (!_seen.TryGetValue(car, out var seen) || Vector3.Distance(seen.Place, place) > Little)
            _seen[car] = (place, Time.Now);
        else if (Time.Now - seen.Since > StandsAtMost)
            Tell(
                car.Node.Up.Y < 0.5f ? "overturned"
                    : _roads.Nearest(place)!.Value.Distance > Astray ? "off the road for good"
                    : "stands for more than two minutes",
                $"{car} at {place:0}"
            );
    }
}
