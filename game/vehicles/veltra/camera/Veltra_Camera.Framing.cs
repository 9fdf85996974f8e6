namespace Quarnby;

// How far away the camera stands, and what it must not hide behind.
public sealed partial class Veltra_Camera
{
    private const float DistanceBySize = 2.75f,
        HeightBySize = 0.65f;
    private const float AboveRoof = 0.5f,
        NearBody = 1.5f;

    /// <summary>Chooses distance and height by the size of the vehicle.</summary>
    public bool TPSAutoFocus = true;

    /// <summary>Comes closer where something stands between it and the vehicle.</summary>
    public bool useOcclusion = true;
    public int occlusionLayerMask = Physics.AllLayers;

    private readonly ViewRoom _room;
    private Routine? _focusing;
    private Bounds _body;

    public Veltra_Camera() => _room = new(node => cameraTarget.playerVehicle is { } vehicle && node.IsBelow(vehicle.Node));

    /// <summary>What is added to the view from behind: metres up, degrees down, and metres back along the look.</summary>
    internal float ExtraHeight { get; set; }
    internal float ExtraPitch { get; set; }
    internal float ExtraDistance { get; set; }

    private int Obstacles => occlusionLayerMask & ~PassingLayers();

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

    /// <summary>Something wide stands between the vehicle and the camera.</summary>
    private bool IsHidden()
    {
        var way = Node.Position - GetPlayerPosition;
        _room.Obstacles = Obstacles;
        return useOcclusion && _room.FreeWay(GetPlayerPosition, Maths.DirectionOf(way), way.Length()) < way.Length();
    }

    private Vector3 KeepFree(Veltra_CarController vehicle, Vector3 eye)
    {
        if (!useOcclusion)
            return eye;
        var from = GetPlayerPosition;
        var back = Maths.DirectionOf(eye - from);
        _room.Obstacles = Obstacles;
        var room = _room.StandBack(from, back, Vector3.Distance(eye, from), Time.Delta);
        return OutOfBody(vehicle, _room.StayBefore(from + (back * room)));
    }

    /// <summary>With a wall close behind the vehicle there is no room but over its roof.</summary>
    private Vector3 OutOfBody(Veltra_CarController vehicle, Vector3 place)
    {
        if (_body.IsEmpty)
            return place;
        // As it lies now, also on its side.
        var aside = Maths.FlatDistance(place, vehicle.Node.ToWorld(_body.Nearest(vehicle.Node.ToLocal(place))));
        var lift = (_body.Through(vehicle.Node.Matrix).Max.Y + AboveRoof - place.Y) * (1 - Maths.Clamp01(aside / NearBody));
        if (lift <= 0)
            return place;
        if (Physics.SphereCast(place, _room.Radius, Vector3.UnitY, out var ceiling, lift, Obstacles))
            lift = ceiling.Distance;
        return place + new Vector3(0, lift, 0);
    }

    /// <summary>Vehicles, other players and loose parts only pass through the view.</summary>
    private static int PassingLayers() =>
        VeltraSettings is { } settings
            ? Layers.Mask(settings.VeltraLayer, settings.VeltraPropLayer, settings.VeltraDetachablePartLayer, CityTraffic.Layer)
                | (1 << RemoteAvatarView.GhostVehicleBodyLayer)
                | (1 << RemoteAvatarView.GhostBodyLayer)
            : 0;
}
