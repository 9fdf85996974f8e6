/*
 * Keeps the table's measures, cushions, pockets and balls as the shared state on which racking,
 * sweeps and shots work. The constructor makes the event buffer, applies a geometry and then
 * racks, in that order, because the rack is laid out from the measures. ApplyGeometry copies a
 * corrected geometry into fields and hands it to BuildTable, which turns it into cushion segments
 * and pockets through AddSegment and AddPocket. The table's centre is the origin, with x along its
 * length and y across it.
 */
namespace Quarnby;

/// <summary>
/// Sixteen balls on a table, seen from above. It draws no random numbers and steps in fixed time, so a copy plays a shot
/// exactly as the table will. Ball 0 is the cue ball, 1 to 7 are the solids, 9 to 15 the stripes.
/// </summary>
public sealed partial class BilliardSim
{
    /// <summary>
    /// SegmentCount must match what BuildTable adds: 6 cushions and 2 jaws for each of 6 pockets, 6
    /// + 12 = 18.
    /// </summary>
    public const int BallCount = 16,
        CueBall = 0,
        EightBall = 8,
        PocketCount = 6,
        SegmentCount = 18;
    public const float Gravity = 9.81f;

    private const float Epsilon = 1e-6f,
        InvSqrt2 = 0.70710677f;

    private readonly Segment[] _segments = new Segment[SegmentCount];
    private readonly Vector2[] _pocketCenter = new Vector2[PocketCount],
        _pocketMouth = new Vector2[PocketCount];
    private readonly float[] _pocketRadius = new float[PocketCount];
    private readonly BallState[] _balls = new BallState[BallCount];

    private float _r,
        _halfLength,
        _halfWidth,
        _muSlide,
        _muRoll,
        _muSpin,
        _eBall,
        _eCushion,
        _muCushion,
        _minShotSpeed,
        _maxShotSpeed,
        _tipOffset,
        _rackGap,
        _swerve,
        _jumpThreshold,
        _jumpMinPower,
        _jumpMaxHeight,
        _jumpAngle,
        _landBounce;
    private int _segmentCount;

    public BilliardSim(BilliardTableGeometry? geometry, int eventCapacity = 0)
    {
        // Holds at least 8 events, even for a capacity of 0; Record drops what no longer fits.
        _events = new Event[Math.Max(eventCapacity, 8)];
        ApplyGeometry(geometry);
        // The fixed seed gives each new table the same first rack.
        RackEightBall(1);
    }

    public float BallRadius => _r;
    public float HalfLength => _halfLength;
    public float HalfWidth => _halfWidth;
    public float MinShotSpeed => _minShotSpeed;
    public float MaxShotSpeed => _maxShotSpeed;
    public float RollFriction => _muRoll;
    public float HeadStringX => -_halfLength / 2;
    public Vector2 HeadSpot => new(HeadStringX, 0);
    public Vector2 FootSpot => new(_halfLength / 2, 0);
    public int SegmentTotal => _segmentCount;

    /// <summary>The six cushions come first, then two jaws for each pocket, from the mouth outward.</summary>
    public Segment GetSegment(int i) => _segments[i];

    /// <summary>Pockets 0 to 3 are the corners, 4 and 5 the sides.</summary>
    public Vector2 GetPocketCenter(int i) => _pocketCenter[i];

    /// <summary>
    /// Pots are aimed at this midpoint of the opening, not at the centre, which lies deeper by the
    /// pocket's depth.
    /// </summary>
    public Vector2 GetPocketMouth(int i) => _pocketMouth[i];

    public float GetPocketRadius(int i) => _pocketRadius[i];

    public BallState GetBall(int i) => _balls[i];

