namespace Quarnby;

/// <summary>Draws on the cloth where the cue ball will go, where it will touch, and where the balls go from there.</summary>
public sealed class BilliardAimGuide : Component
{
    private const int RingSegments = 32;

    /// <summary>The sine of the cut up to which the cue ball stays, as far as the eye can tell.</summary>
    private const float FullHit = 0.05f;

    public BilliardTable? table;
    public Material lineMaterial = Material.Unlit;
    public float lineWidth = 0.004f;
    public float height = 0.002f;
    public float objectLineLength = 0.3f;
    public float cueLineLength = 0.2f;
    public float maxDistance = 3;
    public Color pathColor = new(1, 1, 1, 0.85f);
    public Color illegalColor = new(1, 0.3f, 0.25f, 0.9f);
    public Color objectColor = new(1, 1, 1, 0.65f);
    public Color cueColor = new(0.55f, 0.85f, 1, 0.6f);

    private Node? _root;
    private LineRenderer _path = null!,
        _ring = null!,
        _objectLine = null!,
        _cueLine = null!;

    protected override void Created() => table ??= Node.GetInParents<BilliardTable>();

    /// <param name="state">With it, a ball that may not be hit first turns the line red.</param>
    public void Show(float angle, BilliardGameState? state)
    {
        if (table?.Sim is not { } sim || sim.GetBall(BilliardSim.CueBall) is not { onTable: true, pos: var cue })
        {
            Hide();
            return;
        }
        (_root ??= CreateLines()).IsActive = true;
        var aim = ShotInput.DirectionOf(angle);
        var touches = sim.SweepCircle(cue, aim, maxDistance, BilliardSim.CueBall, out var hit);
        if (sim.DistanceToPocket(cue, aim) is var fall && fall < hit.distance)
            (touches, hit) = (false, new() { ball = -1, center = cue + (aim * fall) });
        var color = hit.hitBall && state is not null && !Rules8Ball.IsLegalTarget(state, sim, hit.ball) ? illegalColor : pathColor;
        Draw(_path, cue, hit.center - cue, color);
        DrawRing(hit.center, sim.BallRadius, color);

        _objectLine.IsEnabled = _cueLine.IsEnabled = false;
        var across = hit.normal * Vector2.Dot(aim, hit.normal);
        if (hit.hitBall)
        {
            Draw(_objectLine, sim.GetBall(hit.ball).pos, -hit.normal * objectLineLength, objectColor);
            if ((aim - across).Length() > FullHit)
                Draw(_cueLine, hit.center, (aim - across) * cueLineLength, cueColor);
        }
        else if (touches)
            Draw(_cueLine, hit.center, (aim - (2 * across)) * cueLineLength, cueColor);
    }

    public void Hide() => _root.Live?.IsActive = false;

    private Node CreateLines()
    {
        var root = new Node("AimGuideLines", Node);
        _path = Line("Path");
        _ring = Line("GhostBall");
        _objectLine = Line("ObjectBall");
        _cueLine = Line("CueBall");
        return root;

        LineRenderer Line(string name) =>
            new Node(name, root).Add<LineRenderer>(line => (line.Width, line.Material) = (lineWidth, lineMaterial));
    }

    private void Draw(LineRenderer line, Vector2 from, Vector2 way, Color color)
    {
        line.Set(table!.TableToWorld(from, height), table.TableToWorld(from + way, height));
        (line.Color, line.IsEnabled) = (color, true);
    }

    private void DrawRing(Vector2 centre, float radius, Color color)
    {
        Span<Vector3> points = stackalloc Vector3[RingSegments + 1];
        for (var k = 0; k < points.Length; k++)
            points[k] = table!.TableToWorld(centre + (ShotInput.DirectionOf(k * MathF.Tau / RingSegments) * radius), height);
        _ring.Set(points);
        _ring.Color = color;
    }
}
