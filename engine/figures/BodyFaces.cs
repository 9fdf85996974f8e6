/*
 * Collects the points of a shape with the bones that each follows, and faces that refer to those
 * points by number. Points must be added before the faces that use them, since AddFace reads their
 * places to find which way a face looks. The static tables and the icosahedron supply corners,
 * edges and triangles for building boxes and round shapes.
 */
namespace Quarnby.Engine;

/// <summary>Faces between shared points, turned outward.</summary>
internal sealed class BodyFaces
{
    public static readonly float[] SegmentShare = [1, 0.65f, 0.45f, 0.3f];

    /// <summary>Corner numbers have one bit for each axis; two sides for x, then y, then z.</summary>
    public static readonly int[][] BoxSides =
    [
        [0, 2, 6, 4],
        [1, 3, 7, 5],
        [0, 1, 5, 4],
        [2, 3, 7, 6],
        [0, 1, 3, 2],
        [4, 5, 7, 6],
    ];
    /// <summary>
    /// The two corners of an edge differ only in the bit of its axis: 1 and 5 differ by 4, which is
    /// bit 2, so that edge runs along z.
    /// </summary>
    public static readonly (int A, int B, int Axis)[] BoxEdges =
    [
        (0, 1, 0),
        (2, 3, 0),
        (4, 5, 0),
        (6, 7, 0),
        (0, 2, 1),
        (1, 3, 1),
        (4, 6, 1),
        (5, 7, 1),
        (0, 4, 2),
        (1, 5, 2),
        (2, 6, 2),
        (3, 7, 2),
    ];

    public List<(Vector3 At, string Bones)> Points { get; } = [];
    public List<int[]> Faces { get; } = [];

    public void Add(Vector3 at, string bones) => Points.Add((at, bones));

    /// <param name="inside">Any point behind the face.</param>
    public void AddFace(Vector3 inside, params int[] corners)
    {
        // The cross products of a fan of triangles add up to a vector along the face's normal,
        // even when the corners are not quite in one plane. Only its direction matters, so it is
        // not normalized.
        var area = Vector3.Zero;
        for (var i = 2; i < corners.Length; i++)
            area += Vector3.Cross(Points[corners[i - 1]].At - Points[corners[0]].At, Points[corners[i]].At - Points[corners[0]].At);
        // Turns the array itself round, and the list keeps that same array; a caller that passes
        // its own array must not count on its order or use it again for another face.
        if (Vector3.Dot(area, Points[corners[0]].At - inside) < 0)
            Array.Reverse(corners);
        Faces.Add(corners);
    }

    /// <summary>
    /// Corner 5 has bits 0 and 2 set and gives (1, -1, 1).
    /// </summary>
    public static Vector3 Octant(int corner) => new((corner & 1) == 0 ? -1 : 1, (corner & 2) == 0 ? -1 : 1, (corner & 4) == 0 ? -1 : 1);

    public static (List<Vector3> Points, List<(int, int, int)> Triangles) Icosahedron(bool divided)
    {
        const float g = 1.618034f;
        List<Vector3> points =
        [
            new(-1, g, 0),
            new(1, g, 0),
            new(-1, -g, 0),
            new(1, -g, 0),
            new(0, -1, g),
            new(0, 1, g),
            new(0, -1, -g),
            new(0, 1, -g),
            new(g, 0, -1),
            new(g, 0, 1),
            new(-g, 0, -1),
            new(-g, 0, 1),
        ];
        List<(int, int, int)> triangles =
        [
            (0, 11, 5),
            (0, 5, 1),
            (0, 1, 7),
            (0, 7, 10),
            (0, 10, 11),
            (1, 5, 9),
            (5, 11, 4),
            (11, 10, 2),
            (10, 7, 6),
            (7, 1, 8),
            (3, 9, 4),
            (3, 4, 2),
            (3, 2, 6),
            (3, 6, 8),
            (3, 8, 9),
            (4, 9, 5),
            (2, 4, 11),
            (6, 2, 10),
            (8, 6, 7),
            (9, 8, 1),
        ];
        // Dividing comes before normalizing, so that the new middles are pushed out to the unit
        // sphere too. It turns 12 points and 20 triangles into 42 and 80.
        if (divided)
            triangles = Divide(points, triangles);
        for (var i = 0; i < points.Count; i++)
            points[i] = Vector3.Normalize(points[i]);
        return (points, triangles);
    }

    private static List<(int, int, int)> Divide(List<Vector3> points, List<(int, int, int)> triangles)
    {
        // Two neighbouring triangles share each edge, often in opposite directions. With the
        // smaller number first both find the same middle, and the surface stays joined.
        var middles = new Dictionary<(int, int), int>();
        int Middle(int a, int b)
        {
            var edge = (Math.Min(a, b), Math.Max(a, b));
            if (middles.TryGetValue(edge, out var known))
                return known;
            points.Add((points[a] + points[b]) / 2);
            return middles[edge] = points.Count - 1;
        }
        var smaller = new List<(int, int, int)>();
        foreach (var (a, b, c) in triangles)
        {
            var (ab, bc, ca) = (Middle(a, b), Middle(b, c), Middle(c, a));
            // All four keep the winding of the triangle they came from.
            smaller.AddRange([(a, ab, ca), (b, bc, ab), (c, ca, bc), (ab, bc, ca)]);
        }
        return smaller;
    }
}
