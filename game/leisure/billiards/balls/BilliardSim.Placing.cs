namespace Quarnby;

// Racking, and putting a ball down by hand.
public sealed partial class BilliardSim
{
    private const int FreeSpotRings = 24,
        FreeSpotDirections = 12;

    /// <summary>One xorshift step.</summary>
    public static uint NextRandom(ref uint state)
    {
        state ^= state << 13;
        state ^= state >> 17;
        return state ^= state << 5;
    }

    /// <summary>A xorshift generator would stay at 0 for ever.</summary>
    internal static uint FirstState(uint seed) => seed == 0 ? 0x9E3779B9 : seed;

    /// <summary>The eight in the middle, a solid and a stripe in the back corners, the others shuffled.</summary>
    public void RackEightBall(uint seed)
    {
        Span<byte> shuffled = [2, 3, 4, 5, 6, 7, 10, 11, 12, 13, 14, 15];
        var state = FirstState(seed);
        for (var n = shuffled.Length - 1; n > 0; n--)
        {
            var k = (int)(NextRandom(ref state) % (n + 1));
            (shuffled[n], shuffled[k]) = (shuffled[k], shuffled[n]);
        }
        var swapsCorners = (NextRandom(ref state) & 1) == 1;
        var d = _r + _rackGap;
        var (place, next) = (0, 0);
        for (var row = 0; row < 5; row++)
        for (var p = 0; p <= row; p++)
        {
            var ball = place++ switch
            {
                4 => EightBall,
                10 => swapsCorners ? 9 : 1,
                14 => swapsCorners ? 1 : 9,
                _ => shuffled[next++],
            };
            _balls[ball] = BallState.AtRest(new(FootSpot.X + (d * 1.7320508f * row), 2 * d * (p - (row / 2f))));
        }
        _balls[CueBall] = BallState.AtRest(HeadSpot);
        ResetShot();
    }

    /// <summary>On the cloth, clear of the other balls, and not where a pocket would take it at the first touch.</summary>
    public bool IsValidPlacement(int ball, Vector2 pos, bool headStringOnly)
    {
        var isOnCloth = MathF.Abs(pos.X) <= _halfLength - _r && MathF.Abs(pos.Y) <= _halfWidth - _r;
        if (!isOnCloth || (headStringOnly && pos.X > HeadStringX) || PocketUnder(pos) >= 0)
            return false;
        for (var i = 0; i < BallCount; i++)
            if (i != ball && _balls[i].onTable && Vector2.DistanceSquared(_balls[i].pos, pos) < 4 * _r * _r)
                return false;
        return true;
    }

    public bool TryPlaceBall(int ball, Vector2 pos, bool headStringOnly)
    {
        if (ball is < 0 or >= BallCount || _moving || !IsValidPlacement(ball, pos, headStringOnly))
            return false;
        _balls[ball] = BallState.AtRest(pos);
        return true;
    }

    /// <summary>The preferred point or the first valid one on rings around it; where there is none, the preferred one all the same.</summary>
    public Vector2 FindFreeSpot(int ball, Vector2 preferred, bool headStringOnly)
    {
        if (IsValidPlacement(ball, preferred, headStringOnly))
            return preferred;
        for (var ring = 1; ring <= FreeSpotRings; ring++)
        for (var k = 0; k < FreeSpotDirections; k++)
        {
            var spot = preferred + (ShotInput.DirectionOf(k * MathF.Tau / FreeSpotDirections) * (ring * _r));
            if (IsValidPlacement(ball, spot, headStringOnly))
                return spot;
        }
        return preferred;
    }
}
