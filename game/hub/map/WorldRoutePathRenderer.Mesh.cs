/*
 * Turns the route's waypoints into a flat strip of triangles. Rebuild first has Measure store the
 * route and the distance of each waypoint from the start, on which PointAt relies, then cuts off
 * both trims and lays dashes or a band. Both styles put down rungs, pairs of vertices across the
 * way, and join them into quads. The lists are shared by the steps and refilled on each rebuild,
 * so the order of the calls matters.
 */
namespace Quarnby;

// The band or the dashes. Both are laid out from the target's end, so that they lie still while the player comes nearer.
public sealed partial class WorldRoutePathRenderer
{
    private const float Hair = 0.01f;
    private const int SamplesForDash = 3;

    public RouteStyle style = RouteStyle.SolidLine;
    public float lineWidth = 0.12f;
    public float solidSampleStep = 3;
    public float dashLength = 2.2f;
    public float gapLength = 1.7f;
    /// <summary>
    /// Lifts the strip off the ground, with which it would otherwise flicker.
    /// </summary>
    public float yOffset = 0.05f;
    public float startTrim = 7;
    public float endTrim = 7;
    public int maxDashes = 160;

    /// <summary>Lays each point on the fixed ground, if that is within <see cref="navSampleRadius"/> above or below.</summary>
    public bool snapToNavMesh = true;
    public float navSampleRadius = 4;

    private readonly List<Vertex> _vertices = new(900);
    private readonly List<int> _indices = new(1350);
    private readonly List<float> _distances = new(64);
    private readonly List<float> _samples = new(450);
    private readonly List<Vector3> _samplePoints = new(450);
    private readonly List<RayHit> _hits = [];
    private IReadOnlyList<Vector3> _route = [];

    private bool Rebuild(IReadOnlyList<Vector3> waypoints)
    {
        Measure(waypoints);
        var (from, to) = (startTrim, _distances[^1] - endTrim);
        // With the defaults, a route shorter than 7 + 7 + 2 × 2.2 = 18.4 metres is refused. The
        // mesh then keeps its old content, so the caller has to hide it.
        if (to - from < 2 * dashLength)
            return false;
        _vertices.Clear();
        _indices.Clear();
        if (style == RouteStyle.Dashes)
            BuildDashes(from, to);
        else
            BuildBand(from, to);
        if (_indices.Count == 0)
            return false;
        Mesh.Change([.. _vertices], [.. _indices]);
        return true;
    }

    private void Measure(IReadOnlyList<Vector3> waypoints)
    {
        _route = waypoints;
        _distances.Clear();
        _distances.Add(0);
        for (var i = 1; i < waypoints.Count; i++)
            _distances.Add(_distances[^1] + Vector3.Distance(waypoints[i - 1], waypoints[i]));
    }

    /// <summary>Where there are too many, those nearest to the target are left out.</summary>
    private void BuildDashes(float from, float to)
    {
        var period = dashLength + gapLength;
        // The number of the dash farthest from the target, counted from 0. With from 7, to 47 and
        // a period of 3.9 it is floor(37.8 / 3.9) = 9: that dash runs from 9.7 to 11.9, and dash 0
        // ends at 47.
        var first = (int)MathF.Floor((to - from - dashLength) / period);
        for (var i = first; i >= Math.Max(first - maxDashes + 1, 0); i--)
        {
            var end = to - (period * i);
            var (rear, front) = (PointAt(end - dashLength), PointAt(end));
            // Ends that coincide when seen from above give no heading to lay the width across.
            if (Maths.FlatDistance(rear, front) < Hair)
                continue;
            AddRung(OnGround(rear), Heading(rear, front));
            AddRung(OnGround(front), Heading(rear, front));
            JoinLastRungs();
        }
    }

