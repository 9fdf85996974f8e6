/*
 * Turns one seed into a repeatable row of floats, as each draw shifts four words along by one.
 */
namespace Quarnby;

/// <summary>The dice of one detail cell: xorshift128.</summary>
public struct DetailRandom
{
    private const uint kSeedFactor = 1812433253;

    private uint x,
        y,
        z,
        w;

    public DetailRandom(uint seed)
    {
        x = seed;
        y = (kSeedFactor * x) + 1;
        z = (kSeedFactor * y) + 1;
        w = (kSeedFactor * z) + 1;
    }

    /// <summary>0 to 1.</summary>
    public float NextFloat()
    {
        var t = x ^ (x << 11);
        (x, y, z) = (y, z, w);
        w ^= (w >> 19) ^ t ^ (t >> 8);
        // Keeps 23 bits and scales them by about 1/8388608; the largest, 8388607, rounds to
        // exactly 1.
        return (w & 0x7FFFFF) * 1.192093E-07f;
    }
}
