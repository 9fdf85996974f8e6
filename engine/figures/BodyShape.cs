/*
 * Turns one shape entry of the content into points with bones and the faces between them. The
 * constructor unpacks the numbers and measures the full mesh once; after that nothing changes, and
 * Build makes a new BodyFaces on each call, through Tube, Ball or Box by the kind. Level 0 is the
 * finest; higher levels leave out tube rings, the ball's division and the box's bevel.
 */
namespace Quarnby.Engine;

/// <summary>
/// A piece of a body or its clothes: a tube through rings, a ball or a box, written for the right side or the middle.
/// Every ring says which bones move it.
/// </summary>
internal sealed class BodyShape
{
    /// <summary>
    /// At level 1 a box whose longest side is shorter than this gets plain corners, as every box
    /// does from level 2 on.
    /// </summary>
    private const float SmallestBevelled = 0.1f;

    private readonly string _kind,
        _flags;
    private readonly int _segments;
    private readonly float _roundness;
    private readonly (float[] Numbers, string Bones)[] _rings;

    public string Colour { get; }

    /// <summary>Stands on both sides.</summary>
    public bool IsMirrored => _flags.Contains('m');

    /// <summary>Written for an arm that hangs.</summary>
    public bool IsOnArm => _flags.Contains('a');

    /// <summary>Longest side of the box around it.</summary>
    public float Size { get; }

    /// <param name="shape">[kind, colour, segments, roundness, flags, rings…], each ring ending with its bones.</param>
    public BodyShape(ContentNode shape)
    {
        _kind = shape[0].Text;
        Colour = shape[1].Text;
        _segments = (int)shape[2].Number;
        _roundness = shape[3].Number;
        _flags = shape[4].Text;
        _rings =
        [
            .. shape
                .Entries.Skip(5)
                .Select(static ring => (ring.Entries.SkipLast(1).Select(static n => n.Number).ToArray(), ring.Entries.Last().Text)),
        ];
        // Size is still 0 while this build runs, which works because a box reads it at level 1
        // only. An unknown kind already throws here.
        var box = Bounds.None;
        foreach (var corner in Build(0).Points)
            box = box.With(corner.At);
        Size = MathF.Max(box.Size.X, MathF.Max(box.Size.Y, box.Size.Z));
    }

    /// <summary>Its points with their bones, and the faces between them.</summary>
    public BodyFaces Build(int level) =>
        _kind switch
        {
            "tube" => Tube(level),
            "ball" => Ball(level),
            "box" => Box(level),
            _ => throw new FormatException($"A body has no shape \"{_kind}\"."),
        };

    private BodyFaces Tube(int level)
    {
        var faces = new BodyFaces();
        var segments = Math.Max(5, (int)MathF.Round(_segments * BodyFaces.SegmentShare[level]));
        var rings = Thin(_rings, level);
        foreach (var (r, bones) in rings)
        {
            // The exponent makes a superellipse: roundness 2 gives power 1 and a plain ellipse, 4
            // gives 0.5 and a squarer outline, where a cosine of 0.71 grows to 0.84. A ring's
            // sixth number overrides the shape's roundness.
            var power = 2 / (r.Length > 5 ? r[5] : _roundness);
            var tilt = r.Length > 6 ? r[6] : 0;
            for (var i = 0; i < segments; i++)
            {
                var (sin, cos) = MathF.SinCos((i + 0.5f) / segments * MathF.Tau);
                var u = MathF.CopySign(MathF.Pow(MathF.Abs(cos), power), cos) * r[3];
                var v = MathF.CopySign(MathF.Pow(MathF.Abs(sin), power), sin);
                var around =
                    _flags.Contains('z') ? new Vector3(u, v * r[4], 0)
                    : _flags.Contains('x') ? new Vector3(0, u, v * r[4])
                    : new Vector3(u, v * tilt, v * r[4]);
                faces.Add(new Vector3(r[0], r[1], r[2]) + around, bones);
            }
        }
        for (var ring = 0; ring + 1 < rings.Count; ring++)
        {
            var middle = (CentreOf(rings[ring].Numbers) + CentreOf(rings[ring + 1].Numbers)) / 2;
            for (var i = 0; i < segments; i++)
            {
                int a = (ring * segments) + i,
                    b = (ring * segments) + ((i + 1) % segments);
                faces.AddFace(middle, a, b, b + segments, a + segments);
            }
        }
        var last = (rings.Count - 1) * segments;
        // A cap gets the centre of the neighbouring ring, because its own centre lies in the
        // middle of the cap itself and not inside the tube. So a tube needs at least two rings.
        faces.AddFace(CentreOf(rings[1].Numbers), [.. Enumerable.Range(0, segments)]);
        faces.AddFace(CentreOf(rings[^2].Numbers), [.. Enumerable.Range(last, segments)]);
        return faces;
    }