    /// <summary>
    /// Can be called again for other measures: the segments and pockets are rebuilt, while the
    /// balls stay where they are.
    /// </summary>
    public void ApplyGeometry(BilliardTableGeometry? geometry)
    {
        if (geometry is null)
            Log.Warning("[BilliardSim] Нет BilliardTableGeometry — беру размеры по умолчанию.");
        // Corrected returns a copy, so later changes to the caller's geometry have no effect until
        // it is applied again.
        var g = (geometry ?? new()).Corrected();
        _r = g.ballRadius;
        _halfLength = g.halfLength;
        _halfWidth = g.halfWidth;
        _muSlide = g.slideFriction;
        _muRoll = g.rollFriction;
        _muSpin = g.spinFriction;
        _eBall = Math.Clamp(g.ballRestitution, 0.1f, 1);
        _eCushion = Math.Clamp(g.cushionRestitution, 0.1f, 1);
        _muCushion = Maths.Clamp01(g.cushionFriction);
        _minShotSpeed = g.minShotSpeed;
        _maxShotSpeed = g.maxShotSpeed;
        _tipOffset = Math.Clamp(g.maxTipOffset, 0.1f, 0.7f);
        _swerve = Math.Clamp(g.swerve, 0, 2);
        _jumpThreshold = Math.Clamp(g.jumpSpinThreshold, 0.3f, 1);
        _jumpMinPower = Maths.Clamp01(g.jumpMinPower);
        // At least 5 degrees keeps the tangent in Launch above zero, which it divides by.
        _jumpAngle = Math.Clamp(g.jumpLaunchAngleDeg, 5, 45) * Maths.ToRadians;
        // From radii to metres, by default 0.028575 * 4 = 0.1143; at 0 Strike launches no jumps.
        _jumpMaxHeight = _r * g.maxJumpHeightRadii;
        _landBounce = Math.Clamp(g.landBounce, 0, 0.9f);
        _rackGap = g.rackGap;
        BuildTable(g);
    }

    private void BuildTable(BilliardTableGeometry g)
    {
        var (l, w) = (_halfLength, _halfWidth);
        // A corner mouth is measured diagonally, so each cushion stops short by mouth / √2: 0.115
        // gives about 0.0813.
        var (corner, side) = (g.cornerMouth * InvSqrt2, g.sideMouth / 2);
        // Without this a second build would write past the end of the segment array.
        _segmentCount = 0;
        foreach (var y in (ReadOnlySpan<float>)[-w, w])
        {
            // The default target is the origin, so cushion normals point into the table.
            AddSegment(new(-l + corner, y), new(-side, y), toward: default);
            AddSegment(new(side, y), new(l - corner, y), toward: default);
        }
        foreach (var x in (ReadOnlySpan<float>)[-l, l])
            AddSegment(new(x, -w + corner), new(x, w - corner), toward: default);

        for (var i = 0; i < 4; i++)
        {
            var sign = new Vector2(i % 2 == 0 ? -1 : 1, i < 2 ? -1 : 1);
            // The ends of the two cushions that meet at this corner, mirrored by sign into its
            // quadrant.
            var (p, q) = (sign * new Vector2(l - corner, w), sign * new Vector2(l, w - corner));
            AddPocket(i, p, q, sign * InvSqrt2, g.jawLength, g.cornerPocketDepth, g.cornerPocketRadius);
        }
        for (var i = 4; i < PocketCount; i++)
        {
            var sign = i == 4 ? -1 : 1;
            AddPocket(i, new(-side, sign * w), new(side, sign * w), new(0, sign), g.jawLength, g.sidePocketDepth, g.sidePocketRadius);
        }
    }

    private void AddPocket(int i, Vector2 p, Vector2 q, Vector2 outward, float jaw, float depth, float radius)
    {
        // Each jaw faces the other's starting point, so their normals point into the opening
        // between them.
        AddSegment(p, p + (outward * jaw), toward: q);
        AddSegment(q, q + (outward * jaw), toward: p);
        _pocketMouth[i] = (p + q) / 2;
        _pocketCenter[i] = _pocketMouth[i] + (outward * depth);
        _pocketRadius[i] = radius;
    }

    private void AddSegment(Vector2 a, Vector2 b, Vector2 toward)
    {
        var length = Vector2.Distance(a, b);
        var dir = length > Epsilon ? (b - a) / length : Vector2.UnitX;
        // The left side is taken unless the target lies to the right: the cushion at -w keeps (0,
        // 1), the one at +w is flipped to (0, -1).
        var normal = Vector2.Dot(toward - a, LeftOf(dir)) < 0 ? -LeftOf(dir) : LeftOf(dir);
        _segments[_segmentCount++] = new(a, b, dir, normal, length);
    }

    private static Vector2 LeftOf(Vector2 v) => new(-v.Y, v.X);

    /// <summary>A cushion or a jaw; its normal points to the side on which the balls are.</summary>
    public readonly record struct Segment(Vector2 a, Vector2 b, Vector2 dir, Vector2 normal, float length);
}
