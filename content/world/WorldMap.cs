using System.Text.Json;

namespace Quarnby.Content;

/// <summary>The plan of the land: what lies where. It never changes while the game runs.</summary>
public sealed class WorldMap
{
    private static readonly Lazy<WorldMap> Read = new(static () => new());

    public static WorldMap Plan => Read.Value;

    /// <summary>The rectangle that the player's map shows.</summary>
    public Vector2 AreaMin { get; }
    public Vector2 AreaMax { get; }

    /// <summary>South-west corner and edge of the square of land and sea that exists.</summary>
    public Vector2 Corner { get; }
    public float Edge { get; }

    public Vector2[] Coast { get; }
    public Island[] Islands { get; }
    public Hill[] Hills { get; }
    public GroundArea[] Areas { get; }

    /// <summary>The paved harbour, whose northern edge is the quay.</summary>
    public Vector2 PortMin { get; }
    public Vector2 PortMax { get; }
    public float PortHeight { get; }

    public IReadOnlyDictionary<string, Vector3> Junctions { get; }
    public Road[] Roads { get; }
    public Place[] Places { get; }
    public IReadOnlyDictionary<string, Spot> Spots { get; }
    public Landmark[] Landmarks { get; }
    public HouseLot[] Lots { get; }
    public ShipRoute[] Ships { get; }

    /// <summary>Share of the road's length at which its bus stop lies.</summary>
    public IReadOnlyDictionary<string, float> BusStops { get; }

    /// <summary>Where the floor of each interior's scene lies: far from the land, and above the sea.</summary>
    public IReadOnlyDictionary<string, Vector3> Interiors { get; }

    private readonly Dictionary<string, Place> _placesById;

    private WorldMap()
    {
        using var stream = typeof(WorldMap).Assembly.GetManifestResourceStream("world/map.json")!;
        using var document = JsonDocument.Parse(stream);
        var plan = document.RootElement;
        var land = plan.GetProperty("terrain");
        var port = land.GetProperty("port");

        AreaMin = Flat(plan.GetProperty("area").GetProperty("worldMin"));
        AreaMax = Flat(plan.GetProperty("area").GetProperty("worldMax"));
        Corner = Flat(land.GetProperty("corner"));
        Edge = land.GetProperty("edge").GetSingle();
        Coast = All(land, "coast", Flat);
        Islands = All(land, "islands", static i => new Island(All(i, "outline", Flat), Number(i, "top")));
        Hills = All(land, "hills", static h => new Hill(All(h, "ridge", Flat), Number(h, "radius"), Number(h, "height")));
        Areas = All(land, "areas", static a => new GroundArea(Text(a, "id"), Text(a, "kind"), All(a, "outline", Flat)));
        PortMin = new(port.GetProperty("x")[0].GetSingle(), port.GetProperty("z")[0].GetSingle());
        PortMax = new(port.GetProperty("x")[1].GetSingle(), port.GetProperty("z")[1].GetSingle());
        PortHeight = Number(port, "y");

        Junctions = ByName(plan, "junctions", Point);
        Roads = All(plan, "roads", ReadRoad);
        Places = [.. All(plan, "places", ReadPlace), .. PlacesOfFeatures()];
        Spots = ByName(plan, "points", static p => new Spot(new(Number(p, "x"), Number(p, "y"), Number(p, "z")), Number(p, "heading")));
        Landmarks = All(
            plan,
            "landmarks",
            static l => new Landmark(Text(l, "id"), Text(l, "name"), new(Number(l, "x"), Number(l, "z")), Number(l, "height"))
        );
        Lots = All(
            plan,
            "lots",
            static l => new HouseLot(Flat(l), l[2].GetSingle(), l[3].GetSingle(), l[4].GetSingle(), l[5].GetString()!)
        );
        Ships = All(plan, "ships", ReadShip);
        BusStops = ByName(plan, "busStops", static s => s.GetSingle());
        Interiors = ByName(plan, "interiors", Point);
        _placesById = Places.ToDictionary(static p => p.Id, StringComparer.Ordinal);
    }

    public Place PlaceOf(string id) => _placesById[id];

    public Spot SpotOf(string name) => Spots[name];

    /// <summary>Any folder may bring more in a "places.json": a list of entries like those of the plan.</summary>
    private static IEnumerable<Place> PlacesOfFeatures()
    {
        var content = typeof(WorldMap).Assembly;
        var files = content.GetManifestResourceNames().Where(static n => n.EndsWith("/places.json", StringComparison.Ordinal));
        foreach (var file in files.Order(StringComparer.Ordinal))
        {
            using var stream = content.GetManifestResourceStream(file)!;
            using var document = JsonDocument.Parse(stream, new() { AllowTrailingCommas = true });
            foreach (var place in document.RootElement.EnumerateArray())
                yield return ReadPlace(place);
        }
    }

    private static Road ReadRoad(JsonElement r) =>
        new(
            Text(r, "id"),
            Text(r, "name"),
            Enum.Parse<RoadKind>(Text(r, "kind"), ignoreCase: true),
            Number(r, "width"),
            Number(r, "kmh") / 3.6f,
            r.GetProperty("traffic").GetBoolean(),
            All(r, "junctions", static j => j.GetString()!),
            All(r, "line", Point)
        );

    private static ShipRoute ReadShip(JsonElement s)
    {
        var berth = s.GetProperty("berth");
        return new(Text(s, "id"), new(Afloat(berth), berth[2].GetSingle()), All(s, "seaPath", Afloat), Number(s, "sailSeconds"));

        static Vector3 Afloat(JsonElement e) => new(e[0].GetSingle(), 0, e[1].GetSingle());
    }

    private static Place ReadPlace(JsonElement p)
    {
        var position = new Vector3(Number(p, "x"), Number(p, "y"), Number(p, "z"));
        var stop = p.GetProperty("stop");
        return new(
            Text(p, "id"),
            Text(p, "name"),
            Text(p, "kind"),
            Text(p, "district"),
            position,
            Number(p, "heading"),
            Number(p, "width"),
            Number(p, "depth")
        )
        {
            Road = Text(p, "road"),
            Stop = new(new(stop[0].GetSingle(), position.Y, stop[1].GetSingle()), stop[2].GetSingle()),
            MapMark = p.TryGetProperty("poi", out var mark) ? mark.GetString()! : "",
        };
    }

    private static Vector2 Flat(JsonElement e) => new(e[0].GetSingle(), e[1].GetSingle());

    private static Vector3 Point(JsonElement e) => new(e[0].GetSingle(), e[1].GetSingle(), e[2].GetSingle());

    private static string Text(JsonElement e, string name) => e.GetProperty(name).GetString()!;

    private static float Number(JsonElement e, string name) => e.GetProperty(name).GetSingle();

    private static T[] All<T>(JsonElement e, string name, Func<JsonElement, T> read) =>
        [.. e.GetProperty(name).EnumerateArray().Select(read)];

    private static Dictionary<string, T> ByName<T>(JsonElement e, string name, Func<JsonElement, T> read) =>
        e.GetProperty(name).EnumerateObject().ToDictionary(static p => p.Name, p => read(p.Value), StringComparer.Ordinal);
}
