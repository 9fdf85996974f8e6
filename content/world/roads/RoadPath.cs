using System.Runtime.CompilerServices;

namespace Quarnby.Content;

/// <summary>The smooth middle line of a road, by metres from its beginning, with the lay-bys beside it.</summary>
public sealed class RoadPath
{
    public const float BayDepth = 3.4f;

    private const float Sample = 1;
    private const float FlatAtJunction = 10;
    private const float BayHalfLength = 13;
    private const float BayTaper = 15;

    private readonly Vector3[] _points;
    private readonly List<(float From, float To, bool OnRight)> _bays = [];

    public Road Road { get; }
    public float Length { get; }

    /// <summary>Where each of the road's junctions lies.</summary>
    public float[] JunctionsAt { get; }

    public RoadPath(Road road, IReadOnlyDictionary<string, Vector3> junctions)
    {
        Road = road;
        var curve = Smooth(road.Line);
        Length = 0;
        for (var i = 1; i < curve.Count; i++)
            Length += Flat(curve[i] - curve[i - 1]).Length();
        _points = Resample(curve, Length);
        JunctionsAt = [.. road.Junctions.Select(j => NearestTo(junctions[j]))];
        (JunctionsAt[0], JunctionsAt[^1]) = (0, Length);
        LevelHeights(road, junctions);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public Vector3 PointAt(float along)
    {
        var at = Math.Clamp(along / Length, 0, 1) * (_points.Length - 1);
        var i = Math.Min((int)at, _points.Length - 2);
        return Vector3.Lerp(_points[i], _points[i + 1], at - i);
    }

    /// <summary>Level unit vector along the road.</summary>
    public Vector3 AheadAt(float along)
    {
        const float reach = 2;
        return Vector3.Normalize(Flat(PointAt(along + reach) - PointAt(along - reach)));
    }

    /// <summary>Metres from the beginning to the point of the road that is nearest.</summary>
    public float NearestTo(Vector3 point)
    {
        var (best, nearest) = (0, float.MaxValue);
        for (var i = 0; i < _points.Length; i++)
        {
            var distance = Flat(_points[i] - point).LengthSquared();
            if (distance < nearest)
                (best, nearest) = (i, distance);
        }
        return best * Length / (_points.Length - 1);
    }

    /// <summary>Makes room for a truck that halts beside the lane. Lay-bys that nearly touch become one.</summary>
    public void AddBay(Vector3 stop)
    {
        var at = NearestTo(stop);
        var ahead = AheadAt(at);
        AddBay(at - BayHalfLength, at + BayHalfLength, Vector3.Dot(stop - PointAt(at), new(ahead.Z, 0, -ahead.X)) > 0);
    }

    /// <summary>
    /// A lay-by just behind a junction opens at its kerb, and so do its neighbours: in between, the road would only form a neck.
    /// </summary>
    public void OpenBaysAt(float junctionFrom, float junctionTo)
    {
        const float neck = 18,
            neckOfNeighbour = 24;
        var near = _bays.FindAll(bay => AwayFrom(bay) < neckOfNeighbour);
        if (near.Exists(bay => AwayFrom(bay) < neck))
            foreach (var (from, to, onRight) in near)
                AddBay(MathF.Min(from, junctionTo), MathF.Max(to, junctionFrom), onRight);

        float AwayFrom((float From, float To, bool) bay) => MathF.Max(bay.From - junctionTo, junctionFrom - bay.To);
    }

    private void AddBay(float from, float to, bool onRight)
    {
        for (var i = _bays.Count - 1; i >= 0; i--)
        {
            var other = _bays[i];
            if (other.OnRight != onRight || other.From > to + (2 * BayTaper) || other.To < from - (2 * BayTaper))
                continue;
            (from, to) = (MathF.Min(from, other.From), MathF.Max(to, other.To));
            _bays.RemoveAt(i);
        }
        _bays.Add((from, to, onRight));
    }

    /// <summary>How much wider the road is on one side, for a lay-by.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public float BayAt(float along, bool onRight)
    {
        var width = 0f;
        foreach (var bay in _bays)
            if (bay.OnRight == onRight)
                width = MathF.Max(width, BayDepth * (1 - Maths.SmoothStep(0, BayTaper, MathF.Max(bay.From - along, along - bay.To))));
        return width;
    }

    private static Vector3 Flat(Vector3 v) => v with { Y = 0 };

    private static List<Vector3> Smooth(Vector3[] line)
    {
        const int parts = 8;
        var curve = new List<Vector3> { line[0] };
        for (var i = 0; i < line.Length - 1; i++)
        {
            Vector3 b = line[i],
                c = line[i + 1];
            var a = i > 0 ? line[i - 1] : b + (b - c);
            var d = i + 2 < line.Length ? line[i + 2] : c + (c - b);
            for (var part = 1; part <= parts; part++)
            {
                var t = part / (float)parts;
                var bend = ((2 * a) - (5 * b) + (4 * c) - d) * (t * t) + ((3 * (b - c)) + d - a) * (t * t * t);
                curve.Add(0.5f * ((2 * b) + ((c - a) * t) + bend));
            }
        }
        return curve;
    }

    private static Vector3[] Resample(List<Vector3> curve, float length)
    {
        var points = new Vector3[Math.Max(2, (int)MathF.Ceiling(length / Sample) + 1)];
        var step = length / (points.Length - 1);
        var (next, passed) = (0, 0f);
        for (var i = 1; i < curve.Count; i++)
        {
            var piece = Flat(curve[i] - curve[i - 1]).Length();
            while (next < points.Length && next * step <= passed + piece)
                points[next] = Vector3.Lerp(curve[i - 1], curve[i], ((next++ * step) - passed) / MathF.Max(piece, 1e-6f));
            passed += piece;
        }
        while (next < points.Length)
            points[next++] = curve[^1];
        return points;
    }

    /// <summary>The plan knows heights in steps of 10 cm. A road rises evenly, and lies level where it meets another.</summary>
    private void LevelHeights(Road road, IReadOnlyDictionary<string, Vector3> junctions)
    {
        var heights = Blur([.. _points.Select(static p => p.Y)], 14);
        var level = new float[heights.Length];
        for (var i = 0; i < level.Length; i++)
        {
            var along = i * Length / (level.Length - 1);
            var section = Math.Clamp(Array.FindLastIndex(JunctionsAt, at => at <= along), 0, JunctionsAt.Length - 2);
            var (from, to) = (JunctionsAt[section], JunctionsAt[section + 1]);
            var share = Maths.InverseLerp(from + FlatAtJunction, to - FlatAtJunction, along);
            var fromPlan = heights[(int)((from + (share * (to - from))) / Length * (level.Length - 1))];
            // What smoothing moved at the junctions is given back, fading between them.
            var missed = Maths.Lerp(Missed(section, from), Missed(section + 1, to), share);
            level[i] = fromPlan + missed;
        }
        level = Blur(level, 5);
        for (var i = 0; i < level.Length; i++)
            _points[i].Y = level[i];

        float Missed(int junction, float along) =>
            junctions[road.Junctions[junction]].Y - heights[(int)(along / Length * (heights.Length - 1))];
    }

    private static float[] Blur(float[] values, int reach)
    {
        // Three passes of a plain average are close to a bell curve.
        for (var pass = 0; pass < 3; pass++)
        {
            var smooth = new float[values.Length];
            for (var i = 0; i < values.Length; i++)
            {
                var near = Math.Min(reach, Math.Min(i, values.Length - 1 - i));
                var sum = 0f;
                for (var k = -near; k <= near; k++)
                    sum += values[i + k];
                smooth[i] = sum / ((2 * near) + 1);
            }
            values = smooth;
        }
        return values;
    }
}