    private void BuildBand(float from, float to)
    {
        ChooseSamples(from, to);
        _samplePoints.Clear();
        foreach (var distance in _samples)
            _samplePoints.Add(OnGround(PointAt(distance)));
        for (var i = 0; i < _samplePoints.Count; i++)
        {
            var point = _samplePoints[i];
            // The heading in plus the heading out points midway between them, so the band's edges
            // turn evenly at a bend. At the first and last sample the clamped index leaves just
            // one real neighbour.
            var ahead = Heading(_samplePoints[Math.Max(i - 1, 0)], point);
            ahead += Heading(point, _samplePoints[Math.Min(i + 1, _samplePoints.Count - 1)]);
            // Where the way doubles back the two headings cancel out, and a sum near zero can't be
            // normalized.
            AddRung(point, ahead.Length() < Hair ? Vector3.UnitZ : Vector3.Normalize(ahead));
            if (i > 0)
                JoinLastRungs();
        }
    }

    /// <summary>Every corner, and steps back from it.</summary>
    private void ChooseSamples(float from, float to)
    {
        _samples.Clear();
        _samples.Add(from);
        // Steps are counted back from each corner: after a sample at 7, a corner at 17 with a step
        // of 3 gives 8, 11, 14 and 17. Corners behind the start add nothing, as their count is
        // negative or Sample refuses them.
        foreach (var corner in _distances)
            for (var steps = (int)((corner - _samples[^1]) / solidSampleStep); steps >= 0; steps--)
                if (corner - (steps * solidSampleStep) is var distance && distance < to - Hair)
                    Sample(distance);
        Sample(to);

        void Sample(float distance)
        {
            // Refuses samples that don't advance, which would make quads of no length. By default
            // the band stops at 3 × 160 = 480 samples, and what lies beyond is left out.
            if (distance > _samples[^1] + Hair && _samples.Count < SamplesForDash * maxDashes)
                _samples.Add(distance);
        }
    }

    private Vector3 PointAt(float distance)
    {
        // A miss returns the complement of the next larger entry's index, hence the step back. For
        // distances 0, 10 and 25, a search for 12 gives ~2, so i is 1 and the point lies 2/15
        // along that leg. The clamp keeps a hit on the last waypoint within the last leg.
        var found = _distances.BinarySearch(distance);
        var i = Math.Clamp(found >= 0 ? found : ~found - 1, 0, _route.Count - 2);
        return Vector3.Lerp(_route[i], _route[i + 1], Maths.InverseLerp(_distances[i], _distances[i + 1], distance));
    }

    /// <summary>The lowest of what is fixed: not a roof, a fence or a car.</summary>
    private Vector3 OnGround(Vector3 point)
    {
        if (snapToNavMesh)
        {
            // Starts above the point and reaches as far below it. Taking the last hit without a
            // body as the lowest relies on the hits being ordered from the top down; with no such
            // hit the point keeps its height.
            Physics.RaycastAll(point + new Vector3(0, navSampleRadius, 0), -Vector3.UnitY, _hits, 2 * navSampleRadius);
            if (_hits.FindLastIndex(static hit => hit.Body is null) is >= 0 and var ground)
                point.Y = _hits[ground].Point.Y;
        }
        return point + new Vector3(0, yOffset, 0);
    }

    private static Vector3 Heading(Vector3 from, Vector3 to) => Maths.DirectionOf((to - from) with { Y = 0 });

    private void AddRung(Vector3 middle, Vector3 ahead)
    {
        // A quarter turn on the level: ahead (0, 0, 1) gives right (1, 0, 0), scaled to half the
        // width.
        var right = new Vector3(ahead.Z, 0, -ahead.X) * lineWidth / 2;
        _vertices.Add(new(middle - right, Vector3.UnitY, lineColor));
        _vertices.Add(new(middle + right, Vector3.UnitY, lineColor));
    }

    private void JoinLastRungs()
    {
        // The last four vertices are rear left, rear right, front left and front right. Both
        // triangles wind the same way, and in a band each inner rung serves the quads on both
        // sides of it.
        var k = _vertices.Count - 4;
        _indices.AddRange([k, k + 2, k + 3, k, k + 3, k + 1]);
    }
}
