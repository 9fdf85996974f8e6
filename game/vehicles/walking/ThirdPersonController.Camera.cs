namespace Quarnby;

// The view on foot: the camera hangs on a target below the player, which this turns. While the player walks, the view
// swings round as if it were pulled along on a rod.
public sealed partial class ThirdPersonController
{
    private const float LookThreshold = 0.01f;
    private const float ReferenceRate = 60;
    private const float Teleport = 2;

    /// <summary>What the walking camera follows.</summary>
    public Node? CameraTarget;
    public float TopClamp = 70;
    public float BottomClamp = -30;
    public float CameraAngleOverride;
    public bool LockCameraPosition;

    public float TouchSensitivity = 0.1f;
    public float MaxCameraDeltaTime = 0.0334f;
    public float MaxCameraTurnSpeed = 200;
    public float TouchDragSensitivity = 0.35f;
    public float MaxDragStepDegrees = 35;
    public float TouchDragPitchScale = 0.66f;
    public bool DragOnlyLook = true;

    public bool FollowCamera = true;
    public float FollowRodLength = 4;
    public float FollowStrength = 1;
    public float FollowLookGraceSeconds = 0.6f;
    public bool FollowOnlyWhileSprinting;

    private float _lookGrace;
    private Vector3? _followedFrom;

    public float CameraYaw { get; private set; }
    public float CameraPitch { get; private set; }

    public void ResetCameraYaw(float yawDegrees)
    {
        (CameraYaw, CameraPitch) = (yawDegrees, 0);
        ForgetFollow();
        ApplyCamera();
    }

    /// <summary>Takes effect with the next camera step.</summary>
    public void SetCameraOrientation(float yaw, float pitch) =>
        (CameraYaw, CameraPitch) = (yaw, Math.Clamp(WithinTurn(pitch), BottomClamp, TopClamp));

    private void TurnCamera(CharacterInputs inputs)
    {
        var sensitivity = CameraPrefs.LookSensitivity;
        var looked = !LockCameraPosition && (LookByStick(inputs.look, sensitivity) | LookByDrag(inputs.lookDelta, sensitivity));
        inputs.lookDelta = default;
        Follow(inputs, looked);
        CameraYaw = WithinTurn(CameraYaw);
        CameraPitch = Math.Clamp(WithinTurn(CameraPitch), BottomClamp, TopClamp);
        ApplyCamera();
    }

    private bool LookByStick(Vector2 look, float sensitivity)
    {
        if (look.LengthSquared() < LookThreshold)
            return false;
        if (DragOnlyLook)
            return true;
        var seconds = MathF.Min(Time.Delta, MaxCameraDeltaTime);
        var step = look * (sensitivity * TouchSensitivity * ReferenceRate * seconds);
        Look(step, seconds * sensitivity * MaxCameraTurnSpeed);
        return true;
    }

    private bool LookByDrag(Vector2 drag, float sensitivity)
    {
        if (Time.Delta <= 0 || drag == default)
            return false;
        Look(drag * new Vector2(1, TouchDragPitchScale) * TouchDragSensitivity * sensitivity, sensitivity * MaxDragStepDegrees);
        return true;
    }

    private void Look(Vector2 degrees, float most)
    {
        CameraYaw += Math.Clamp(degrees.X, -most, most);
        CameraPitch += Math.Clamp(degrees.Y, -most, most);
    }

    private void Follow(CharacterInputs inputs, bool looked)
    {
        var position = Node.Position;
        var before = _followedFrom;
        _followedFrom = position;
        if (before is null || !FollowCamera || LockCameraPosition)
            return;
        if (looked)
            _lookGrace = FollowLookGraceSeconds;
        else if (_lookGrace > 0)
            _lookGrace -= Time.Delta;
        if (
            _lookGrace > 0
            || Time.Delta == 0
            || inputs.move == default
            || (FollowOnlyWhileSprinting && !inputs.sprint)
            || FollowRodLength < 0.1f
        )
            return;

        var way = (position - before.Value) with { Y = 0 };
        if (way.LengthSquared() is < 1e-8f or > Teleport * Teleport)
            return;
        var (sin, cos) = MathF.SinCos(CameraYaw * Maths.ToRadians);
        var rod = FollowRodLength + (way.X * sin) + (way.Z * cos);
        if (rod < 0.1f)
            return;
        CameraYaw += MathF.Atan2((way.X * cos) - (way.Z * sin), rod) * Maths.ToDegrees * FollowStrength;
    }

    private void ForgetFollow() => (_followedFrom, _lookGrace) = (null, 0);

    private void ApplyCamera()
    {
        if (CameraTarget.Live is { } target)
            target.Rotation = Maths.FromAngles(CameraPitch + CameraAngleOverride, CameraYaw, 0);
    }

    private static float WithinTurn(float angle) =>
        angle < -360 ? angle + 360
        : angle > 360 ? angle - 360
        : angle;
}