    /// <summary>Leaves out the rings that the outline misses least, up to every second or two of three.</summary>
    private static List<(float[] Numbers, string Bones)> Thin((float[] Numbers, string Bones)[] rings, int level)
    {
        var kept = rings.ToList();
        // Of 12 rings level 1 keeps 7 and level 2 keeps 6. Both ends stay, since the search skips
        // them, and each removal changes the neighbours, so the costs are worked out anew every
        // time.
        var wanted = level == 0 ? kept.Count : (kept.Count / (level + 1)) + (level == 1 ? 1 : 2);
        while (kept.Count > wanted)
        {
            var (least, at) = (float.PositiveInfinity, 1);
            for (var i = 1; i + 1 < kept.Count; i++)
            {
                var missed = Missed(kept[i - 1].Numbers, kept[i].Numbers, kept[i + 1].Numbers);
                if (missed < least)
                    (least, at) = (missed, i);
            }
            kept.RemoveAt(at);
        }
        return kept;
    }

    private static float Missed(float[] before, float[] ring, float[] after)
    {
        var way = CentreOf(after) - CentreOf(before);
        // How far along the line between its neighbours the ring lies, from 0 to 1. The sum then
        // compares its centre and two radii with a straight blend at that share: radii of 0.1 and
        // 0.2 around a ring of 0.18 halfway miss by 0.03. The small floor avoids dividing by zero
        // when the neighbours' centres coincide.
        var share = Math.Clamp(Vector3.Dot(CentreOf(ring) - CentreOf(before), way) / MathF.Max(1e-6f, way.LengthSquared()), 0, 1);
        var sum = 0f;
        for (var i = 0; i < 5; i++)
            sum += MathF.Abs(ring[i] - before[i] - ((after[i] - before[i]) * share));
        return sum;
    }

    private static Vector3 CentreOf(float[] ring) => new(ring[0], ring[1], ring[2]);

    private BodyFaces Ball(int level)
    {
        var (r, bones) = _rings[0];
        var (points, triangles) = BodyFaces.Icosahedron(divided: _segments > 1 && level == 0);
        var tilt = Tilt(r, 6);
        var faces = new BodyFaces();
        // Scaled before it is tilted, so the three radii run along the ball's own axes.
        foreach (var point in points)
            faces.Add(CentreOf(r) + Vector3.Transform(point * new Vector3(r[3], r[4], r[5]), tilt), bones);
        foreach (var (a, b, c) in triangles)
            faces.AddFace(CentreOf(r), a, b, c);
        return faces;
    }

    private BodyFaces Box(int level)
    {
        var (r, bones) = _rings[0];
        var half = new Vector3(r[3], r[4], r[5]) / 2;
        // Stays under the smallest half side, so that the inset points never cross the middle:
        // halves of 0.05, 0.1 and 0.2 cut a bevel of 0.08 down to 0.045.
        var bevel = MathF.Min(r[6], MathF.Min(half.X, MathF.Min(half.Y, half.Z)) * 0.9f);
        var top = r.Length > 9 ? r[9] : 1;
        var tilt = Tilt(r, 7);
        var faces = new BodyFaces();
        void Corner(Vector3 p)
        {
            if (p.Y > 0)
                p *= new Vector3(top, 1, top);
            faces.Add(CentreOf(r) + Vector3.Transform(p, tilt), bones);
        }
        if (level > 1 || (level == 1 && Size < SmallestBevelled))
        {
            for (var i = 0; i < 8; i++)
                Corner(half * BodyFaces.Octant(i));
            foreach (var side in BodyFaces.BoxSides)
                faces.AddFace(CentreOf(r), side);
            return faces;
        }
        // Three points at each corner, one for each side that meets there.
        for (var i = 0; i < 8; i++)
        for (var axis = 0; axis < 3; axis++)
        {
            // The point reaches the full half side along one axis and is held back by the bevel
            // along the other two, so it lies on the side facing that axis. Its index is corner *
            // 3 + axis, which all faces below count on.
            var inner = half - new Vector3(bevel);
            inner[axis] = half[axis];
            Corner(inner * BodyFaces.Octant(i));
        }
        // BoxSides has to list its sides in pairs by axis: side 3 belongs to axis 1 and takes
        // point 16 at corner 5.
        for (var side = 0; side < 6; side++)
            faces.AddFace(CentreOf(r), Array.ConvertAll(BodyFaces.BoxSides[side], corner => (corner * 3) + (side / 2)));
        foreach (var (a, b, axis) in BodyFaces.BoxEdges)
        {
            // An edge along one axis is where the sides of the other two meet, so the bevel joins
            // their points at both ends.
            int first = (axis + 1) % 3,
                second = (axis + 2) % 3;
            faces.AddFace(CentreOf(r), (a * 3) + first, (b * 3) + first, (b * 3) + second, (a * 3) + second);
        }
        for (var i = 0; i < 8; i++)
            faces.AddFace(CentreOf(r), i * 3, (i * 3) + 1, (i * 3) + 2);
        return faces;
    }

    /// <summary>
    /// Turns about X first, then about Z, in degrees; angles that the ring leaves out count as 0.
    /// </summary>
    private static Quaternion Tilt(float[] ring, int at) =>
        Maths.Then(
            Quaternion.CreateFromAxisAngle(Vector3.UnitX, (ring.Length > at ? ring[at] : 0) * Maths.ToRadians),
            Quaternion.CreateFromAxisAngle(Vector3.UnitZ, (ring.Length > at + 1 ? ring[at + 1] : 0) * Maths.ToRadians)
        );
}
