namespace Quarnby.Engine;

/// <summary>A strip of road that is driven one way, or the path across a junction from one such strip to the next.</summary>
public sealed class Lane(int index, string road, Vector3[] points, float width, float speed)
{
    private readonly float[] _distances = Measure(points);

    public int Index { get; } = index;

    /// <summary>The road it belongs to; on a junction the road that it leads to.</summary>
    public string Road { get; } = road;

    /// <summary>Its middle line in driving direction.</summary>
    public Vector3[] Points { get; } = points;
    public float Width { get; } = width;

    /// <summary>Metres a second that are allowed, or that the bend permits.</summary>
    public float Speed { get; } = speed;

    /// <summary>The junction that the lane crosses; null on a road.</summary>
    public string? Junction { get; init; }

    /// <summary>False on yards, where only the player's own vehicles drive.</summary>
    public bool HasTraffic { get; init; } = true;

    /// <summary>Lanes that go on where this one ends, by index.</summary>
    public int[] Next { get; internal set; } = [];
    internal int[] Previous { get; set; } = [];

    public float Length => _distances[^1];

    public Vector3 PointAt(float along)
    {
        var segment = SegmentAt(along);
        var length = _distances[segment + 1] - _distances[segment];
        return Vector3.Lerp(Points[segment], Points[segment + 1], length > 0 ? Maths.Clamp01((along - _distances[segment]) / length) : 0);
    }

    /// <summary>Unit vector in driving direction.</summary>
    public Vector3 AheadAt(float along)
    {
        var segment = SegmentAt(along);
        return Vector3.Normalize(Points[segment + 1] - Points[segment]);
    }

    /// <summary>Metres from the lane's beginning to one of its points.</summary>
    public float DistanceOf(int point) => _distances[point];

    private int SegmentAt(float along)
    {
        var found = Array.BinarySearch(_distances, along);
        return Math.Clamp(found >= 0 ? found : ~found - 1, 0, Points.Length - 2);
    }

    private static float[] Measure(Vector3[] points)
    {
        var distances = new float[points.Length];
        for (var i = 1; i < points.Length; i++)
            distances[i] = distances[i - 1] + Vector3.Distance(points[i - 1], points[i]);
        return distances;
    }

    public override string ToString() => Junction is null ? $"{Road} {Index}" : $"{Junction} to {Road} {Index}";
}
