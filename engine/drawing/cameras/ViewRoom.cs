namespace Quarnby.Engine;

/// <summary>How far a view can stand back from what it shows: past posts, which hide nobody for long, but before all that is wider.</summary>
/// <param name="isOwn">Of what it shows, which is no obstacle.</param>
public sealed class ViewRoom(Func<Node, bool> isOwn)
{
    /// <summary>Metres: what is no wider is a post, except where it would stand this close before the eye.</summary>
    private const float PostWidth = 0.45f,
        PostRoom = 0.5f;

    /// <summary>
    /// Full distances a second. It draws in so fast that nobody sees what it passes on the way, yet doesn't jump, and goes back slowly.
    /// </summary>
    private const float InSpeed = 4.8f,
        BackSpeed = 1;

    /// <summary>Land whose normal rises less is as steep as a wall.</summary>
    private const float Cliff = 0.5f;

    private static readonly List<RayHit> Hits = [];

    private float? _missing;

    /// <summary>Metres that it may move in this frame where it has time.</summary>
    private float _step;
    private Vector3 _from,
        _eye,
        _aside;
    private TerrainCollider? _ground;

    /// <summary>Layers that it doesn't enter.</summary>
    public int Obstacles { get; set; }

    /// <summary>Layers of triggers that fill what is open on one side only: it doesn't enter them from outside.</summary>
    public int Hollows { get; set; }

    /// <summary>Room that it needs around itself.</summary>
    public float Radius { get; set; } = 0.2f;

    /// <summary>The next distance is taken at once.</summary>
    public void Forget() => (_missing, _aside) = (null, default);

    /// <summary>The distance for this frame.</summary>
    /// <param name="most">Less than the length where something else limits it.</param>
    public float StandBack(Vector3 from, Vector3 back, float length, float seconds, float most = float.MaxValue)
    {
        var wanted = length - MathF.Min(most, FreeWay(from, back, length));
        _step = length * BackSpeed * seconds;
        if (_missing is { } now)
            wanted = Math.Clamp(wanted, now - _step, now + (length * InSpeed * seconds));
        (_missing, _from) = (wanted, from);
        _aside = Maths.MoveTowards(_aside, default, _step);
        _ground = Hits.Find(static hit => hit.Collider is TerrainCollider && hit.Normal.Y > Cliff).Collider as TerrainCollider;
        return length - wanted;
    }

    /// <summary>
    /// While it draws in it slides along the wall that it would pass, and over a bank: behind and below is nothing to see. Only what has
    /// come between lets it through. Where a wall begins or ends it doesn't jump aside either.
    /// </summary>
    public Vector3 StayBefore(Vector3 place)
    {
        var slid = Slide(place + _aside);
        if (slid != place)
        {
            // In a corner this meets the other wall.
            FreeWay(_from, slid - _from, Vector3.Distance(_from, slid));
            slid = Slide(slid);
        }
        if (_ground.Live?.Grid is { } grid)
            slid.Y = MathF.Max(slid.Y, grid.HeightAt(slid.X, slid.Z) + Radius);
        _aside = slid - place;
        return _eye = slid;
    }

    public float FreeWay(Vector3 from, Vector3 direction, float length)
    {
        Hits.Clear();
        if (Obstacles == 0 || length < 1e-4f)
            return length;
        if (Hollows != 0 && Physics.SphereCast(from, Radius, direction, out var hollow, length, Hollows, triggers: true))
            length = hollow.Distance;
        Physics.SphereCastAll(from, Radius, direction, Hits, length, Obstacles);
        foreach (var hit in Hits)
            if (hit.Distance < length && !IsPost(hit.Collider) && !isOwn(hit.Node))
                length = hit.Distance;
        var room = length;
        foreach (var hit in Hits)
            if (hit.Distance < length && hit.Distance > room - PostRoom && !isOwn(hit.Node))
                length = hit.Distance;
        return length;
    }

    private Vector3 Slide(Vector3 place)
    {
        foreach (var hit in Hits)
            if (Before(hit, _eye) is > 0 and var room && hit.Collider != _ground && !IsPost(hit.Collider) && !isOwn(hit.Node))
                place += hit.Normal * MathF.Max(0, MathF.Min(Radius, room + _step) - Before(hit, place));
        return place;
    }

    /// <summary>Metres before the surface that was met, negative behind it.</summary>
    private static float Before(RayHit hit, Vector3 place) => Vector3.Dot(place - hit.Point, hit.Normal);

    private static bool IsPost(Collider collider) =>
        collider.LocalBounds.Size is var size && MathF.Max(size.X, size.Z) < PostWidth && size.Y > PostWidth;
}
