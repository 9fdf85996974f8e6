/*
 * Builds one mesh that the drums in CargoTemplates share as their convex collider: an upright tube
 * of twelve flat sides, open at both ends, with its origin at the centre of the foot.
 */
namespace Quarnby.Content;

/// <summary>A barrel as it is felt: a plain drum that stands firm and rolls when it lies.</summary>
internal static class BarrelShape
{
    private const int Sides = 12;
    private const float Radius = 0.285f,
        Height = 0.88f;

    public static readonly Mesh Mesh = Make();

    private static Mesh Make()
    {
        var vertices = new Vertex[Sides * 2];
        var indices = new List<int>();
        for (var i = 0; i < Sides; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Sides);
            var side = new Vector3(sin, 0, cos);
            vertices[i] = new(side * Radius, side, Color.White);
            vertices[i + Sides] = new((side * Radius) + new Vector3(0, Height, 0), side, Color.White);
            // The modulo closes the ring: for i = 11, next is 0, and the upper corners are 23 and
            // 12.
            var next = (i + 1) % Sides;
            indices.AddRange([i, i + Sides, next, next, i + Sides, next + Sides]);
        }
        return new("barrel-shape", vertices, [.. indices]);
    }
}
