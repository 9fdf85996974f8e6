namespace Quarnby;

/// <summary>A drag, or the gamepad's right stick, swings the menu's camera round the chosen class; it runs out softly.</summary>
public sealed class MenuCameraOrbit : Widget
{
    /// <summary>Widths of the screen that a full stick drags in a second.</summary>
    private const float StickSpeed = 0.3f;
    private const float SpeedResponse = 12,
        LeastSpeed = 0.5f;

    public MenuCameraDirector cameraDirector = null!;
    public PodiumClickDetector podiumClickDetector = null!;

    /// <summary>By class.</summary>
    public Node[] orbitPivots = [];
    public float pivotHeightOffset = 1.1f;
    public float degreesPerScreenWidth = 200;
    public bool invertDirection;
    public bool invertVertical;
    public float minYawDegrees = -60;
    public float maxYawDegrees = 60;
    public float minPitchDegrees = -10;
    public float maxPitchDegrees = 25;
    public bool inertiaEnabled = true;
    public float inertiaDecay = 5;

    private (Vector3 Position, Quaternion Rotation)[] _defaults = [];
    private bool _orbitEnabled = true;
    private int _focusedCameraIndex = -1;
    private PointerDrag _drag;

    // Yaw and pitch in degrees, and in degrees a second.
    private Vector2 _angles,
        _velocity;

    protected override void Prepare()
    {
        var cameras = Enumerable.Range(0, cameraDirector.CameraCount).Select(i => cameraDirector.GetCameraAt(i)!.Node);
        _defaults = [.. cameras.Select(static node => (node.Position, node.Rotation))];
        _focusedCameraIndex = cameraDirector.FocusedCameraIndex;
        Listen(cameraDirector.OnFocusChanged, Follow);
    }

    protected override void Frame()
    {
        if (!_orbitEnabled || cameraDirector.IsIntroActive || !podiumClickDetector.ClickEnabled)
            Halt();
        else if ((_drag.Read() ?? StickDrag()) is { } way)
            Drag(way);
        else
            RunOut();
    }

    /// <summary>What the right stick does in this frame, as if it dragged.</summary>
    public static Vector2? StickDrag()
    {
        var stick = new Vector2(Input.Axis(InputAxis.GamepadRightX), Input.Axis(InputAxis.GamepadRightY));
        return stick.Length() > 0.2f ? stick * StickSpeed * Time.RealDelta : null;
    }

    public void SetOrbitEnabled(bool isEnabled)
    {
        _orbitEnabled = isEnabled;
        if (!isEnabled)
            Halt();
    }

    public Node? GetPivot(int characterIndex) => orbitPivots.ElementAtOrDefault(characterIndex);

    private void Halt()
    {
        _drag.End();
        _velocity = Vector2.Zero;
    }

    private void Drag(Vector2 way)
    {
        var turned = Turn(way * degreesPerScreenWidth * new Vector2(invertDirection ? 1 : -1, invertVertical ? -1 : 1));
        if (Time.RealDelta > 0.0001f)
            _velocity = Vector2.Lerp(_velocity, turned / Time.RealDelta, Maths.EaseShare(SpeedResponse, Time.RealDelta));
    }

    private void RunOut()
    {
        _velocity = new(Kept(_velocity.X), Kept(_velocity.Y));
        if (_velocity == Vector2.Zero)
            return;
        var wanted = _velocity * Time.RealDelta;
        var cut = Vector2.Abs(wanted - Turn(wanted));
        _velocity *= new Vector2(cut.X > 0.001f ? 0 : 1, cut.Y > 0.001f ? 0 : 1) * MathF.Exp(-inertiaDecay * Time.RealDelta);

        float Kept(float speed) => inertiaEnabled && MathF.Abs(speed) >= LeastSpeed ? speed : 0;
    }

    /// <returns>As much of it as the limits allow.</returns>
    private Vector2 Turn(Vector2 by)
    {
        var before = _angles;
        _angles = Vector2.Clamp(_angles + by, new(minYawDegrees, minPitchDegrees), new(maxYawDegrees, maxPitchDegrees));
        ApplyPose();
        return _angles - before;
    }

    private void ApplyPose()
    {
        if (cameraDirector.GetCameraAt(_focusedCameraIndex) is not { } camera || GetPivot(cameraDirector.FocusedIndex) is not { } pivot)
            return;
        var (position, rotation) = _defaults[_focusedCameraIndex];
        var centre = pivot.Position + new Vector3(0, pivotHeightOffset, 0);
        var right = Vector3.Transform(Vector3.UnitX, rotation) with { Y = 0 };
        right = right.LengthSquared() < 0.0001f ? Vector3.UnitX : Vector3.Normalize(right);
        var yaw = Maths.Yaw(_angles.X);
        var turn = Maths.Then(yaw, Quaternion.CreateFromAxisAngle(Vector3.Transform(right, yaw), _angles.Y * Maths.ToRadians));
        camera.Node.SetPlace(centre + Vector3.Transform(position - centre, turn), Maths.Then(rotation, turn));
    }

    private void Follow(int characterIndex)
    {
        Halt();
        var index = cameraDirector.CameraIndexFor(characterIndex);
        if (index == _focusedCameraIndex)
            return;
        (_focusedCameraIndex, _angles) = (index, Vector2.Zero);
        ApplyPose();
    }
}
