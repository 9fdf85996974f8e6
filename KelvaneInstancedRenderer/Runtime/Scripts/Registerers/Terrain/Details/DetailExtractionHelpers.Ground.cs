/*
 * Reads heights and normals from the heightmap and turns a normal into the rotation of an
 * instance. OnGrid splits a share of the terrain into a sample and a fraction, from which both
 * height and normal start. Heights lie flat within each triangle, while ComputeNormal blends the
 * Sobel normals of four corners, so its result also changes within a triangle.
 * ComputeAlignedRotation leans the upright towards such a normal and puts the yaw beneath that
 * lean.
 */
namespace Quarnby;

// Height and slope of the ground. Places are given from 0 to 1 across the terrain.
public static partial class DetailExtractionHelpers
{
    /// <summary>Metres above the terrain's floor.</summary>
    public static float SampleHeight(in HeightmapContext hm, float normX, float normZ) =>
        SampleHeightTriangle(hm, normX, normZ, hm.MetresPerStep);

    public static float SampleHeightNormalized(in HeightmapContext hm, float normX, float normZ) =>
        SampleHeightTriangle(hm, normX, normZ, 1 / HeightmapContext.kFullHeight);

    /// <summary>Cells are cut along the same diagonal as those of a <see cref="HeightGrid"/>.</summary>
    public static float SampleHeightTriangle(in HeightmapContext hm, float normX, float normZ, float heightScale)
    {
        var ((x, tx), (z, tz)) = (OnGrid(hm, normX), OnGrid(hm, normZ));
        var (h00, h11) = (ReadHeight(hm, x, z) * heightScale, ReadHeight(hm, x + 1, z + 1) * heightScale);
        // h00 and h11 lie on the shared diagonal, so only the third corner depends on the side.
        // With tx 0.75, tz 0.25, h00 = 0, h10 = 1 and h11 = 3 the height is 0.75 * 1 + 0.25 * 2 =
        // 1.25.
        if (tx > tz)
        {
            var h10 = ReadHeight(hm, x + 1, z) * heightScale;
            return h00 + (tx * (h10 - h00)) + (tz * (h11 - h10));
        }
        var h01 = ReadHeight(hm, x, z + 1) * heightScale;
        return h00 + (tx * (h11 - h01)) + (tz * (h01 - h00));
    }

    /// <summary>
    /// The clamp lets callers ask for the neighbour of the last sample, as they do at a share of 1.
    /// </summary>
    public static float ReadHeight(in HeightmapContext hm, int x, int z) =>
        hm.heightmap[(Math.Clamp(z, 0, hm.resolution - 1) * hm.resolution) + Math.Clamp(x, 0, hm.resolution - 1)];

    /// <summary>Beyond the edge the slope goes on.</summary>
    public static float SampleSobelHeight(in HeightmapContext hm, int x, int z, float heightScale)
    {
        var resolution = hm.resolution;
        if ((uint)x < resolution && (uint)z < resolution)
            return ReadHeight(hm, x, z) * heightScale;
        // The clamped read gives the edge sample and the mirrored one its inner neighbour: 10 at
        // the edge and 12 inside give 8. However far out the place is, the result is that of one
        // step beyond.
        return ((2 * ReadHeight(hm, x, z)) - ReadHeight(hm, Mirrored(x), Mirrored(z))) * heightScale;

        int Mirrored(int at) =>
            at < 0 ? 1
            : at >= resolution ? resolution - 2
            : at;
    }

    public static Vector3 SampleSobelNormal(in HeightmapContext hm, int x, int z, float heightScale, float spacingX, float spacingZ)
    {
        Span<float> h = stackalloc float[9];
        for (var i = 0; i < h.Length; i++)
            h[i] = SampleSobelHeight(hm, x + (i % 3) - 1, z + (i / 3) - 1, heightScale);
        var east = -h[0] - (2 * h[3]) - h[6] + h[2] + (2 * h[5]) + h[8];
        var north = -h[0] - (2 * h[1]) - h[2] + h[6] + (2 * h[7]) + h[8];
        // Each side's weights add up to 4 and the sides are two steps apart, so east is 8 times
        // the rise per step, and the 8 in Y balances it. A rise of 1 a step at spacing 2 gives
        // (-4, 8, 0), a slope of one half.
        return Unit(new(-east / spacingX, 8, -north / spacingZ));
    }

