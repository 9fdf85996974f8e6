namespace Quarnby.Engine;

/// <summary>A smooth way through points (Catmull-Rom), gone along at an even pace. <see cref="Curve.Through"/> makes one.</summary>
public sealed class Spline
{
    private const int StepsBetween = 32;

    private readonly Vector3[] _points;

    /// <summary>Metres from the start to each step.</summary>
    private readonly float[] _lengths;

    internal Spline(IReadOnlyList<Vector3> points)
    {
        ArgumentOutOfRangeException.ThrowIfZero(points.Count);
        _points = [.. points];
        _lengths = new float[((points.Count - 1) * StepsBetween) + 1];
        for (var i = 1; i < _lengths.Length; i++)
            _lengths[i] = _lengths[i - 1] + Vector3.Distance(AtStep(i - 1), AtStep(i));
    }

    public float Length => _lengths[^1];

    /// <summary>By the share of its length, 0 to 1.</summary>
    public Vector3 PointAt(float share)
    {
        var metres = Maths.Clamp01(share) * Length;
        var found = Array.BinarySearch(_lengths, metres);
        if (found >= 0)
            return AtStep(found);
        var before = ~found - 1;
        return AtStep(before + ((metres - _lengths[before]) / (_lengths[before + 1] - _lengths[before])));
    }

    private Vector3 AtStep(float step)
    {
        var from = (int)(step / StepsBetween);
        var t = (step / StepsBetween) - from;
        var (before, start, end) = (Point(from - 1), Point(from), Point(from + 1));
        var (leaving, arriving) = ((end - before) / 2, (Point(from + 2) - start) / 2);
        return Vector3.Lerp(start, end, t * t * (3 - (2 * t))) + (t * (1 - t) * ((leaving * (1 - t)) - (arriving * t)));
    }

    private Vector3 Point(int number) => _points[Math.Clamp(number, 0, _points.Length - 1)];
}
