using System.Runtime.CompilerServices;

namespace Quarnby.Engine;

/// <summary>Finds what a short ray meets among many triangles.</summary>
internal sealed class RayTree
{
    private const int LeafSize = 4;

    private readonly Shape.Triangle[] _triangles;
    private readonly Facet[] _facets;
    private readonly Branch[] _branches;
    private int _count;

    public RayTree(Shape.Triangle[] triangles)
    {
        _triangles = triangles;
        _branches = new Branch[Math.Max(1, triangles.Length * 2)];
        if (triangles.Length > 0)
            Grow(0, triangles.Length);
        _facets = Array.ConvertAll(triangles, static t => new Facet(t.A, t.B - t.A, t.C - t.A));
    }

    /// <summary>Metres to the nearest triangle, or the reach; tells whether the ray came from behind it.</summary>
    [SkipLocalsInit]
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public float Hit(Vector3 start, Vector3 way, float reach, out bool fromBehind)
    {
        fromBehind = false;
        if (_count == 0)
            return reach;
        var inverse = Vector3.One / way;
        Span<int> waiting = stackalloc int[64];
        var count = 1;
        waiting[0] = 0;
        while (count > 0)
        {
            ref readonly var branch = ref _branches[waiting[--count]];
            var (a, b) = ((branch.Min - start) * inverse, (branch.Max - start) * inverse);
            var (near, far) = (Vector3.Min(a, b), Vector3.Max(a, b));
            if (MathF.Max(0, MathF.Max(near.X, MathF.Max(near.Y, near.Z))) > MathF.Min(reach, MathF.Min(far.X, MathF.Min(far.Y, far.Z))))
                continue;
            if (branch.Right != 0)
            {
                waiting[count++] = branch.Right;
                waiting[count++] = branch.Left;
                continue;
            }
            for (var i = branch.From; i < branch.To; i++)
            {
                var distance = Meet(_facets[i], start, way, out var behind);
                if (distance < reach)
                    (reach, fromBehind) = (distance, behind);
            }
        }
        return reach;
    }

    /// <summary>
    /// Finds all triangles that rays from here on this side of a plane can meet; false when they are too many. Most corners lie on
    /// open walls and have none.
    /// </summary>
    [SkipLocalsInit]
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public bool FindInFront(Vector3 start, Vector3 normal, float reach, NearTriangles found)
    {
        found.Clear();
        if (_count == 0)
            return true;
        Span<int> waiting = stackalloc int[64];
        var (count, number) = (1, 0);
        waiting[0] = 0;
        while (count > 0)
        {
            ref readonly var branch = ref _branches[waiting[--count]];
            var (middle, half) = ((branch.Min + branch.Max) / 2, (branch.Max - branch.Min) / 2);
            if (Vector3.DistanceSquared(start, Vector3.Clamp(start, branch.Min, branch.Max)) > reach * reach)
                continue;
            if (Vector3.Dot(middle - start, normal) + Vector3.Dot(half, Vector3.Abs(normal)) <= 0)
                continue;
            if (branch.Right != 0)
            {
                waiting[count++] = branch.Right;
                waiting[count++] = branch.Left;
                continue;
            }
            for (var i = branch.From; i < branch.To; i++)
            {
                ref readonly var t = ref _facets[i];
                var above = Vector3.Dot(t.A - start, normal);
                if (above + MathF.Max(0, MathF.Max(Vector3.Dot(t.AB, normal), Vector3.Dot(t.AC, normal))) <= 0)
                    continue;
                if (number++ == NearTriangles.Most)
                    return false;
                found.Add(start, t.A, t.AB, t.AC);
            }
        }
        return true;
    }

    private int Grow(int from, int to)
    {
        var bounds = Bounds.None;
        for (var i = from; i < to; i++)
            bounds = bounds.With(_triangles[i].A).With(_triangles[i].B).With(_triangles[i].C);
        var index = _count++;
        _branches[index] = new(bounds.Min, bounds.Max, from, to, 0, 0);
        if (to - from <= LeafSize)
            return index;

        var size = bounds.Size;
        Comparison<Shape.Triangle> along =
            size.X > size.Y && size.X > size.Z ? static (a, b) => (a.A.X + a.B.X + a.C.X).CompareTo(b.A.X + b.B.X + b.C.X)
            : size.Y > size.Z ? static (a, b) => (a.A.Y + a.B.Y + a.C.Y).CompareTo(b.A.Y + b.B.Y + b.C.Y)
            : static (a, b) => (a.A.Z + a.B.Z + a.C.Z).CompareTo(b.A.Z + b.B.Z + b.C.Z);
        _triangles.AsSpan(from, to - from).Sort(along);
        var middle = (from + to) / 2;
        var left = Grow(from, middle);
        _branches[index] = _branches[index] with { Left = left, Right = Grow(middle, to) };
        return index;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static float Meet(in Facet t, Vector3 start, Vector3 way, out bool fromBehind)
    {
        var p = Vector3.Cross(way, t.AC);
        var facing = Vector3.Dot(t.AB, p);
        fromBehind = facing < 0;
        if (MathF.Abs(facing) < 1e-9f)
            return float.PositiveInfinity;
        var s = (start - t.A) / facing;
        var u = Vector3.Dot(s, p);
        if (u is < 0 or > 1)
            return float.PositiveInfinity;
        var q = Vector3.Cross(s, t.AB);
        var v = Vector3.Dot(way, q);
        if (v < 0 || u + v > 1)
            return float.PositiveInfinity;
        var distance = Vector3.Dot(t.AC, q);
        return distance > 0 ? distance : float.PositiveInfinity;
    }

    private readonly record struct Facet(Vector3 A, Vector3 AB, Vector3 AC);

    private readonly record struct Branch(Vector3 Min, Vector3 Max, int From, int To, int Left, int Right);
}
