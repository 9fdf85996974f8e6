namespace Quarnby.Content;

/// <summary>Who is where: people at work on the places of the plan, and walkers on the pavements.</summary>
public static class Haunts
{
    private static readonly PersonLook Engineer = new("engineer"),
        Driller = new("worker", "shirt #2F7F83, skin #B97F55"),
        Roughneck = new("worker", "shirt #E8692C, bib #3D5166, helmet #F2EEE4") { Moustache = false };
    private static readonly PersonLook Clerk = new("businessman", "suit #6E5F4E, tie #2F7F83") { Belly = 0.5f },
        Boss = new("businessman");
    private static readonly PersonLook Woman = new(
        "engineer",
        "jacket #8A3F4A, stripe #8A3F4A, paper #8A3F4A, pants #3D5166, hair #4A3426",
        "hair_long"
    )
    {
        Helmet = false,
        Glasses = false,
        Width = 0.9f,
    };
    private static readonly PersonLook Girl = Woman with
    {
        Colours = "jacket #E8A92E, stripe #F2EEE4, paper #E8A92E, pants #55768A, hair #8A5230, skin #D9A27C",
    };
    private static readonly PersonLook Man = new(
        "worker",
        "shirt #7C9142, bib #5A5148, hair #1E1816, glove #8A5A3C, skin #8A5A3C",
        "hair_slick"
    )
    {
        Helmet = false,
        Moustache = false,
    };
    private static readonly PersonLook OldMan = new(
        "worker",
        "shirt #EBDDC0, bib #6F7F80, hair #7B7570, glove #D9A27C, skin #D9A27C",
        "hair_short"
    )
    {
        Helmet = false,
    };
    private static readonly PersonLook[] Walkers = [Woman, Man, Clerk, Girl, OldMan, Boss];

    private static readonly Lazy<Haunt[]> Made = new(static () => [.. AtWork(), .. OnPavements(), .. AtBusStops()]);

    public static Haunt[] All => Made.Value;

    private static IEnumerable<Haunt> AtWork() =>
        [
            .. Pair("rig_first", Engineer, Roughneck, -6.6f, 6, 30),
            Worker("rig_first", Driller, -4.5f, -1, 130),
            Porter("rig_first", Roughneck, 12, 11, -6.6f, 11.4f),
            .. Pair("refinery_sale", Engineer, Driller, 10.5f, -9.5f, 60),
            Worker("refinery_sale", Roughneck, -8.6f, 4, 80),
            Worker("garage", Driller, 33.2f, 6, 100),
            Worker("fuel_station", Man, -8, -4, 30),
            .. Pair("fuel_station", Woman, OldMan, 6.5f, -5.5f, 80),
            Worker("city_fuel", Man, -8, -4, 30),
            .. Pair("dealership", Clerk, Girl, 2, 0.5f, 70),
            .. Pair("city_hall", Boss, Clerk, -7, 8.5f, 20),
            Worker("city_hall", OldMan, 13, 8.5f, 200),
            .. Pair("port_containers", Engineer, Roughneck, -8, 13, 40),
            Porter("port_office", Driller, -12, 9, 10, 10),
            .. Pair("export_pier", Roughneck, Driller, 20, 6, 50),
            Worker("import_pier", Engineer, -16, 7, 10),
        ];

    private static Haunt Worker(string place, PersonLook look, float right, float ahead, float turn) =>
        At(place, look, Pastime.Wait, right, ahead, turn);

    /// <summary>Two who talk, the second a step along the turn from the first.</summary>
    private static IEnumerable<Haunt> Pair(string place, PersonLook first, PersonLook second, float right, float ahead, float turn)
    {
        var step = Vector3.Transform(new(0, 0, 1.15f), Maths.Yaw(turn));
        yield return At(place, first, Pastime.TalkFirst, right, ahead, turn);
        yield return At(place, second, Pastime.TalkSecond, right + step.X, ahead + step.Z, turn + 180);
    }

    private static Haunt Porter(string place, PersonLook look, float right, float ahead, float toRight, float toAhead) =>
        At(place, look, Pastime.Carry, right, ahead, 0) with
        {
            OtherEnd = At(place, look, Pastime.Carry, toRight, toAhead, 0).Place,
        };

    private static Haunt At(string id, PersonLook look, Pastime pastime, float right, float ahead, float turn)
    {
        var place = WorldMap.Plan.PlaceOf(id);
        return new(look, pastime, place.Position + Vector3.Transform(new(right, 0, ahead), place.Rotation), place.Heading + turn);
    }

    private static IEnumerable<Haunt> OnPavements()
    {
        const float every = 31,
            stretch = 20,
            fromEdge = 0.55f;
        var number = 0;
        foreach (var section in RoadLayout.Plan.Sections)
        {
            if (section.Path.Road.Kind != RoadKind.Town)
                continue;
            foreach (var (place, inward) in StreetFurniture.BenchSpots(section))
                if (++number % 3 != 0)
                    yield return OnSeat(Walkers[number % Walkers.Length], place, inward, 0.35f, 0.12f) with
                    {
                        SleepsAtNight = true,
                    };
            for (var along = section.From + 12; along + stretch < section.To - 8; along += every)
            {
                var onRight = ++number % 2 == 0;
                var from = StreetFurniture.BesideRoad(section, along, onRight, fromEdge).Place;
                var to = StreetFurniture.BesideRoad(section, along + stretch, onRight, fromEdge).Place;
                var middle = StreetFurniture.BesideRoad(section, along + (stretch / 2), onRight, fromEdge).Place;
                // Around a bend or a bay they would walk on the road.
                if (Vector3.Distance((from + to) / 2, middle) > 0.5f)
                    continue;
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
