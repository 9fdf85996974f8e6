namespace Quarnby;

/// <summary>
/// Steering by turning the device like a wheel. Straight ahead is however it is held when the steering begins, and again
/// after the player came back, turned the screen or changed the settings.
/// </summary>
public static class MobileTiltSteering
{
    private const float BaseFullLockAngle = 25,
        DeadZoneAngle = 2.5f,
        SmoothTime = 0.06f;

    // Lying flat, the device doesn't tell how it is turned. In g, across the screen.
    private const float MinPlanarGravity = 0.25f,
        FullPlanarGravity = 0.45f,
        CalibrateMinPlanarGravity = 0.35f;

    private static Vector2? s_gravity,
        s_neutral;
    private static ScreenOrientation s_orientation;
    private static long s_frame;
    private static float s_steer;

    /// <summary>−1 left to 1 right.</summary>
    public static float ReadSteer()
    {
        if (s_frame != Time.FrameNumber)
            (s_frame, s_steer) = (Time.FrameNumber, Compute());
        return s_steer;
    }

    [AtStart(StartStage.Earliest)]
    public static void Recalibrate()
    {
        s_gravity = null;
        s_neutral = null;
        s_frame = -1;
    }

    private static float Compute()
    {
        if (Input.Acceleration is not { } acceleration)
            return 0;
        var sample = new Vector2(acceleration.X, acceleration.Y);
        var gravity = s_gravity is { } last ? last + ((sample - last) * Maths.EaseShare(1 / SmoothTime, Time.RealDelta)) : sample;
        s_gravity = gravity;
        if (s_orientation != Screen.Orientation)
            s_neutral = null;
        var planar = gravity.Length();
        if (s_neutral is null)
        {
            if (planar < CalibrateMinPlanarGravity)
                return 0;
            (s_neutral, s_orientation) = (MainAxisOf(gravity), Screen.Orientation);
        }
        var strength = Maths.InverseLerp(MinPlanarGravity, FullPlanarGravity, planar);
        return strength * Steer(AngleBetween(s_neutral.Value, gravity));
    }

    private static float Steer(float angle)
    {
        var beyond = MathF.Abs(angle) - DeadZoneAngle;
        if (beyond <= 0)
            return 0;
        var full = (BaseFullLockAngle / MathF.Max(ControlPrefs.TiltSensitivity, 0.1f)) - DeadZoneAngle;
        return MathF.CopySign(Maths.Clamp01(beyond / MathF.Max(full, 1)), angle);
    }

    private static Vector2 MainAxisOf(Vector2 gravity)
    {
        if (MathF.Abs(gravity.X) >= MathF.Abs(gravity.Y))
            return new(gravity.X < 0 ? -1 : 1, 0);
        return new(0, gravity.Y < 0 ? -1 : 1);
    }

    private static float AngleBetween(Vector2 from, Vector2 to) =>
        MathF.Atan2((from.X * to.Y) - (from.Y * to.X), Vector2.Dot(from, to)) * Maths.ToDegrees;
}
