/*
 * Steers the camera during a ride. TuneCamera sets the angles at boarding and changes the virtual
 * camera's body, Orbit updates the angles each late frame, and RestoreCamera gives the body its
 * former values back. The yaw shown is the sum of a base that trails the seat and an offset from
 * dragging, so the view keeps turning with the vehicle while the player looks aside.
 */
namespace Quarnby;

// The walking camera, farther away: it swings in behind the vehicle, and a drag looks around for a while.
public sealed partial class PassengerRideController
{
    private const float CameraFollowSharpness = 3,
        CameraPitchDegrees = 14,
        PitchMin = -20,
        PitchMax = 70,
        RideCameraDistanceMultiplier = 1.7f;
    private const float TouchDragSensitivity = 0.35f,
        MaxDragStepDegrees = 35,
        ReferenceCanvasHeight = 900,
        OrbitReturnDelay = 2.5f,
        OrbitReturnSharpness = 2.5f;

    private Node? _cameraTarget;
    /// <summary>
    /// The body with its values from before the ride; null while nothing has been changed, which
    /// makes a second RestoreCamera do nothing.
    /// </summary>
    private (FollowBody Body, float Distance, int Obstacles)? _tuned;
    private float _camBaseYaw,
        _camYawOffset,
        _camPitch;
    /// <summary>
    /// Negative infinity at boarding, so the wait for the return counts as over until the first
    /// drag.
    /// </summary>
    private double _lastLookTime;

    /// <summary>The finger or the mouse that drags.</summary>
    private int? _activePointer;

    private void TuneCamera(Node player, Node seat)
    {
        _cameraTarget = player.Get<ThirdPersonController>()?.CameraTarget;
        (_camBaseYaw, _camYawOffset, _camPitch) = (seat.Angles.Y, 0, CameraPitchDegrees);
        (_lastLookTime, _activePointer) = (double.NegativeInfinity, null);
        ApplyCamera();
        if (VirtualCamera.All.FirstOrDefault(camera => camera.Follow == _cameraTarget)?.Body is not { } body)
            return;
        // Saved before the two changes below; otherwise the longer distance would be restored and
        // grow with every ride.
        _tuned = (body, body.Distance, body.Obstacles);
        body.Distance *= RideCameraDistanceMultiplier;
        body.Obstacles &= ~Layers.Mask("Veltra_Vehicle", "Veltra_WheelCollider", "Veltra_DetachablePart");
    }

    private void RestoreCamera()
    {
        if (_tuned is var (body, distance, obstacles))
            (body.Distance, body.Obstacles) = (distance, obstacles);
        _tuned = null;
    }

    private void Orbit(Node seat)
    {
        _camBaseYaw = Maths.LerpAngle(_camBaseYaw, seat.Angles.Y, Maths.EaseShare(CameraFollowSharpness, Time.Delta));
        // Scaled by screen height: on a screen 1800 high, 100 pixels count as 50 and give 17.5
        // degrees. The limit of 35 applies before the player's sensitivity, which can therefore
        // raise it.
        var step = Dragged() * (ReferenceCanvasHeight / Math.Max(Screen.Height, 1) * TouchDragSensitivity);
        step = Vector2.Clamp(step, new(-MaxDragStepDegrees), new(MaxDragStepDegrees)) * CameraPrefs.LookSensitivity;
        (_camYawOffset, _camPitch) = (_camYawOffset + step.X, Math.Clamp(_camPitch + step.Y, PitchMin, PitchMax));
        if (_activePointer is not null)
            _lastLookTime = Time.Now;
        // A finger held still also renews the time above, so the view swings back only 2.5 seconds
        // after release.
        if (Time.Now - _lastLookTime > OrbitReturnDelay)
        {
            var share = Maths.EaseShare(OrbitReturnSharpness, Time.Delta);
            _camYawOffset = Maths.LerpAngle(_camYawOffset, 0, share);
            _camPitch = Maths.Lerp(_camPitch, CameraPitchDegrees, share);
        }
        ApplyCamera();
    }

    /// <summary>Pixels since the last frame, of a drag that began beside the interface.</summary>
    private Vector2 Dragged()
    {
        var pointers = Input.Pointers;
        for (var i = 0; i < pointers.Count; i++)
            if (pointers[i] is { IsDown: true } pointer && pointer.Id == _activePointer)
                return pointer.Delta;
        // No tracked pointer is down any more. A press found now is only remembered, the first in
        // the list winning, and its movement counts from the next frame.
        _activePointer = null;
        for (var i = 0; i < pointers.Count; i++)
            if (pointers[i].WasPressed && !Interface.IsPointerOver(pointers[i].Id))
                _activePointer ??= pointers[i].Id;
        return default;
    }

    private void ApplyCamera() => _cameraTarget.Live?.Rotation = Maths.FromAngles(_camPitch, _camBaseYaw + _camYawOffset, 0);
}
