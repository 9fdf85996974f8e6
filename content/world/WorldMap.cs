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

    private readonly Dictionary<string, Place> _placesById = new(StringComparer.Ordinal);

    private WorldMap()
    {
        var plan = ContentFile.In(typeof(WorldMap).Assembly, "world/map.json").Root;
        var (area, land) = (plan["area"], plan["terrain"]);
        var port = land["port"];

        (AreaMin, AreaMax) = (Flat(area["worldMin"]), Flat(area["worldMax"]));
        (Corner, Edge) = (Flat(land["corner"]), land["edge"].Number);
        Coast = All(land["coast"], Flat);
        Islands = All(land["islands"], static i => new Island(All(i["outline"], Flat), i["top"].Number));
        Hills = All(land["hills"], static h => new Hill(All(h["ridge"], Flat), h["radius"].Number, h["height"].Number));
        Areas = All(land["areas"], static a => new GroundArea(a["id"].Text, a["kind"].Text, All(a["outline"], Flat)));
        PortMin = new(port["x"][0].Number, port["z"][0].Number);
        PortMax = new(port["x"][1].Number, port["z"][1].Number);
        PortHeight = port["y"].Number;

        Junctions = ByName(plan["junctions"], Point);
        Roads = All(plan["roads"], ReadRoad);
        Places = [.. All(plan["places"], ReadPlace), .. PlacesOfFeatures()];
        Spots = ByName(plan["points"], static p => new Spot(Position(p), p["heading"].Number));
        Landmarks = All(
            plan["landmarks"],
            static l => new Landmark(l["id"].Text, l["name"].Text, new(l["x"].Number, l["z"].Number), l["height"].Number)
        );
        Lots = All(plan["lots"], static l => new HouseLot(Flat(l), l[2].Number, l[3].Number, l[4].Number, l[5].Text));
        Ships = All(plan["ships"], ReadShip);
        BusStops = ByName(plan["busStops"], static s => s.Number);
        Interiors = ByName(plan["interiors"], Point);
    }

    public Place PlaceOf(string id) => _placesById[id];

    public Spot SpotOf(string name) => Spots[name];

    /// <summary>Any folder may bring more in a "places.json": a list of entries like those of the plan.</summary>
    private IEnumerable<Place> PlacesOfFeatures()
    {
        var content = typeof(WorldMap).Assembly;
        var files = content.GetManifestResourceNames().Where(static n => n.EndsWith("/places.json", StringComparison.Ordinal));
        return files.Order(StringComparer.Ordinal).SelectMany(file => All(ContentFile.In(content, file).Root, ReadPlace));
    }

    private static Road ReadRoad(ContentNode r) =>
        new(
            r["id"].Text,
            r["name"].Text,
            Enum.TryParse<RoadKind>(r["kind"].Text, ignoreCase: true, out var kind) ? kind : throw r["kind"].Fault("names no kind of road"),
            r["width"].Number,
            r["kmh"].Number / 3.6f,
            r["traffic"].Flag,
            All(r["junctions"], static j => j.Text),
            All(r["line"], Point)
        );

    private static ShipRoute ReadShip(ContentNode s)
    {
        var berth = s["berth"];
        return new(s["id"].Text, new(Afloat(berth), berth[2].Number), All(s["seaPath"], Afloat), s["sailSeconds"].Number);

        static Vector3 Afloat(ContentNode e) => new(e[0].Number, 0, e[1].Number);
    }

    private Place ReadPlace(ContentNode p)
    {
        var (position, stop, road) = (Position(p), p["stop"], p["road"]);
        var place = new Place(
            p["id"].Text,
            p["name"].Text,
            p["kind"].Text,
            p["district"].Text,
            position,
            p["heading"].Number,
            p["width"].Number,
            p["depth"].Number
        )
        {
            Road = Array.Exists(Roads, one => one.Id == road.Text) ? road.Text : throw road.Fault("names no road"),
            Stop = new(new(stop[0].Number, position.Y, stop[1].Number), stop[2].Number),
            MapMark = p.Find("poi")?.Text ?? "",
        };
        return _placesById.TryAdd(place.Id, place) ? place : throw p["id"].Fault("names another place already");
    }

    private static Vector2 Flat(ContentNode e) => new(e[0].Number, e[1].Number);

    private static Vector3 Point(ContentNode e) => new(e[0].Number, e[1].Number, e[2].Number);

    private static Vector3 Position(ContentNode e) => new(e["x"].Number, e["y"].Number, e["z"].Number);

    private static T[] All<T>(ContentNode list, Func<ContentNode, T> read) => [.. list.Entries.Select(read)];

    private static Dictionary<string, T> ByName<T>(ContentNode fields, Func<ContentNode, T> read) =>
        fields.Fields.ToDictionary(static field => field.Name, field => read(field.Value), StringComparer.Ordinal);
}
