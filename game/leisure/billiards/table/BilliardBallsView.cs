namespace Quarnby;

/// <summary>Moves the sixteen models after the simulated balls, and lets the potted ones sink.</summary>
public sealed class BilliardBallsView : Component
{
    /// <summary>By ball number.</summary>
    public Node?[] balls = [];

    /// <summary>Dark discs that stay on the cloth below the balls.</summary>
    public Node?[] shadows = [];

    /// <summary>How far a model's origin lies above the ball's centre.</summary>
    public float pivotOffset;
    public float sinkDepth = 0.12f;
    public float sinkSeconds = 0.3f;

    /// <summary>Seen from above, only its size tells that a ball is in the air.</summary>
    public float airborneScaleBoost = 0.5f;

    private readonly bool[] _shownOnTable = new bool[BilliardSim.BallCount];
    private readonly Routine?[] _sink = new Routine?[BilliardSim.BallCount];

    private int Count => Math.Min(balls.Length, BilliardSim.BallCount);
    private Vector3[] BaseScale => field ??= [.. balls.Select(static ball => ball?.LocalScale ?? Vector3.One)];

    protected override void Deactivated()
    {
        for (var i = 0; i < Count; i++)
            if (_sink[i] is { IsDone: false })
                Hide(i);
    }

    public Node? GetBall(int index) => index >= 0 && index < balls.Length ? balls[index].Live : null;

    public void SnapAll(BilliardTable table)
    {
        for (var i = 0; i < Count; i++)
        {
            if (table.Sim.GetBall(i).onTable)
                Place(i, table);
            else
                Hide(i);
        }
    }

    public void Tick(BilliardTable table, float deltaTime)
    {
        for (var i = 0; i < Count; i++)
        {
            if (GetBall(i) is not { } model)
                continue;
            var ball = table.Sim.GetBall(i);
            if (ball.onTable)
                Place(i, table);
            else if (_shownOnTable[i])
                StartSink(i, model, CentreOf(table, ball) - (table.Surface.Up * sinkDepth));
            if (ball.IsMoving)
                ApplySpin(model, table.Surface, ball.spin, deltaTime);
        }
    }

    private void Place(int i, BilliardTable table)
    {
        if (GetBall(i) is not { } model)
            return;
        var ball = table.Sim.GetBall(i);
        SetOnCloth(i, true);
        model.IsActive = true;
        model.Position = CentreOf(table, ball);
        model.LocalScale = BaseScale[i] * (1 + (airborneScaleBoost * Math.Clamp(ball.z / (4 * table.BallRadius), 0, 1.5f)));
        ShadowOf(i)?.Position = table.TableToWorld(ball.pos, 0);
    }

    private void Hide(int i)
    {
        SetOnCloth(i, false);
        GetBall(i)?.IsActive = false;
    }

    private void SetOnCloth(int i, bool isOnCloth)
    {
        _sink[i]?.Stop();
        (_sink[i], _shownOnTable[i]) = (null, isOnCloth);
        ShadowOf(i)?.IsActive = isOnCloth;
    }

    private Node? ShadowOf(int i) => i < shadows.Length ? shadows[i].Live : null;

    private Vector3 CentreOf(BilliardTable table, in BallState ball) =>
        table.TableToWorld(ball.pos, table.BallRadius + ball.z + pivotOffset);

    /// <summary>The table's axes are right-handed and the world's are not, which turns the spin round.</summary>
    private static void ApplySpin(Node model, Node surface, Vector3 spin, float deltaTime)
    {
        var speed = spin.Length();
        if (deltaTime <= 0 || speed < 0.001f)
            return;
        var axis = Vector3.Transform(new Vector3(spin.X, spin.Z, spin.Y) / -speed, surface.Rotation);
        model.Rotation = Quaternion.Normalize(Maths.Then(model.Rotation, Quaternion.CreateFromAxisAngle(axis, speed * deltaTime)));
    }

    private void StartSink(int i, Node model, Vector3 bottom)
    {
        SetOnCloth(i, false);
        if (model.IsActiveInTree)
            _sink[i] = Run(Sink(model, bottom));
        else
            model.IsActive = false;
    }

    private IEnumerator<Wait> Sink(Node model, Vector3 bottom)
    {
        var from = model.Position;
        for (var share = 0f; share < 1; share += Time.Delta / MathF.Max(sinkSeconds, 0.05f))
        {
            model.Position = Vector3.Lerp(from, bottom, Ease.InQuad.At(share));
            yield return Wait.Frame;
        }
        model.IsActive = false;
    }
}
