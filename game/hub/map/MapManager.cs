namespace Quarnby;

/// <summary>Knows the places that the maps show, the part of the world that they cover, and where the player is.</summary>
[CallOrder(-50)]
public sealed class MapManager : Manager<MapManager>
{
    /// <summary>The south-west corner; Y is the world's Z.</summary>
    public Vector2 worldMin = new(27, -382);
    public Vector2 worldMax = new(1793, 970);
    public List<MapPOIData> defaultPOIDataByType = [];
    public Node? playerTransform;

    private readonly List<MapPOI> _points = [];
    private readonly Dictionary<MapPOIType, MapPOIData> _defaults = [];

    public Signal<MapPOI> OnPOIRegistered { get; } = new();
    public Signal<MapPOI> OnPOIUnregistered { get; } = new();

    /// <summary>In the order of their coming, the hidden ones too.</summary>
    public IReadOnlyList<MapPOI> RegisteredPOIs => _points;

    public Node? PlayerTransform => playerTransform.Live;
    public Vector3 PlayerWorldPosition => PlayerTransform?.Position ?? default;

    /// <summary>Degrees from north, with the clock.</summary>
    public float PlayerHeading => PlayerTransform is { } player ? Maths.HeadingOf(player.Forward) : 0;
    public Vector2 WorldMin => worldMin;
    public Vector2 WorldMax => worldMax;
    public Vector2 WorldSize => worldMax - worldMin;
    public Vector2 WorldCenter => (worldMin + worldMax) / 2;

    protected override void Created()
    {
        foreach (var data in defaultPOIDataByType)
            _defaults[data.poiType] = data;
        playerTransform ??= Scenes.FindTagged("Player");
    }

    public void SetPlayerTransform(Node? player) => playerTransform = player;

    public void RegisterPOI(MapPOI? poi)
    {
        if (poi is null || _points.Contains(poi))
            return;
        _points.Add(poi);
        poi.poiData ??= GetDefaultData(poi.POIType);
        OnPOIRegistered.Raise(poi);
    }

    public void UnregisterPOI(MapPOI? poi)
    {
        if (poi is not null && _points.Remove(poi))
            OnPOIUnregistered.Raise(poi);
    }

    public MapPOIData? GetDefaultData(MapPOIType type) => _defaults.GetValueOrDefault(type);

    /// <summary>A new list, with the hidden ones.</summary>
    public List<MapPOI> GetPOIsByType(MapPOIType type) => _points.FindAll(poi => poi.POIType == type);

    /// <summary>The nearest visible place, of one kind if wanted. Height counts; of equals, the first that came.</summary>
    public MapPOI? GetNearestPOI(Vector3 position, MapPOIType? type = null) =>
        _points
            .Where(poi => poi.IsVisible && (type is null || poi.POIType == type))
            .MinBy(poi => Vector3.DistanceSquared(poi.WorldPosition, position));

    /// <summary>From 0 to 1, eastward and northward; what lies outside is held to the edge.</summary>
    public Vector2 WorldToMapUV(Vector3 position) =>
        new(ShareOf(position.X - worldMin.X, WorldSize.X), ShareOf(position.Z - worldMin.Y, WorldSize.Y));

    public Vector3 MapUVToWorld(Vector2 uv, float height = 0)
    {
        var flat = worldMin + (Vector2.Clamp(uv, Vector2.Zero, Vector2.One) * WorldSize);
        return new(flat.X, height, flat.Y);
    }

    /// <summary>The offset from the player in radii, also beyond the rim.</summary>
    public Vector2 WorldToMinimapLocal(Vector3 world, Vector3 player, float radius) => FlatOffset(world, player) / radius;

    public bool IsInMinimapRange(Vector3 world, Vector3 player, float radius) =>
        FlatOffset(world, player).LengthSquared() <= radius * radius;

    private static Vector2 FlatOffset(Vector3 to, Vector3 from) => new(to.X - from.X, to.Z - from.Z);

    private static float ShareOf(float part, float whole) => whole == 0 ? 0 : Maths.Clamp01(part / whole);
}
