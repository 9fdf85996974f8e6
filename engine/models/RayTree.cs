namespace Quarnby.Engine;

/// <summary>Finds what a short ray meets among many triangles.</summary>
internal sealed class RayTree
{
    private const int LeafSize = 4;

    private readonly Shape.Triangle[] _triangles;
    private readonly List<Branch> _branches = [];

    public RayTree(Shape.Triangle[] triangles)
    {
        _triangles = triangles;
        if (triangles.Length > 0) Grow(0, triangles.Length);
    }

    /// <summary>Metres to the nearest triangle, or the reach; tells whether the ray came from behind it.</summary>
    public float Hit(Vector3 start, Vector3 way, float reach, out bool fromBehind)
    {
        fromBehind = false;
        if (_branches.Count == 0) return reach;
        var inverse = Vector3.One / way;
        Span<int> waiting = stackalloc int[64];
        var count = 1;
        waiting[0] = 0;
        while (count > 0)
        {
            var branch = _branches[waiting[--count]];
            if (!Touches(branch.Bounds, start, inverse, reach)) continue;
            if (branch.Right != 0)
            {
                waiting[count++] = branch.Right;
                waiting[count++] = branch.Left;
                continue;
            }
            for (var i = branch.From; i < branch.To; i++)
            {
                if (Meet(_triangles[i], start, way, out var behind) is not { } distance || distance >= reach) continue;
                (reach, fromBehind) = (distance, behind);
            }
        }
        return reach;
    }

    private int Grow(int from, int to)
    {
        var bounds = Bounds.None;
        for (var i = from; i < to; i++) bounds = bounds.With(_triangles[i].A).With(_triangles[i].B).With(_triangles[i].C);
        var index = _branches.Count;
        _branches.Add(new(bounds, from, to, 0, 0));
        if (to - from <= LeafSize) return index;

        var size = bounds.Size;
        Comparison<Shape.Triangle> along = size.X > size.Y && size.X > size.Z ? static (a, b) => (a.A.X + a.B.X + a.C.X).CompareTo(b.A.X + b.B.X + b.C.X)
            : size.Y > size.Z ? static (a, b) => (a.A.Y + a.B.Y + a.C.Y).CompareTo(b.A.Y + b.B.Y + b.C.Y)
            : static (a, b) => (a.A.Z + a.B.Z + a.C.Z).CompareTo(b.A.Z + b.B.Z + b.C.Z);
        _triangles.AsSpan(from, to - from).Sort(along);
        var middle = (from + to) / 2;
        var left = Grow(from, middle);
        _branches[index] = new(bounds, from, to, left, Grow(middle, to));
        return index;
    }

    private static bool Touches(in Bounds box, Vector3 start, Vector3 inverse, float reach)
    {
        var (a, b) = ((box.Min - start) * inverse, (box.Max - start) * inverse);
        var (near, far) = (Vector3.Min(a, b), Vector3.Max(a, b));
        return MathF.Max(0, MathF.Max(near.X, MathF.Max(near.Y, near.Z))) <= MathF.Min(reach, MathF.Min(far.X, MathF.Min(far.Y, far.Z)));
    }

    private static float? Meet(in Shape.Triangle t, Vector3 start, Vector3 way, out bool fromBehind)
    {
        var (ab, ac) = (t.B - t.A, t.C - t.A);
        var p = Vector3.Cross(way, ac);
        var facing = Vector3.Dot(ab, p);
        fromBehind = facing < 0;
        if (MathF.Abs(facing) < 1e-9f) return null;
        var s = (start - t.A) / facing;
        var u = Vector3.Dot(s, p);
        if (u is < 0 or > 1) return null;
        var q = Vector3.Cross(s, ab);
        var v = Vector3.Dot(way, q);
        if (v < 0 || u + v > 1) return null;
        var distance = Vector3.Dot(ac, q);
        return distance > 0 ? distance : null;
    }

    private readonly record struct Branch(Bounds Bounds, int From, int To, int Left, int Right);
}
