using System.Runtime.CompilerServices;

namespace Quarnby.Content;

/// <summary>What a road asks of the ground around it, for each corner of the height grid within its reach.</summary>
internal sealed class RoadFootprint
{
    private const float Step = 4;

    private readonly WorldMap _map;
    private readonly RoadPath _path;
    private readonly float _reach;
    private readonly Corner[] _corners;

    /// <summary>Square of the distance to the middle line, metres beyond the road's edge, and the road's height there.</summary>
    public record struct Corner(float Square, float Edge, float Height);

    public GridArea Area { get; }

    public RoadFootprint(WorldMap map, RoadPath path, float slope)
    {
        (_map, _path) = (map, path);
        _reach = (path.Road.Width / 2) + RoadPath.BayDepth + slope;
        var line = new Vector2[(int)MathF.Ceiling(path.Length / Step) + 1];
        var step = path.Length / (line.Length - 1);
        for (var i = 0; i < line.Length; i++)
        {
            var point = path.PointAt(i * step);
            line[i] = new(point.X, point.Z);
        }
        Area = GridArea.Around(map, line, _reach);
        _corners = new Corner[Area.Count];
        Array.Fill(_corners, new(float.MaxValue, 0, 0));
        for (var i = 1; i < line.Length; i++)
            FindNearest(line[i - 1], line[i], (i - 1) * step, step);
        FindEdges();
    }

    /// <summary>False outside the road's reach.</summary>
    public bool Touches(int column, int row, out Corner corner)
    {
        corner = _corners[((row - Area.Top) * Area.Width) + column - Area.Left];
        return corner.Square < _reach * _reach;
    }

    /// <summary>Notes for now how far along the road the nearest point is; negative where the corner lies on its left.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void FindNearest(Vector2 a, Vector2 b, float from, float length)
    {
        var way = b - a;
        var perSquare = 1 / way.LengthSquared();
        var near = GridArea.Around(_map, [a, b], _reach);
        for (var row = near.Top; row < near.Bottom; row++)
        {
            for (var column = near.Left; column < near.Right; column++)
            {
                var p = _map.Corner + (new Vector2(column, row) * GroundShape.Cell) - a;
                var share = Math.Clamp(Vector2.Dot(p, way) * perSquare, 0, 1);
                var square = (p - (way * share)).LengthSquared();
                ref var known = ref _corners[((row - Area.Top) * Area.Width) + column - Area.Left];
                if (square >= known.Square)
                    continue;
                var along = from + (share * length);
                known = new(square, (p.X * way.Y) - (p.Y * way.X) > 0 ? along : -along, 0);
            }
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void FindEdges()
    {
        foreach (ref var corner in _corners.AsSpan())
        {
            if (corner.Square >= _reach * _reach)
                continue;
            var (along, onRight) = (MathF.Abs(corner.Edge), corner.Edge > 0);
            corner.Edge = MathF.Sqrt(corner.Square) - (_path.Road.Width / 2) - _path.BayAt(along, onRight);
            corner.Height = _path.PointAt(along).Y;
        }
    }
}
