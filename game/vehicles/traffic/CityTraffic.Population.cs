namespace Quarnby;

// Who is on the roads at all.
public sealed partial class CityTraffic
{
    private const int MostCars = 60;

    /// <summary>Metres from the player: real bodies up to here, cars at all up to there.</summary>
    private const float BodiesWithin = 100,
        Reach = 420;

    /// <summary>Farther off a car is a few pixels in the haze: on an open road it may appear there in plain view.</summary>
    private const float SeenWithin = 300;
    private const float Margin = 25,
        Foresight = 50;
    private const float SurveysEvery = 1;
    private const float HalfWidth = 1,
        Storey = 2.5f;

    /// <summary>Metres of lane for each car, by density.</summary>
    private static readonly float[] Spacing = [float.PositiveInfinity, 240, 130, 75];

    private readonly List<TrafficLane> _nearStreets = [];
    private Vector3 _surveyedAt;
    private float _surveyIn,
        _reach;
    private int _wanted,
        _checked;

    /// <summary>Takes away whoever is where a vehicle or trailer is being let down, or can't stop before it.</summary>
    public void MakeRoomFor(Node newcomer)
    {
        const float step = 1,
            air = 3;
        var (body, halfCar) = (Veltra_GetBounds.Around(newcomer), new Vector3(HalfWidth, 2 * Storey, HalfWidth));
        var room = new Bounds(body.Min - halfCar, body.Max + halfCar);
        foreach (var car in _cars)
        {
            var until = (car.Length / 2) + car.StopsAtBestWithin + air;
            for (var ahead = -car.Length / 2; ahead < until && car.Node.IsActive; ahead += step)
                if (room.Contains(newcomer.ToLocal(car.PlaceAhead(ahead))))
                    Remove(car);
        }
    }

    private void Populate(Node eye)
    {
        // At the start and after a leap everything nearby is new anyway.
        var isNew = Vector3.Distance(eye.Position, _surveyedAt) > 100;
        _surveyIn -= Time.Delta;
        if (_surveyIn <= 0 || isNew)
            Survey(eye.Position);
        var present = 0;
        foreach (var car in _cars)
        {
            if (!car.Node.IsActive)
                continue;
            var distance = Vector3.Distance(car.Node.Position, eye.Position);
            // Only real bodies get around what stands in their way.
            var margin =
                car.IsHeldUp || car.IsPassing ? Foresight
                : car.IsNear ? Margin
                : 0;
            car.SetNear(distance < BodiesWithin + margin);
            // By the time it is a real body it must have seen what stands there.
            car.IsWatchful = distance < BodiesWithin + Foresight;
            present++;
        }
        if (isNew)
        {
            for (var tries = 15 * MostCars; tries > 0 && present < _wanted; tries--)
                if (TryAdd(eye, isNew: true))
                    present++;
        }
        else if (present < _wanted)
            TryAdd(eye, isNew: false);
        CheckOne(eye, present);
    }

    private void Survey(Vector3 place)
    {
        (_surveyIn, _surveyedAt) = (SurveysEvery, place);
        _nearStreets.Clear();
        var metres = 0f;
        foreach (var street in _roads!.Streets)
        {
            var lane = street.Lane;
            if (Vector3.Distance(lane.PointAt(lane.Length / 2), place) > Reach + (lane.Length / 2))
                continue;
            var inside = 0f;
            for (var along = 10f; along < lane.Length; along += 20)
                if (Vector3.DistanceSquared(lane.PointAt(along), place) < Reach * Reach)
                    inside += 20;
            if (inside == 0)
                continue;
            _nearStreets.Add(street);
            metres += MathF.Min(inside, lane.Length);
        }
        var wanted = metres / Spacing[_density];
        _wanted = (int)MathF.Min(MostCars, wanted);
        // In town there are more streets than cars, so that these gather around the player.
        _reach = wanted > MostCars ? Reach * MathF.Sqrt(MostCars / wanted) : Reach;
    }

    private bool TryAdd(Node eye, bool isNew)
    {
        if (_nearStreets.Count == 0)
            return false;
        var lane = Chance.Pick(_nearStreets);
        var along = Chance.Range(0, lane.Length);
        // Longer streets take more.
        if (along < 12 || along > lane.Length - 15 || !Chance.Of(lane.Length / 200))
            return false;
        var place = lane.Lane.PointAt(along);
        var distance = Vector3.Distance(place, eye.Position);
        if (distance > _reach || !IsFree(lane, along, place))
            return false;
        if (isNew ? distance < 30 : IsInSight(place, eye))
            return false;
        if (Physics.TouchesSphere(place + new Vector3(0, 1.5f, 0), 1.2f))
            return false;
        var car = FindIdle();
        car.Appear(lane, along, Paints.Length > 0 ? Chance.Pick(Paints) : Color.White);
        return true;
    }

    private static bool IsFree(TrafficLane lane, float along, Vector3 place)
    {
        foreach (var car in lane.Cars)
            if (MathF.Abs(car.Along - along) < 22)
                return false;
        foreach (var participant in Participants)
            if (Vector3.DistanceSquared(participant.Node.Position, place) < 30 * 30)
                return false;
        return true;
    }

    private TrafficCar FindIdle()
    {
        // Any of them, so that not always the same ones come back.
        var first = _cars.Count < MostCars ? 0 : Chance.Range(0, _cars.Count);
        for (var i = 0; i < _cars.Count; i++)
            if (_cars[(first + i) % _cars.Count] is { Node.IsActive: false } idle)
                return idle;
        var node = Chance.Pick(Models).Copy(Node);
        var car = node.Get<TrafficCar>()!;
        car.Index = _cars.Count;
        _cars.Add(car);
        return car;
    }

    /// <summary>Takes away one that nobody misses: far off, one too many, or wrecked.</summary>
    private void CheckOne(Node eye, int present)
    {
        if (_cars.Count == 0)
            return;
        _checked = (_checked + 1) % _cars.Count;
        var car = _cars[_checked];
        if (!car.Node.IsActive)
            return;
        var distance = Vector3.Distance(car.Node.Position, eye.Position);
        var isSuperfluous = distance > _reach + 50 || present > _wanted || car.IsLost;
        if (distance > Reach + 200 || (isSuperfluous && !IsInSight(car.Node.Position, eye)))
            Remove(car);
    }

    private static void Remove(TrafficCar car)
    {
        car.Vanish();
        CarDisabled.Raise(car.Index);
    }

    private static bool IsInSight(Vector3 place, Node eye)
    {
        var way = place + new Vector3(0, 1, 0) - eye.Position;
        var distance = way.Length();
        if (distance > SeenWithin)
            return false;
        // Also what the next glance would meet.
        if (distance < 50)
            return true;
        if (Vector3.Dot(way / distance, eye.Forward) < 0.4f)
            return distance < 80;
        return !Physics.Raycast(eye.Position, way, distance - 3);
    }
}
