/*
 * Makes the round parts of a model. Lathe turns an outline into quads around the upright axis, and
 * Cylinder lays that axis along its own direction; Tube sweeps a ring along a path; Ball, Rock and
 * Crown end in AddBall, which builds bumpy balls from triangles. BeginPart has to open a part
 * before Face adds to it, and Face puts the corners through the current placement. Segment counts
 * follow the level of detail, down to a least number for each kind of part.
 */
namespace Quarnby.Engine;

// Round parts.
public sealed partial class ModelKit
{
    /// <summary>
    /// A part turned on a lathe around the upright axis. The outline runs up the outside, as (radius, height); a wall that
    /// runs down again is seen from within.
    /// </summary>
    public void Lathe(Finish finish, int segments, params ReadOnlySpan<(float Radius, float Height)> outline)
    {
        var (widest, low, high) = (0f, float.MaxValue, float.MinValue);
        foreach (var (radius, height) in outline)
        {
            widest = MathF.Max(widest, radius);
            low = MathF.Min(low, height);
            high = MathF.Max(high, height);
        }
        // An outline that touches the axis at neither end is an open band, of which one sees only
        // the wall, so its height counts. Otherwise the diameter counts: a closed disc 1 wide and
        // 0.01 high measures 1, the same disc as a band only 0.1.
        var isBand = outline[0].Radius > 0 && outline[^1].Radius > 0;
        if (isBand ? !Shows(widest * 2, high - low) : !Shows(new(widest * 2, high - low, widest * 2)))
            return;
        BeginPart(finish, RoundCrease, isBand ? high - low : widest * 2);
        segments = Segments(segments, 5);
        for (var i = 0; i < segments; i++)
        {
            var (from, to) = (Spoke(i, segments), Spoke(i + 1, segments));
            for (var j = 1; j < outline.Length; j++)
            {
                var (r0, y0) = outline[j - 1];
                var (r1, y1) = outline[j];
                Face(
                    from * r0 + new Vector3(0, y0, 0),
                    from * r1 + new Vector3(0, y1, 0),
                    to * r1 + new Vector3(0, y1, 0),
                    to * r0 + new Vector3(0, y0, 0)
                );
            }
        }
    }

    /// <summary>A cylinder, or a cone when the far end has its own radius.</summary>
    public void Cylinder(
        Vector3 from,
        Vector3 to,
        float radius,
        Finish finish,
        int segments = 14,
        float bevel = 0.01f,
        float? endRadius = null
    )
    {
        var length = Vector3.Distance(from, to);
        var end = endRadius ?? radius;
        // BevelOf allows at most 0.45 of the thinnest measure, so the bevels at both ends take no
        // more than 0.9 of the length and the outline keeps rising. The larger radius is used
        // because a cone may end in 0.
        bevel = BevelOf(bevel, MathF.Min(length, MathF.Max(radius, end)));
        // The quarter turn lays the lathe's upright axis forward, and the look rotation then
        // points it at the far end, so heights in the outlines below are distances from the start.
        using (At(from, Maths.Then(Maths.FromAngles(90, 0, 0), Maths.LookRotation(to - from))))
        {
            if (bevel > 0)
                Lathe(
                    finish,
                    segments,
                    (0, 0),
                    (radius - bevel, 0),
                    (radius, bevel),
                    (end, length - bevel),
                    (MathF.Max(0, end - bevel), length),
                    (0, length)
                );
            else
                Lathe(finish, segments, (0, 0), (radius, 0), (end, length), (0, length));
        }
    }

    /// <summary>A pipe, hose or rail along points, with mitred bends and closed ends.</summary>
    public void Tube(Finish finish, float radius, int sides, params ReadOnlySpan<Vector3> path)
    {
        var length = 0f;
        for (var i = 1; i < path.Length; i++)
            length += Vector3.Distance(path[i - 1], path[i]);
        if (!Shows(length, radius * 2))
            return;
        // The crease goes by the sides asked for, before the level reduces them: a pipe of 8 sides
        // keeps 70 even when it is drawn with 3.
        BeginPart(finish, sides <= 4 ? EdgeCrease : 70, radius * 2);
        sides = Segments(sides, 3);
        Span<Vector3> last = stackalloc Vector3[sides];
        Span<Vector3> ring = stackalloc Vector3[sides];
        var side = Vector3.Zero;
        for (var i = 0; i < path.Length; i++)
        {
            // Neighbouring points must differ and the path must not double straight back, as
            // either leaves a zero vector to normalise. At both ends the two directions are equal,
            // which cuts the pipe off square.
            var before = i > 0 ? Vector3.Normalize(path[i] - path[i - 1]) : Vector3.Normalize(path[1] - path[0]);
            var after = i < path.Length - 1 ? Vector3.Normalize(path[i + 1] - path[i]) : before;
            var along = Vector3.Normalize(before + after);
            if (i == 0)
                side = Vector3.Transform(Vector3.UnitX, Maths.LookRotation(before));
            var up = Vector3.Cross(before, side);
            for (var k = 0; k < sides; k++)
            {
                var (sin, cos) = MathF.SinCos((k + 0.5f) * MathF.Tau / sides);
                // Example: where a pipe of radius 0.1 bends from x to y, the offset (0, 0.1, 0)
                // slides back to (-0.1, 0.1, 0).
                var offset = ((side * cos) + (up * sin)) * radius;
                // The ring lies in the plane that halves the bend, so that each side of the pipe runs on straight.
                ring[k] = path[i] + offset - (before * (Vector3.Dot(offset, along) / Vector3.Dot(before, along)));
            }
            // Turns the side vector by the smallest rotation that takes one direction to the next,
            // so the pipe does not twist. It has to follow the ring, which still needs the old
            // side.
            side -= (before + after) * (Vector3.Dot(side, after) / (1 + Vector3.Dot(before, after)));
            for (var k = 0; i > 0 && k < sides; k++)
            {
                var next = (k + 1) % sides;
                Face(last[k], last[next], ring[next], ring[k]);
            }
            // The first cap looks back along the path, hence the reversed order; the last one
            // looks forward.
            if (i == 0)
                Face(Reversed(ring));
            ring.CopyTo(last);
        }
        Face(ring);
    }

