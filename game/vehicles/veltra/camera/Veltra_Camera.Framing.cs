namespace Quarnby;

// How far away the camera stands, and what it must not hide behind.
public sealed partial class Veltra_Camera
{
    private const float DistanceBySize = 2.75f,
        HeightBySize = 0.65f;
    private const float Radius = 0.2f,
        AboveRoof = 0.5f,
        NearBody = 1.5f;

    private static readonly List<RayHit> Hits = [];

    /// <summary>Chooses distance and height by the size of the vehicle.</summary>
    public bool TPSAutoFocus = true;

    /// <summary>Comes closer where something stands between it and the vehicle.</summary>
    public bool useOcclusion = true;
    public int occlusionLayerMask = Physics.AllLayers;

    private Routine? _focusing;
    private Bounds _body;

    private void Focus(Node vehicle, Node? trailer, float seconds)
    {
        _focusing?.Stop();
        var size = Veltra_GetBounds.MaxBoundsExtent(vehicle) + (trailer is null ? 0 : Veltra_GetBounds.MaxBoundsExtent(trailer));
        _focusing = Run(MoveTo(DistanceBySize * size, HeightBySize * size, seconds));
    }

    private IEnumerator<Wait> MoveTo(float distance, float height, float seconds)
    {
        var (fromDistance, fromHeight) = (TPSDistance, TPSHeight);
        for (var passed = 0f; passed < seconds; passed += Time.Delta)
        {
            var share = Maths.SmoothStep(0, seconds, passed);
            TPSDistance = Maths.Lerp(fromDistance, distance, share);
            TPSHeight = Maths.Lerp(fromHeight, height, share);
            yield return Wait.Frame;
        }
        (TPSDistance, TPSHeight) = (distance, height);
    }

    private void FocusOnTrailer()
    {
        if (cameraTarget.playerVehicle is not { } vehicle)
            return;
        if (vehicle.ConnectedTrailer is { manualSetCameraDistanceAndHeight: true } trailer)
            (TPSDistance, TPSHeight) = (trailer.TPSDistance, trailer.TPSHeight);
        else if (TPSAutoFocus)
            Focus(vehicle.Node, vehicle.ConnectedTrailer?.Node, vehicle.ConnectedTrailer is null ? 2 : 3);
    }

    /// <summary>A free place before the first thing between the vehicle and the camera; none when the view is free.</summary>
    private Vector3? FindObstacle()
    {
        if (cameraTarget.playerVehicle is not { } vehicle)
            return null;
        var from = GetPlayerPosition;
        var way = Node.Position - from;
        var distance = way.Length();
        if (distance < 0.01f)
            return null;
        Hits.Clear();
        Physics.SphereCastAll(from, Radius, way / distance, Hits, distance, occlusionLayerMask & ~PassingLayers());
        RayHit? nearest = null;
        foreach (var hit in Hits)
            if (!hit.Node.IsBelow(vehicle.Node) && (nearest is null || hit.Distance < nearest.Value.Distance))
                nearest = hit;
        return nearest is { } obstacle ? obstacle.Point + (obstacle.Normal * Radius) : null;
    }

    /// <summary>With a wall close behind the vehicle there is no room but over its roof.</summary>
    private Vector3 OutOfBody(Veltra_CarController vehicle, Vector3 place)
    {
        var from = vehicle.Node.ToLocal(place);
        var lift = (_body.Max.Y + AboveRoof - from.Y) * (1 - Maths.Clamp01(Maths.FlatDistance(from, _body.Nearest(from)) / NearBody));
        if (_body.IsEmpty || lift <= 0)
            return place;
        if (Physics.SphereCast(place, Radius, Vector3.UnitY, out var ceiling, lift, occlusionLayerMask & ~PassingLayers()))
            lift = ceiling.Distance;
        return place + new Vector3(0, lift, 0);
    }

    /// <summary>Vehicles, other players and loose parts only pass through the view.</summary>
    internal static int PassingLayers() =>
        VeltraSettings is { } settings
            ? Layers.Mask(settings.VeltraLayer, settings.VeltraPropLayer, settings.VeltraDetachablePartLayer, CityTraffic.Layer)
                | (1 << RemoteAvatarView.GhostVehicleBodyLayer)
                | (1 << RemoteAvatarView.GhostBodyLayer)
            : 0;
}
