namespace Quarnby.Engine;

/// <summary>Moves the camera on its node to where the live virtual camera looks from, and blends when another goes live.</summary>
[CallOrder(1000)]
public class CameraBrain : Component
{
    private VirtualCamera? _live;
    private CameraBlend _blend;
    private float _blended;
    private Vector3 _fromPosition;
    private Quaternion _fromRotation;
    private float _fromField;

    public CameraBlend DefaultBlend { get; set; } = CameraBlend.Usual;

    public VirtualCamera? Shown => _live.Live;

    protected internal override void LateFrame()
    {
        if (VirtualCamera.Shown is not { } live)
            return;
        if (live != _live)
            Switch(live);
        live.Move(Time.Delta);
        Show(live);
    }

    private void Switch(VirtualCamera next)
    {
        _blend = DefaultBlend;
        _blended = _live is null || _blend.Style == BlendStyle.Cut || _blend.Seconds <= 0 ? 1 : 0;
        _live = next;
        _fromPosition = Node.Position;
        _fromRotation = Node.Rotation;
        _fromField = Get<Camera>()?.FieldOfView ?? next.FieldOfView;
    }

    private void Show(VirtualCamera live)
    {
        if (_blended < 1)
            _blended = Math.Min(1, _blended + (Time.Delta / _blend.Seconds));
        var share = Maths.SmoothStep(0, 1, _blended);
        Node.SetPlace(Vector3.Lerp(_fromPosition, live.Node.Position, share), RotationAt(share, live.Node.Rotation));
        if (Get<Camera>() is { } camera)
            camera.FieldOfView = Maths.Lerp(_fromField, live.FieldOfView, share);
    }

    /// <summary>Each angle by itself, so that the horizon stays level: between two steep views, the shortest turn would tilt it.</summary>
    private Quaternion RotationAt(float share, Quaternion last)
    {
        if (share >= 1)
            return last;
        var (from, to) = (Maths.AnglesOf(_fromRotation), Maths.AnglesOf(last));
        return Maths.FromAngles(
            Maths.LerpAngle(from.X, to.X, share),
            Maths.LerpAngle(from.Y, to.Y, share),
            Maths.LerpAngle(from.Z, to.Z, share)
        );
    }
}
