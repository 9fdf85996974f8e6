/*
 * Makes the list of everybody who can be met, from the places of the plan, the quay, the
 * forecourts, the pastures, the pavements and the bus stops. Worker, Pair, Porter and At turn
 * offsets given relative to a place into haunts in the world, and the plots call them for their
 * own people. The walkers get their looks from running numbers or coordinates, not from chance, so
 * the same plan gives the same people.
 */
namespace Quarnby.Content;

/// <summary>Who is where: people at work on the places of the plan, and walkers on the pavements.</summary>
public static class Haunts
{
    private static readonly PersonLook[] Walkers =
    [
        Townsfolk.Woman,
        Townsfolk.Man,
        Townsfolk.Clerk,
        Townsfolk.Girl,
        Townsfolk.OldMan,
        Townsfolk.Boss,
    ];

    /// <summary>
    /// Built at the first reading of All and kept. The order of the sources fixes each haunt's
    /// index, by which Bystanders keeps its people.
    /// </summary>
    private static readonly Lazy<Haunt[]> Made = new(static () =>
        [.. AtWork(), .. Quay.Dockers(), .. Forecourts.People(), .. Pastures.People(), .. OnPavements(), .. AtBusStops()]
    );

    public static Haunt[] All => Made.Value;

    public static Haunt Worker(Place place, PersonLook look, float right, float ahead, float turn) =>
        At(place, look, Pastime.Wait, right, ahead, turn);

    /// <summary>Two who talk, the second a step along the turn from the first.</summary>
    public static IEnumerable<Haunt> Pair(Place place, PersonLook first, PersonLook second, float right, float ahead, float turn)
    {
        // The step is worked out in the place's own directions, as right and ahead are. With a
        // turn of 0 the second stands 1.15 further ahead and is turned by 180, so the two face
        // each other.
        var step = Vector3.Transform(new(0, 0, 1.15f), Maths.Yaw(turn));
        yield return At(place, first, Pastime.TalkFirst, right, ahead, turn);
        yield return At(place, second, Pastime.TalkSecond, right + step.X, ahead + step.Z, turn + 180);
    }

    /// <summary>
    /// At is used a second time only for its position, so both ends follow the place's rotation in
    /// the same way.
    /// </summary>
    public static Haunt Porter(Place place, PersonLook look, float right, float ahead, float toRight, float toAhead) =>
        At(place, look, Pastime.Carry, right, ahead, 0) with
        {
            OtherEnd = At(place, look, Pastime.Carry, toRight, toAhead, 0).Place,
        };

    /// <summary>
    /// The offset turns with the place: right is its x and ahead its z. The turn in degrees is
    /// added to the place's heading.
    /// </summary>
    public static Haunt At(Place place, PersonLook look, Pastime pastime, float right, float ahead, float turn) =>
        new(look, pastime, place.Position + Vector3.Transform(new(right, 0, ahead), place.Rotation), place.Heading + turn);

    private static IEnumerable<Haunt> AtWork() => WorldMap.Plan.Places.SelectMany(GameParts.PeopleOf);

    private static IEnumerable<Haunt> OnPavements()
    {
        const float every = 31,
            stretch = 20,
            fromEdge = 0.55f;
        // Counts benches and stretches alike over all town roads, taken or not. Another bench
        // early in the plan therefore shifts the looks of those who come after it.
        var number = 0;
        foreach (var section in RoadLayout.Plan.Sections)
        {
            if (section.Path.Road.Kind != RoadKind.Town)
                continue;
            // A bench whose number divides by three stays empty.
            foreach (var (place, inward) in StreetFurniture.BenchSpots(section))
                if (++number % 3 != 0)
                    yield return OnSeat(Walkers[number % Walkers.Length], place, inward, 0.35f, 0.12f) with
                    {
                        SleepsAtNight = true,
                    };
            // Walks start 12 after the section's beginning and must end more than 8 before its
            // end. A section from 0 to 100 gets 12 to 32 and 43 to 63; the next would end at 94,
            // past 92. At 40 or shorter there is none.
            for (var along = section.From + 12; along + stretch < section.To - 8; along += every)
            {
                var onRight = ++number % 2 == 0;
                var from = StreetFurniture.BesideRoad(section, along, onRight, fromEdge).Place;
                var to = StreetFurniture.BesideRoad(section, along + stretch, onRight, fromEdge).Place;
                var middle = StreetFurniture.BesideRoad(section, along + (stretch / 2), onRight, fromEdge).Place;
                // Around a bend or a bay they would walk on the road.
                if (Vector3.Distance((from + to) / 2, middle) > 0.5f)
                    continue;
                // Heading 0 is only a start, since a walker turns the way they go. Those whose
                // number divides by three are out at night too.
                yield return new(Walkers[number % Walkers.Length], Pastime.Stroll, from, 0)
                {
                    OtherEnd = to,
                    SleepsAtNight = number % 3 != 0,
                };
            }
        }
    }

    private static IEnumerable<Haunt> AtBusStops()
    {
        foreach (var (place, inward) in StreetFurniture.BusStops())
        {
            // The stop's x stands in for a running number: 640.7 gives 640, so Walkers[4] sits and
            // Walkers[5] waits. It has to be above -1, since a negative remainder would be no
            // index.
            var number = (int)place.X;
            yield return OnSeat(Walkers[number % Walkers.Length], place, inward, -0.9f, -0.3f);
            yield return new(
                Walkers[(number + 1) % Walkers.Length],
                Pastime.Wait,
                place + Vector3.Transform(new(1.1f, 0, 0.5f), Maths.Yaw(inward)),
                inward - 30
            )
            {
                SleepsAtNight = true,
            };
        }
    }

    private static Haunt OnSeat(PersonLook look, Vector3 seat, float inward, float right, float ahead) =>
        new(look, Pastime.Sit, seat + Vector3.Transform(new(right, 0, ahead), Maths.Yaw(inward)), inward);
}
