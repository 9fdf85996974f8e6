using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Quarnby.Engine;

// Rays, sweeps and overlaps, cell by cell.
internal sealed partial class Terrain
{
    /// <summary>Walks from cell to cell below the ray.</summary>
    public bool RayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda)
    {
        (normal, lambda) = (JVector.Zero, 0);
        Vector3 from = origin,
            along = direction;
        var (enter, leave) = (0f, RayReach);
        if (
            !Clip(from.X, along.X, _box.Min.X, _box.Max.X, ref enter, ref leave)
            || !Clip(from.Z, along.Z, _box.Min.Z, _box.Max.Z, ref enter, ref leave)
            || !Clip(from.Y, along.Y, _box.Min.Y, _box.Max.Y + 0.01f, ref enter, ref leave)
        )
            return false;
        var start = from + (along * enter);
        var column = Math.Clamp((int)((start.X - Grid.Corner.X) / Grid.Cell), 0, Grid.Columns - 2);
        var row = Math.Clamp((int)((start.Z - Grid.Corner.Y) / Grid.Cell), 0, Grid.Rows - 2);
        var (nextX, stepX) = Crossing(from.X, along.X, Grid.Corner.X, column);
        var (nextZ, stepZ) = Crossing(from.Z, along.Z, Grid.Corner.Y, row);
        while (true)
        {
            lambda = leave;
            for (var half = 0; half < 2; half++)
            {
                var triangle = TriangleOf(column, row, half);
                if (Hits(triangle, from, along, out var at) && at <= lambda)
                    (normal, lambda) = (triangle.Normal, at);
            }
            if (normal != JVector.Zero)
                return true;
            if (MathF.Min(nextX, nextZ) > leave)
                return false;
            if (nextX < nextZ)
                (column, nextX) = (column + MathF.Sign(along.X), nextX + stepX);
            else
                (row, nextZ) = (row + MathF.Sign(along.Z), nextZ + stepZ);
            if (column < 0 || row < 0 || column > Grid.Columns - 2 || row > Grid.Rows - 2)
                return false;
        }
    }

    private (float Next, float Step) Crossing(float from, float along, float corner, int cell)
    {
        if (along == 0)
            return (float.PositiveInfinity, float.PositiveInfinity);
        var edge = corner + ((along > 0 ? cell + 1 : cell) * Grid.Cell);
        return ((edge - from) / along, Grid.Cell / MathF.Abs(along));
    }

    private static bool Clip(float from, float along, float min, float max, ref float enter, ref float leave)
    {
        if (along == 0)
            return from >= min && from <= max;
        float a = (min - from) / along,
            b = (max - from) / along;
        enter = MathF.Max(enter, MathF.Min(a, b));
        leave = MathF.Min(leave, MathF.Max(a, b));
        return enter <= leave;
    }

    private static bool Hits(in Triangle triangle, Vector3 from, Vector3 along, out float lambda)
    {
        lambda = 0;
        Vector3 ab = triangle.B - triangle.A,
            ac = triangle.C - triangle.A,
            normal = Vector3.Cross(ab, ac);
        var facing = -Vector3.Dot(along, normal);
        if (facing <= 0)
            return false;
        var away = from - triangle.A;
        lambda = Vector3.Dot(away, normal) / facing;
        if (lambda < 0)
            return false;
        var turned = Vector3.Cross(away, along);
        // A hair over the edge counts for both neighbours, so that no ray slips between them.
        var (u, v, slack) = (Vector3.Dot(ac, turned), -Vector3.Dot(ab, turned), facing * 1e-5f);
        return u >= -slack && v >= -slack && u + v <= facing + slack;
    }

    public bool Sweep<T>(
        in T support,
        in JQuaternion orientation,
        in JVector position,
        in JVector sweep,
        out JVector pointA,
        out JVector pointB,
        out JVector normal,
        out float lambda
    )
        where T : ISupportMappable
    {
        pointA = default;
        pointB = default;
        normal = default;
        lambda = float.PositiveInfinity;
        ShapeHelper.CalculateBoundingBox(support, orientation, position, out var box);
        Vector3 low = box.Min,
            high = box.Max,
            along = sweep;
        var (enter, leave) = (0f, RayReach);
        if (
            !Clip(0, along.X, _box.Min.X - high.X, _box.Max.X - low.X, ref enter, ref leave)
            || !Clip(0, along.Y, _box.Min.Y - high.Y, _box.Max.Y - low.Y, ref enter, ref leave)
            || !Clip(0, along.Z, _box.Min.Z - high.Z, _box.Max.Z - low.Z, ref enter, ref leave)
        )
            return false;
        // Piece by piece, for a long way over the land crosses many cells.
        var piece = 4 * Grid.Cell / along.Length();
        for (var from = enter; from <= leave; from += piece)
        {
            var to = MathF.Min(leave, from + piece);
            Vector3 min = low + Vector3.Min(along * from, along * to),
                max = high + Vector3.Max(along * from, along * to);
            var cells = CellsUnder(min, max);
            for (var row = cells.FromRow; row <= cells.ToRow; row++)
            for (var column = cells.FromColumn; column <= cells.ToColumn; column++)
            for (var half = 0; half < 2; half++)
            {
                var triangle = TriangleOf(column, row, half);
                if (
                    triangle.Top < min.Y
                    || !NarrowPhase.Sweep(
                        support,
                        triangle,
                        orientation,
                        JQuaternion.Identity,
                        position,
                        JVector.Zero,
                        sweep,
                        JVector.Zero,
                        out var a,
                        out var b,
                        out var n,
                        out var at
                    )
                    || at >= lambda
                )
                    continue;
                pointA = a;
                pointB = b;
                normal = n;
                lambda = at;
            }
            if (lambda <= to)
                return true;
        }
        return lambda < float.PositiveInfinity;
    }

    public bool Distance<T>(
        in T support,
        in JQuaternion orientation,
        in JVector position,
        out JVector pointA,
        out JVector pointB,
        out JVector normal,
        out float distance
    )
        where T : ISupportMappable
    {
        ShapeHelper.CalculateBoundingBox(support, orientation, position, out var box);
        Vector3 low = position with { Y = box.Min.Y };
        pointA = low;
        pointB = low with { Y = Grid.HeightAt(low.X, low.Z) };
        normal = -JVector.UnitY;
        distance = Overlaps(support, orientation, position) ? 0 : MathF.Max(0, low.Y - pointB.Y);
        return distance > 0;
    }

    /// <summary>Also true for what lies wholly below the surface.</summary>
    public bool Overlaps<T>(in T support, in JQuaternion orientation, in JVector position)
        where T : ISupportMappable
    {
        if (Grid.Contains(position.X, position.Z) && Grid.HeightAt(position.X, position.Z) >= position.Y)
            return true;
        ShapeHelper.CalculateBoundingBox(support, orientation, position, out var box);
        var cells = CellsUnder(box.Min, box.Max);
        for (var row = cells.FromRow; row <= cells.ToRow; row++)
        for (var column = cells.FromColumn; column <= cells.ToColumn; column++)
        for (var half = 0; half < 2; half++)
        {
            var triangle = TriangleOf(column, row, half);
            if (
                triangle.Top >= box.Min.Y
                && NarrowPhase.Overlap(support, triangle, orientation, JQuaternion.Identity, position, JVector.Zero)
            )
                return true;
        }
        return false;
    }
}
