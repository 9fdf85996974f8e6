/*
 * Works out a camera distance and height for vehicle and trailer together when they are hitched,
 * and eases the camera there. HitchChanged starts it, Meet begins a transition if the camera
 * follows the towing vehicle, and Ease moves the view frame by frame. While nothing is towed and
 * no transition runs, SampleBase keeps the ordinary view in _base, to which Ease returns after
 * unhitching. The coupling on the same node is told a view too, for when the camera reads it.
 */
namespace Quarnby;

/// <summary>Takes the driving camera back and up as far as vehicle and trailer together need, and home again afterwards.</summary>
public sealed class TrailerCameraTuner : Component
{
    private const float RefreshPeriod = 0.5f,
        RigLengthFallback = 12;

    /// <summary>At least so much farther and higher than without a trailer.</summary>
    public float distanceMultiplier = 1.15f,
        heightMultiplier = 1.15f;
    public float distancePerRigLength = 1.2f,
        heightPerDistance = 0.35f,
        extraDistance;
    public float minDistance = 8,
        maxDistance = 30;
    public float minHeight = 2.5f,
        maxHeight = 12;
    public float transitionDuration = 1.2f;

    private Veltra_TrailerController _coupling = null!;
    private Veltra_CarController? _vehicle;
    /// <summary>
    /// Cleared at each change of hitch, so that while towing the next Frame with a camera calls
    /// Meet, even if there was none at the hitching.
    /// </summary>
    private CameraTarget? _seenTarget;
    private double _nextSample;

    // Each is a distance and a height.
    private Vector2? _base;
    private Vector2 _target,
        _from;

    /// <summary>None while no transition runs.</summary>
    private float? _progress;

    private static Veltra_Camera? Camera => DrivingScene.Current.Camera;

    protected override void Created() => _coupling = Get<Veltra_TrailerController>()!;

    protected override void Activated() => WhileActive.Listen(GameTrailer.OnHitchChanged, HitchChanged);

    protected override void Frame()
    {
        if (Camera is not { } camera)
            return;
        if (_vehicle is not null && camera.cameraTarget != _seenTarget)
            Meet(camera);
        if (_progress is { } progress)
            Ease(camera, progress);
        else if (_vehicle is null && Time.Now >= _nextSample)
            SampleBase(camera);
    }

    /// <summary>
    /// The way home needs a sampled _base, a camera without auto focus, and a target that is this
    /// vehicle or has none. Otherwise the camera stays as it is.
    /// </summary>
    private void HitchChanged(GameTrailer trailer, Veltra_CarController vehicle, bool attachedNow)
    {
        // The signal is shared by all trailers, so news of the others is passed over.
        if (trailer.Node != Node)
            return;
        _vehicle = attachedNow ? vehicle : null;
        _seenTarget = null;
        _progress = null;
        if (attachedNow)
        {
            _target = TargetFor(vehicle);
            TellCoupling(_target);
            if (Camera is { } camera)
                Meet(camera);
        }
        else if (_base is not null && Camera is { TPSAutoFocus: false } camera && (camera.cameraTarget.playerVehicle ?? vehicle) == vehicle)
            (_from, _progress) = (ViewOf(camera), 0);
    }

    /// <summary>The camera has a new target, such as when the driver got in again.</summary>
    private void Meet(Veltra_Camera camera)
    {
        (_seenTarget, _progress) = (camera.cameraTarget, null);
        if (_seenTarget.playerVehicle != _vehicle)
        {
            TellCoupling(_target);
            return;
        }
        camera.StopRoutines();
        (_from, _progress) = (ViewOf(camera), 0);
        // The present view, not the goal: a camera that begins to read the coupling during the
        // transition then starts from where that began.
        TellCoupling(_from);
    }

    private void Ease(Veltra_Camera camera, float progress)
    {
        // A duration near zero finishes at once instead of being divided by.
        progress = transitionDuration <= 0.001f ? 1 : progress + (Time.Delta / transitionDuration);
        // Without a vehicle _base is set here: the way home starts only when it is, and nothing
        // clears it.
        var view = Vector2.Lerp(_from, _vehicle is null ? _base!.Value : _target, Maths.SmoothStep(0, 1, progress));
        (camera.TPSDistance, camera.TPSHeight) = (view.X, view.Y);
        _progress = progress < 1 ? progress : null;
        if (_progress is null && _vehicle is not null)
            TellCoupling(_target);
    }

    private void SampleBase(Veltra_Camera camera)
    {
        _nextSample = Time.Now + RefreshPeriod;
        // In this mode the view is not the ordinary one; kept as _base, it would be enlarged again
        // at the next hitching.
        if (camera.cameraMode == CameraMode.TRUCKTRAILER)
            return;
        _base = ViewOf(camera);
        TellCoupling(_base.Value);
    }

    /// <summary>
    /// A length of 16 and an offset of 1.5 give a distance of 1.5 + 16 × 1.2 = 20.7 and a height of
    /// about 7.2. A length of 30 without offset gives 36 and 12.6, cut to 30 and 12: the limits
    /// come last and win over the multipliers.
    /// </summary>
    private Vector2 TargetFor(Veltra_CarController vehicle)
    {
        var (length, offset) = MeasureRig(vehicle);
        var distance = extraDistance + offset + (length * distancePerRigLength);
        var view = new Vector2(distance, distance * heightPerDistance);
        if (_base is { } usual)
            view = Vector2.Max(view, usual * new Vector2(distanceMultiplier, heightMultiplier));
        return Vector2.Clamp(view, new(minDistance, minHeight), new(maxDistance, maxHeight));
    }

    /// <summary>As if the trailer stood straight. The offset is how far ahead of the rig's middle the camera aims.</summary>
    private (float Length, float Offset) MeasureRig(Veltra_CarController vehicle)
    {
        var tractor = Veltra_GetBounds.Around(vehicle.Node);
        var trailer = Veltra_GetBounds.Around(Node);
        if (tractor.IsEmpty || trailer.IsEmpty)
            return (RigLengthFallback, 0);
        // Where the trailer's origin lies along the vehicle once pin and hitch meet: a hitch at -2
        // and a pin at 5 give -7. Without a hitch, its present place serves.
        var origin = GameTrailer.FindHitch(vehicle) is { } hitch
            ? vehicle.Node.ToLocal(hitch.Node.Position).Z - Node.ToLocal(_coupling.TrailerConnectionPoint.Position).Z
            : vehicle.Node.ToLocal(Node.Position).Z;
        var front = MathF.Max(tractor.Max.Z, origin + trailer.Max.Z);
        var back = MathF.Min(tractor.Min.Z, origin + trailer.Min.Z);
        // With that -7, a tractor from -3 to 3 and a trailer from -6 to 6 reach from 3 to -13, so
        // 16 long. The aim is halfway between the vehicle's origin and the trailer's centre, at
        // -3.5; the middle is at -5, hence an offset of 1.5.
        return (MathF.Max(1, front - back), (origin + trailer.Centre.Z - front - back) / 2);
    }

    /// <summary>The camera reads these whenever it begins to follow vehicle and trailer.</summary>
    private void TellCoupling(Vector2 view)
    {
        _coupling.TPSDistance = view.X;
        _coupling.TPSHeight = view.Y;
        _coupling.manualSetCameraDistanceAndHeight = true;
    }

    private static Vector2 ViewOf(Veltra_Camera camera) => new(camera.TPSDistance, camera.TPSHeight);
}
