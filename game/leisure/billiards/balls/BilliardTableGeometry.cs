namespace Quarnby;

/// <summary>The measures and materials of a pool table, in metres and seconds. The defaults are a seven-foot table.</summary>
public sealed class BilliardTableGeometry
{
    public float halfLength = 0.99f;
    public float halfWidth = 0.495f;
    public float ballRadius = 0.028575f;

    public float cornerMouth = 0.115f;
    public float sideMouth = 0.13f;

    /// <summary>From the middle of the mouth to the pocket's centre.</summary>
    public float cornerPocketDepth = 0.05f;
    public float cornerPocketRadius = 0.055f;
    public float sidePocketDepth = 0.045f;
    public float sidePocketRadius = 0.055f;
    public float jawLength = 0.06f;

    public float slideFriction = 0.2f;
    public float rollFriction = 0.01f;
    public float spinFriction = 0.1f;
    public float ballRestitution = 0.95f;
    public float cushionRestitution = 0.75f;
    public float cushionFriction = 0.2f;

    public float minShotSpeed = 0.3f;
    public float maxShotSpeed = 7;

    /// <summary>How far from the ball's centre the tip may hit, as a share of the radius.</summary>
    public float maxTipOffset = 0.5f;

    /// <summary>How much side spin bends the way of a ball.</summary>
    public float swerve = 1.5f;

    /// <summary>How far below the centre the tip must hit for a jump.</summary>
    public float jumpSpinThreshold = 0.75f;
    public float jumpMinPower = 0.35f;
    public float jumpLaunchAngleDeg = 25;
    public float maxJumpHeightRadii = 4;
    public float landBounce = 0.4f;
    public float rackGap = 0.0002f;

    /// <summary>A copy with every measure within what a table can be built of.</summary>
    public BilliardTableGeometry Corrected()
    {
        var g = (BilliardTableGeometry)MemberwiseClone();
        var r = g.ballRadius = MathF.Max(ballRadius, 0.005f);
        g.halfLength = MathF.Max(halfLength, 12 * r);
        g.halfWidth = MathF.Max(halfWidth, 8 * r);
        g.cornerMouth = MathF.Max(cornerMouth, 2.2f * r);
        g.sideMouth = MathF.Max(sideMouth, 2.2f * r);
        g.cornerPocketDepth = MathF.Max(cornerPocketDepth, 0);
        g.cornerPocketRadius = MathF.Max(cornerPocketRadius, r);
        g.sidePocketDepth = MathF.Max(sidePocketDepth, 0);
        g.sidePocketRadius = MathF.Max(sidePocketRadius, r);
        g.jawLength = MathF.Max(jawLength, r);
        g.slideFriction = MathF.Max(slideFriction, 0.01f);
        g.rollFriction = MathF.Max(rollFriction, 0.001f);
        g.spinFriction = MathF.Max(spinFriction, 0.001f);
        g.minShotSpeed = MathF.Max(minShotSpeed, 0.05f);
        g.maxShotSpeed = MathF.Max(maxShotSpeed, g.minShotSpeed + 0.1f);
        g.maxJumpHeightRadii = MathF.Max(maxJumpHeightRadii, 0);
        g.rackGap = MathF.Max(rackGap, 0);
        return g;
    }
}
