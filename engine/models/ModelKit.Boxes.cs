namespace Quarnby.Engine;

// Parts with flat sides.
public sealed partial class ModelKit
{
    public void Box(Vector3 centre, Vector3 size, Finish finish, float bevel = 0.02f) => Tapered(centre, size, Vector2.One, finish, bevel);

    /// <summary>A box that stands on a point.</summary>
    public void Block(Vector3 foot, Vector3 size, Finish finish, float bevel = 0.02f) =>
        Box(foot with { Y = foot.Y + (size.Y / 2) }, size, finish, bevel);

    /// <summary>A box whose top is smaller or larger by a factor in x and z, and may be moved aside.</summary>
    public void Tapered(Vector3 centre, Vector3 size, Vector2 top, Finish finish, float bevel = 0.02f, Vector2 topShift = default)
    {
        if (!Shows(size))
            return;
        BeginPart(finish, EdgeCrease, WidthOf(size));
        bevel = BevelOf(bevel, MathF.Min(size.X, MathF.Min(size.Y, size.Z)));
        var half = size / 2;
        var inset = new Vector3(bevel) / half;

        // A corner has one point for each of the three faces that meet there.
        Vector3 Point(int corner, int face)
        {
            var at = new Vector3((corner & 1) * 2 - 1, (corner & 2) - 1, ((corner & 4) >> 1) - 1);
            var inner = at * (Vector3.One - inset);
            var on = face switch
            {
                0 => inner with { X = at.X },
                1 => inner with { Y = at.Y },
                _ => inner with { Z = at.Z },
            };
            var up = (on.Y + 1) / 2;
            var spread = Vector2.Lerp(Vector2.One, top, up);
            return centre + (on * half * new Vector3(spread.X, 1, spread.Y)) + new Vector3(topShift.X * up, 0, topShift.Y * up);
        }

        for (var axis = 0; axis < 3; axis++)
        {
            int along = 1 << axis,
                u = 1 << ((axis + 1) % 3),
                v = 1 << ((axis + 2) % 3);
            for (var side = 0; side <= along; side += along)
                FaceAwayFrom(centre, Point(side, axis), Point(side | u, axis), Point(side | u | v, axis), Point(side | v, axis));
            if (bevel <= 0)
                continue;
            int faceU = (axis + 1) % 3,
                faceV = (axis + 2) % 3;
            for (var edge = 0; edge < 4; edge++)
            {
                var corner = ((edge & 1) != 0 ? u : 0) | ((edge & 2) != 0 ? v : 0);
                FaceAwayFrom(
                    centre,
                    Point(corner, faceU),
                    Point(corner | along, faceU),
                    Point(corner | along, faceV),
                    Point(corner, faceV)
                );
            }
        }
        if (bevel <= 0)
            return;
        for (var corner = 0; corner < 8; corner++)
            FaceAwayFrom(centre, Point(corner, 0), Point(corner, 1), Point(corner, 2));
    }

    /// <summary>A straight beam between two points, its width level and its height upright.</summary>
    public void Beam(Vector3 from, Vector3 to, float width, float height, Finish finish, float bevel = 0.01f)
    {
        var way = to - from;
        using (At((from + to) / 2, Maths.LookRotation(way)))
            Box(Vector3.Zero, new(width, height, way.Length()), finish, bevel);
    }

    /// <summary>A thin member of a lattice, without ends.</summary>
    public void Strut(Vector3 from, Vector3 to, float width, Finish finish)
    {
        var way = to - from;
        if (!Shows(way.Length(), width))
            return;
        BeginPart(finish, EdgeCrease, width);
        var turn = Maths.LookRotation(way);
        var sides = Level == 0 ? 4 : 3;
        for (var i = 0; i < sides; i++)
        {
            var (a, b) = (Corner(i), Corner(i + 1));
            Face(from + a, from + b, to + b, to + a);
        }

        Vector3 Corner(int i)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / sides);
            return Vector3.Transform(new(cos * width * 0.7f, sin * width * 0.7f, 0), turn);
        }
    }

    /// <summary>
    /// A thin panel over flat corners, laid on another part: glass, a number plate, a stripe. It lies on the side from which its corners run clockwise.
    /// </summary>
    public void Panel(Finish finish, float thickness, params ReadOnlySpan<Vector3> corners)
    {
        var normal = Shape.AreaNormal(corners);
        // Dark glass is seen from much farther than a box of its size, and costs two triangles.
        if (MathF.Sqrt(normal.Length() / 2) < Detail.SmallestPart * 0.4f)
            return;
        BeginPart(finish.Flat, EdgeCrease);
        var lift = Vector3.Normalize(normal) * thickness;
        Span<Vector3> raised = stackalloc Vector3[corners.Length];
        for (var i = 0; i < corners.Length; i++)
            raised[i] = corners[i] + lift;
        Face(raised);
        if (Level > 0)
            return;
        for (var i = 0; i < corners.Length; i++)
        {
            var next = (i + 1) % corners.Length;
            Face(corners[i], corners[next], raised[next], raised[i]);
        }
    }
}
