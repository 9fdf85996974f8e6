namespace Quarnby.Content;

/// <summary>A round line along the edge of a junction, from one mouth to the next.</summary>
internal readonly struct Border
{
    private static readonly Place[] Plots = [.. WorldMap.Plan.Places.Where(PlotMesh.IsPaved)];

    private readonly Vector3[] _points,
        _outward;
    private readonly float[] _room;

    public Border(Vector3[] points, RoadMouth from, RoadMouth to)
    {
        _points = points;
        _outward = new Vector3[points.Length];
        _room = new float[points.Length];
        for (var i = 0; i < points.Length; i++)
        {
            var along =
                i == 0 ? -from.Outward
                : i == points.Length - 1 ? to.Outward
                : Vector3.Normalize((points[i + 1] - points[i - 1]) with { Y = 0 });
            var (point, outward) = (points[i], new Vector3(-along.Z, 0, along.X));
            _outward[i] = outward;
            _room[i] = HalfCut.Tucked + (Plots.Min(plot => plot.DistanceAlong(point, outward)) ?? float.MaxValue);
        }
    }

    public int Length => _points.Length;

    /// <summary>One of its points, moved away from the road, but not onto a paved plot.</summary>
    public Vector3 At(int point, float outward) => _points[point] + (_outward[point] * MathF.Min(outward, _room[point]));
}
