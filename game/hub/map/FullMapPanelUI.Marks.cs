using System.Runtime.InteropServices;

namespace Quarnby;

// What lies on the picture: the places, the player, the target and the route.
public sealed partial class FullMapPanelUI
{
    private const float PlainIconSize = 32,
        PulseSpeed = 3,
        PulseDepth = 0.15f;

    public Rectangle iconsContainer = null!;
    public Rectangle playerIconRect = null!;
    public Node? poiIconPrefab;
    public Sprite? targetMarkerSprite;
    public Color targetMarkerColor = new(1, 0.8f, 0);
    public float targetMarkerSize = 40;
    public MapRouteLine routeLine = null!;
    public float routeLineWidth = 4;

    private readonly List<FullMapPOIIcon> _icons = [];
    private readonly List<Vector2> _routePixelPoints = [];
    private Rectangle? _targetMarkerRect;
    private Node? _targetMarkerWorldTarget,
        _lastNavTarget;

    public Sprite? TargetMarkerSprite => targetMarkerSprite;
    public Color TargetMarkerColor => targetMarkerColor;

    /// <summary>The places as they were at the opening.</summary>
    public IReadOnlyList<FullMapPOIIcon> Icons => _icons;

    private void RebuildIcons()
    {
        foreach (var icon in _icons)
            icon.Node.Destroy();
        _icons.Clear();
        foreach (var poi in MapManager.Instance?.RegisteredPOIs ?? [])
            if (poi is { IsVisible: true, Data: null or { showOnFullmap: true } })
                _icons.Add(MakeIcon(poi));
        _targetMarkerRect?.Node.SiblingIndex = int.MaxValue;
    }

    private FullMapPOIIcon MakeIcon(MapPOI poi)
    {
        var node = poiIconPrefab?.Copy(iconsContainer.Node) ?? new Node($"FPoi_{poi.DisplayName}", iconsContainer.Node).Add<Image>().Node;
        node.Rect.PlaceAt(Anchor.Centre);
        node.Rect.Position = ToMap(poi.WorldPosition);
        var icon = node.Get<FullMapPOIIcon>() ?? node.Add<FullMapPOIIcon>();
        icon.Setup(poi, poi.Data?.fullmapIconSize ?? PlainIconSize, Choose);
        return icon;
    }

    private Rectangle MakeTargetMarker()
    {
        var marker = new Node("TargetMarker", iconsContainer.Node) { IsActive = false }.Add<Image>();
        (marker.Sprite, marker.Color, marker.CatchesTaps) = (targetMarkerSprite, targetMarkerColor, false);
        marker.Rect.ExtraSize = new(targetMarkerSize);
        return marker.Rect;
    }

    private void PlacePlayer()
    {
        if (MapManager.Instance is { } map)
            (playerIconRect.Position, playerIconRect.Angle) = (ToMap(map.PlayerWorldPosition), -map.PlayerHeading);
    }

    private void RefreshTargetMarker()
    {
        _lastNavTarget = MapNavPathProvider.Instance?.CurrentTarget;
        _targetMarkerWorldTarget = _lastNavTarget ?? FtueTargetMarker.Instance?.GetCurrentTarget() ?? PlaceOfMission();
        _targetMarkerRect?.Node.IsActive = _targetMarkerWorldTarget is not null;
    }

    private static Node? PlaceOfMission()
    {
        var missionId = MissionManager.Instance?.NextMission?.Data.missionId;
        return MissionWorldTarget.GetAll().FirstOrDefault(place => place.HasMissionId(missionId))?.Node;
    }

    private void FollowTarget()
    {
        if (MapNavPathProvider.Instance?.CurrentTarget != _lastNavTarget)
            RefreshTargetMarker();
        if (_targetMarkerWorldTarget.Live is not { } target || _targetMarkerRect is not { } marker)
        {
            routeLine.Hide();
            return;
        }
        marker.Position = ToMap(target.Position);
        marker.Scale = new((1 + (PulseDepth * (float)Math.Sin(PulseSpeed * Time.Now))) / Zoom);
        ShowRoute(MapNavPathProvider.Instance?.WorldWaypoints ?? []);
    }

    private void ShowRoute(IReadOnlyList<Vector3> waypoints)
    {
        _routePixelPoints.Clear();
        for (var i = 0; i < waypoints.Count; i++)
            _routePixelPoints.Add(ToMap(waypoints[i]));
        routeLine.SetWidth(routeLineWidth / Zoom);
        routeLine.SetPath(CollectionsMarshal.AsSpan(_routePixelPoints));
    }
}
