namespace Quarnby.Engine;

/// <summary>A hole that is cut out of the faces it lies on.</summary>
internal sealed class Opening
{
    private const float Reach = 0.12f;

    private readonly Plane[] _sides;

    public Opening(Vector3[] outline)
    {
        var normal = Vector3.Normalize(Shape.AreaNormal(outline));
        var sides = new List<Plane> { Through(outline[0] - (normal * Reach), -normal), Through(outline[0] + (normal * Reach), normal) };
        for (var i = 0; i < outline.Length; i++)
        {
            var along = outline[(i + 1) % outline.Length] - outline[i];
            sides.Add(Through(outline[i], Vector3.Normalize(Vector3.Cross(along, normal))));
        }
        _sides = [.. sides];
    }

    /// <summary>The parts of a flat face that lie outside.</summary>
    public IEnumerable<Vector3[]> Cut(Vector3[] face)
    {
        var left = face;
        var kept = new List<Vector3[]>();
        foreach (var side in _sides)
        {
            var outside = Part(left, side, 1);
            if (outside.Length > 2)
                kept.Add(outside);
            left = Part(left, side, -1);
            // Nothing inside: the face stays whole, without needless cuts.
            if (left.Length < 3)
                return [face];
        }
        return kept;
    }

    private static Plane Through(Vector3 point, Vector3 outward) => new(outward, -Vector3.Dot(outward, point));

    private static Vector3[] Part(Vector3[] face, Plane plane, int sign)
    {
        const float touch = 0.0005f;
        var part = new List<Vector3>();
        var isMore = false;
        for (var i = 0; i < face.Length; i++)
        {
            var (a, b) = (face[i], face[(i + 1) % face.Length]);
            var (da, db) = (Plane.DotCoordinate(plane, a) * sign, Plane.DotCoordinate(plane, b) * sign);
            if (da >= -touch)
                part.Add(a);
            isMore |= da > touch;
            if ((da > touch && db < -touch) || (da < -touch && db > touch))
                part.Add(Vector3.Lerp(a, b, da / (da - db)));
        }
        return isMore ? [.. part] : [];
    }
}
