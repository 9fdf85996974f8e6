namespace Quarnby.Bench;

/// <summary>Tells after each frame what is wrong with what the player sees, on foot and at the wheel.</summary>
internal sealed class WildView(Action<string, string> tell)
{
    /// <summary>Metres.</summary>
    private const float Jump = 1.5f,
        PutElsewhere = 3,
        Wide = 1.2f,
        Eye = 0.05f;

    /// <summary>Cosine of three degrees: who turns the view faster sees no jump.</summary>
    private const float Flick = 0.9986f;

    /// <summary>Seconds in which nobody sees more than a flicker.</summary>
    private const float Glimpse = 0.2f;

    private static readonly List<Collider> Around = [];
    private static readonly List<RayHit> Between = [];

    private readonly HeightGrid _ground = Resources.Load<HeightGrid>("world/heights")!;
    private float? _distance;
    private Vector3 _look,
        _subject;
    private float _usual,
        _below,
        _inside,
        _hidden;

    public void Look()
    {
        var player = Scenes.FindTagged("Player")!;
        var vehicle = CarEnterExit.CurrentDrivenCar.Live?.carController;
        var subject = vehicle?.CenterPosition ?? (player.Position + new Vector3(0, 1.5f, 0));
        var (eye, look) = (Camera.Main!.Node.Position, Camera.Main.Node.Forward);
        if (Vector3.Distance(subject, _subject) > PutElsewhere)
            (_distance, _below, _inside, _hidden) = (null, 0, 0, 0);
        _subject = subject;
        var where = $"from {eye:0.0} to {subject:0.0}";

        _below = _ground.Contains(eye.X, eye.Z) && _ground.HeightAt(eye.X, eye.Z) > eye.Y ? _below + Time.Delta : 0;
        if (_below > Glimpse)
            tell("the view is under the ground", where);

        Physics.OverlapSphere(eye, Eye, Around);
        var wall = Around.Find(IsSolid);
        _inside = wall is null ? 0 : _inside + Time.Delta;
        if (_inside > Glimpse)
            tell($"the view is inside a {wall!.Node.Name}", where);

        var distance = Vector3.Distance(eye, subject);
        // Past a corner he may be hidden while there is a free view of where he goes.
        var screen = FindScreen(eye, eye + (look * distance)) is null ? null : FindScreen(eye, subject);
        _hidden = screen is null ? 0 : _hidden + Time.Delta;
        if (_hidden > Glimpse)
            tell($"the view is behind a {screen!.Node.Name}", where);

        _usual = MathF.Max(_usual, distance);
        // Before a wall it may come all the way within a glimpse.
        var jump = MathF.Max(Jump, _usual * Time.Delta / Glimpse);
        if (_distance is { } before && MathF.Abs(distance - before) > jump && Vector3.Dot(look, _look) > Flick)
            tell($"the view jumps {(distance < before ? "closer" : "away")}", $"{before:0.0} to {distance:0.0} m, {where}");
        (_distance, _look) = (distance, look);
    }

    private static Collider? FindScreen(Vector3 eye, Vector3 subject)
    {
        Physics.RaycastAll(subject, eye - subject, Between, Vector3.Distance(eye, subject));
        return Between.Find(static hit => IsSolid(hit.Collider) && WidthOf(hit.Collider) > Wide).Collider;
    }

    /// <summary>What moves passes through the view.</summary>
    private static bool IsSolid(Collider collider) => collider is not (TerrainCollider or Walker) && collider.Body is null;

    private static float WidthOf(Collider collider) => MathF.Max(collider.Bounds.Size.X, collider.Bounds.Size.Z);
}
