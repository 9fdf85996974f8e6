using System.Runtime.InteropServices;

namespace Quarnby;

// The target and the route to it. Whoever sets the marker last has it.
public sealed partial class MinimapUI
{
    /// <summary>The share of the radius that the marker keeps within.</summary>
    private const float MarkerReach = 0.9f;

    public Sprite? missionMarkerIcon;
    public Color missionMarkerColor = new(1, 0.8f, 0);
    public float missionMarkerSize = 28;
    public MapRouteLine? routeLine;

    private readonly List<Vector2> _routePoints = [];
    private MapPOIIcon? _marker;
    private Node? _markerTarget;
    private bool _isForTask;

    /// <summary>The player has asked for the way there. It stays whatever his tasks do.</summary>
    public bool IsPlayersGoal => !_isForTask && GetDynamicMarkerTarget() is not null;

    public void SetDynamicMarker(Node? target)
    {
        (_markerTarget, _isForTask) = (target.Live, false);
        MapNavPathProvider.Instance?.SetTarget(_markerTarget);
        if (_markerTarget is null)
            routeLine?.Hide();
        else
            _marker ??= MakeMarker();
        _marker.Live?.SetVisible(_markerTarget is not null);
    }

    public void ClearDynamicMarker() => SetDynamicMarker(null);

    public void LeadToTask(Node? target)
    {
        SetDynamicMarker(target);
        _isForTask = true;
    }

    public Node? GetDynamicMarkerTarget() => _markerTarget.Live;

    private MapPOIIcon? MakeMarker()
    {
        var marker = TakeIcon();
        marker?.SetupAsDynamic(missionMarkerIcon, missionMarkerColor, missionMarkerSize, pulse: true);
        marker?.Node.Name = "MinimapTarget";
        marker?.Node.SiblingIndex = int.MaxValue;
        return marker;
    }

    private void PlaceMarker(float seconds)
    {
        var target = GetDynamicMarkerTarget();
        _marker.Live?.SetVisible(target is not null);
        if (target is null || _marker.Live is not { } marker)
        {
            routeLine?.Hide();
            return;
        }
        var local = ToLocal(target.Position);
        ShowRoute(local);
        marker.SetLocalPosition(local * Math.Min(1, MarkerReach * _halfSize / local.Length()));
        marker.UpdatePulse(seconds);
    }

    private void ShowRoute(Vector2 target)
    {
        if (MapNavPathProvider.Instance is not { HasPath: true } route)
        {
            routeLine?.SetTarget(target);
            return;
        }
        _routePoints.Clear();
        for (var i = 0; i < route.WorldWaypoints.Count; i++)
            _routePoints.Add(ToLocal(route.WorldWaypoints[i]));
        routeLine?.SetPath(CollectionsMarshal.AsSpan(_routePoints));
    }
}
