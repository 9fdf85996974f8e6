namespace Quarnby;

/// <summary>Holds the cue behind the cue ball, and plays the stroke. A stroke that is cut short never strikes.</summary>
public sealed class BilliardCueView : Component
{
    private const float FollowThroughSeconds = 0.06f;

    public BilliardTable? table;

    /// <summary>Its origin is the tip; it strikes forward.</summary>
    public Node? cue;
    public float tipGap = 0.012f;
    public float maxPullBack = 0.25f;

    /// <summary>Degrees by which the butt is raised.</summary>
    public float elevation = 6;
    public float strikeSeconds = 0.08f;
    public float followThrough = 0.05f;
    public float hideDelay = 0.25f;

    /// <summary>A computer opponent takes this long to line up, and then waits <see cref="thinkSeconds"/>.</summary>
    public float aimSeconds = 0.6f;
    public float thinkSeconds = 0.5f;

    private Routine? _stroke;

    public float Angle { get; private set; }
    public bool IsPlaying => _stroke is { IsDone: false };

    protected override void Created()
    {
        table ??= Node.GetInParents<BilliardTable>();
        Show(false);
    }

    protected override void Deactivated() => _stroke?.Stop();

    public void SetAim(float angle, float power)
    {
        if (cue is null || table is null)
            return;
        TakeUp(angle);
        Pose(angle, PullDistance(power), out var tip, out var rotation);
        cue.SetPlace(tip, rotation);
    }

    /// <param name="onContact">Called when the tip meets the ball.</param>
    public void PlayStrike(ShotInput shot, bool animateAim, Action onContact)
    {
        if (cue is null || table is null)
        {
            onContact();
            return;
        }
        TakeUp(shot.angle);
        _stroke = Run(Stroke(cue, shot, animateAim, onContact));
    }

    public void Cancel()
    {
        _stroke?.Stop();
        Show(false);
    }

    public void Show(bool visible) => cue.Live?.IsActive = visible;

    public float PullDistance(float power) => Maths.Clamp01(power) * MathF.Max(maxPullBack, 0);

    public void Pose(float angle, float back, out Vector3 tipPos, out Quaternion rotation)
    {
        var (sin, cos) = MathF.SinCos(elevation * Maths.ToRadians);
        var up = table!.Surface.Up;
        var forward = (table.TableDirToWorld(ShotInput.DirectionOf(angle)) * cos) - (up * sin);
        tipPos = table.TableToWorld(table.Sim.GetBall(BilliardSim.CueBall).pos) - (forward * (table.BallRadius + tipGap + back));
        rotation = Maths.LookRotation(forward, up);
    }

    private void TakeUp(float angle)
    {
        _stroke?.Stop();
        Angle = angle;
        Show(true);
    }

    private IEnumerator<Wait> Stroke(Node model, ShotInput shot, bool animateAim, Action onContact)
    {
        Pose(shot.angle, PullDistance(shot.power), out var drawnBack, out var rotation);
        Pose(shot.angle, -tipGap, out var contact, out _);
        Pose(shot.angle, -tipGap - followThrough, out var beyond, out _);
        if (animateAim)
        {
            yield return Wait.For(Move(model, drawnBack, rotation, MathF.Max(aimSeconds, 0.05f), Ease.InOutSine));
            yield return Wait.Seconds(thinkSeconds);
        }
        model.SetPlace(drawnBack, rotation);
        yield return Wait.For(Move(model, contact, rotation, MathF.Max(strikeSeconds, 0.02f), Ease.InQuad));
        onContact();
        yield return Wait.For(Move(model, beyond, rotation, FollowThroughSeconds, Ease.OutQuad));
        yield return Wait.Seconds(hideDelay);
        Show(false);
    }

    private static IEnumerator<Wait> Move(Node model, Vector3 to, Quaternion rotation, float seconds, Ease ease)
    {
        var (from, turn) = (model.Position, model.Rotation);
        for (var share = 0f; share < 1; share += Time.Delta / seconds)
        {
            model.SetPlace(Vector3.Lerp(from, to, ease.At(share)), Quaternion.Slerp(turn, rotation, ease.At(share)));
            yield return Wait.Frame;
        }
        model.SetPlace(to, rotation);
    }
}