    /// <summary>A ball, or an egg with three radii; more or less bumpy.</summary>
    public void Ball(Vector3 centre, Vector3 radius, Finish finish, int rings = 6, float bumps = 0, int seed = 0)
    {
        if (!Shows(radius * 2))
            return;
        BeginPart(finish, 70);
        AddBall(centre, radius, Segments(rings, 3), bumps, seed);
    }

    public void Ball(Vector3 centre, float radius, Finish finish, int rings = 6) => Ball(centre, new Vector3(radius), finish, rings);

    /// <summary>A stone with flat facets, half sunk into the ground.</summary>
    public void Rock(Vector3 foot, Vector3 size, Finish finish, int seed)
    {
        if (!Shows(size))
            return;
        BeginPart(finish, 12);
        // The centre at 0.3 and the radius of 0.7 put the top at the full height and the bottom
        // 0.4 of it below the foot, before bumps of up to 17.5 percent either way.
        AddBall(foot + new Vector3(0, size.Y * 0.3f, 0), size * new Vector3(0.5f, 0.7f, 0.5f), Segments(5, 3), 0.35f, seed);
    }

    /// <summary>Leaves: a few bumpy balls that take the light as one crown.</summary>
    public void Crown(Finish finish, int seed, params ReadOnlySpan<(Vector3 Centre, Vector3 Radius)> balls)
    {
        var around = Bounds.None;
        foreach (var (centre, radius) in balls)
            around = around.With(new Bounds(centre - radius, centre + radius));
        // The box has to be in the same space as the placed corners, so it goes through the
        // placement too. All balls get this one box.
        around = around.Through(_place);
        foreach (var (centre, radius) in balls)
        {
            BeginPart(finish, 70);
            _shape.Parts[^1].Crown = around;
            // Two rings, fewer than Segments would allow here, give four points around the middle
            // and so an eight-sided body.
            AddBall(centre, radius, Level > 2 ? 2 : Segments(6, 3), 0.16f, seed++);
        }
    }

    private void AddBall(Vector3 centre, Vector3 radius, int rings, float bumps, int seed)
    {
        var around = rings + 2;
        Vector3 Point(int ring, int spoke)
        {
            var (sin, cos) = MathF.SinCos(ring * MathF.PI / rings);
            // Every other ring is turned by half a step, which hides the grid.
            var (s, c) = MathF.SinCos((spoke + ((ring & 1) * 0.5f)) * MathF.Tau / around);
            var isPole = ring == 0 || ring == rings;
            // The spoke wraps round and a pole has a single value, so faces that share a corner
            // get the same bump and leave no gap.
            var bump = 1 + (bumps * (Noise(isPole ? 0 : (spoke + around) % around, ring, seed) - 0.5f));
            return centre + (new Vector3(c * sin, -cos, s * sin) * radius * bump);
        }

        for (var ring = 0; ring < rings; ring++)
        {
            for (var spoke = 0; spoke < around; spoke++)
            {
                // The half-step turn changes sides with each ring, so the diagonal does too;
                // otherwise the triangles would be long and skewed.
                var odd = ring & 1;
                var (a, b) = (Point(ring, spoke), Point(ring, spoke + 1));
                var (c, d) = (Point(ring + 1, spoke), Point(ring + 1, spoke + 1));
                if (odd == 0)
                {
                    Face(a, c, b);
                    Face(b, c, d);
                }
                else
                {
                    Face(a, c, d);
                    Face(a, d, b);
                }
            }
        }
    }

    /// <summary>
    /// The remainder makes the last spoke exactly the first, so the seam closes without rounding
    /// errors.
    /// </summary>
    private static Vector3 Spoke(int i, int segments)
    {
        var (sin, cos) = MathF.SinCos(i % segments * MathF.Tau / segments);
        return new(cos, 0, sin);
    }

    /// <summary>
    /// Works on a copy, as Tube still needs its ring in the old order.
    /// </summary>
    private static Vector3[] Reversed(ReadOnlySpan<Vector3> corners)
    {
        var turned = corners.ToArray();
        Array.Reverse(turned);
        return turned;
    }

    /// <summary>
    /// A hash from 0 to 1 that depends on its arguments alone, so a model comes out the same each
    /// time. Overflow is part of the mixing.
    /// </summary>
    private static float Noise(int x, int y, int seed)
    {
        var h = unchecked(((uint)x * 374761393u) + ((uint)y * 668265263u) + ((uint)seed * 2246822519u) + 3266489917u);
        h = unchecked((h ^ (h >> 13)) * 1274126177u);
        return ((h ^ (h >> 16)) & 0xFFFF) / 65535f;
    }
}