    public static Vector3 ComputeNormal(HeightmapContext hm, float normX, float normZ, float normalScaleX, float normalScaleZ)
    {
        var ((x, tx), (z, tz)) = (OnGrid(hm, normX), OnGrid(hm, normZ));
        var south = ((1 - tx) * At(x, z)) + (tx * At(x + 1, z));
        var north = ((1 - tx) * At(x, z + 1)) + (tx * At(x + 1, z + 1));
        return Unit(((1 - tz) * south) + (tz * north));

        Vector3 At(int column, int row) => SampleSobelNormal(hm, column, row, hm.MetresPerStep, normalScaleX, normalScaleZ);
    }

    /// <summary>Turned about its own axis, which leans that share of the way from upright to the ground's normal.</summary>
    public static Quaternion ComputeAlignedRotation(float yaw, Vector3 terrainNormal, float alignToGround)
    {
        var (s, c) = ((float)Math.Sin(yaw * 0.5f), (float)Math.Cos(yaw * 0.5f));
        // Leaves before the normal is read, so a caller that does not align may pass a default
        // one.
        if (alignToGround == 0)
            return new(0, s, 0, c);
        var q = FromToRotation(Vector3.UnitY, Leaning(terrainNormal, alignToGround));
        // This is the product of q and the yaw, in that order: the yaw turns about the upright
        // first, then the lean tips the result.
        return new((q.X * c) - (q.Z * s), (q.Y * c) + (q.W * s), (q.Z * c) + (q.X * s), (q.W * c) - (q.Y * s));
    }

    /// <summary>The shortest turn between two directions of length 1.</summary>
    public static Quaternion FromToRotation(Vector3 from, Vector3 to)
    {
        var d = Vector3.Dot(from, to);
        if (d > 0.999999)
            return Quaternion.Identity;
        // Opposite directions have no usable cross product, so any axis at right angles to the
        // first serves, and a W of 0 makes it a half turn.
        if (d < -0.999999)
            return new(Unit(Vector3.Cross(from, MathF.Abs(from.X) < 0.9f ? Vector3.UnitX : Vector3.UnitY)), 0);
        return Quaternion.Normalize(new(Vector3.Cross(from, to), 1 + d));
    }

    public static uint Hash(uint x)
    {
        x = (x ^ (x >> 16)) * 0x7FEB352D;
        x = (x ^ (x >> 15)) * 0x846CA68B;
        return x ^ (x >> 16);
    }

    /// <summary>
    /// The low 24 bits fit a float exactly, so the result is at least 0 and stays below 1.
    /// </summary>
    public static float Hash01(uint seed) => (Hash(seed) & 0xFFFFFF) / (float)(1 << 24);

    private static Vector3 Leaning(Vector3 n, float share)
    {
        var length = MathF.Sqrt((n.Z * n.Z) + ((n.X * n.X) + (n.Y * n.Y)));
        // Near the upright the sideways part is almost 0 and could not be divided by below, so a
        // straight blend stands in.
        if (length < 0.00001f || n.Y / length > 0.99999f)
            return (n * share) + new Vector3(0, 1 - share, 0);
        // The angle is scaled, not the vector: a normal 40 degrees off the upright at a share of
        // 0.5 leans 20.
        var angle = (float)Math.Acos(n.Y / length) * share;
        var sin = (float)Math.Sin(angle);
        var cos = (float)Math.Cos(angle);
        var flat = MathF.Sqrt((n.Z * n.Z) + (n.X * n.X));
        return (1 - share + (length * share)) * new Vector3(n.X / flat * sin, cos, n.Z / flat * sin);
    }

    private static (int Corner, float Beyond) OnGrid(in HeightmapContext hm, float share)
    {
        var at = (hm.resolution - 1) * share;
        return ((int)at, at - (int)at);
    }

    private static Vector3 Unit(Vector3 v) => v / MathF.Sqrt((v.X * v.X) + (v.Y * v.Y) + (v.Z * v.Z));
}
