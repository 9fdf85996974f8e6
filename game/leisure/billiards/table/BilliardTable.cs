namespace Quarnby;

/// <summary>
/// A pool table in the world: it runs its balls with the frames, turns the table's axes into the world's, and seats the player.
/// </summary>
public sealed class BilliardTable : Component
{
    private const int EventCapacity = 64;

    public int tableIndex;
    public BilliardTableGeometry? geometry;

    /// <summary>The middle of the cloth; its x runs to the foot end, its z is the table's y.</summary>
    public Node? surface;
    public BilliardBallsView? ballsView;
    public Node? tableCamera;
    public int tableCameraPriority = 200;
    public List<Node> hideWhileSeated = [];

    private readonly List<Node> _hidden = [];
    private BilliardSim? _sim;

    public Signal<BilliardSim.Event> OnSimEvent { get; } = new();
    public Signal OnShotStarted { get; } = new();

    /// <summary>The balls have come to rest by themselves.</summary>
    public Signal OnShotFinished { get; } = new();
    public Signal OnBallsReset { get; } = new();

    public BilliardSim Sim => _sim ??= new(geometry, EventCapacity);
    public int TableIndex => tableIndex;
    public BilliardTableGeometry? Geometry => geometry;
    public BilliardBallsView? BallsView => ballsView;
    public Node Surface => surface ?? Node;
    public float BallRadius => Sim.BallRadius;
    public bool IsSeated { get; private set; }
    public bool HasTableCamera => tableCamera is not null;
    public bool IsShotInProgress => _sim is { IsMoving: true };

    protected override void Created()
    {
        ballsView ??= Node.GetInChildren<BilliardBallsView>(evenInactive: true);
        if (geometry is null)
            Log.Warning($"[BilliardTable] Стол {tableIndex}: не задан BilliardTableGeometry — размеры по умолчанию.", this);
        Rack(1);
    }

    protected override void Frame()
    {
        if (!IsShotInProgress)
            return;
        Sim.Advance(Time.Delta);
        for (var i = 0; i < Sim.EventCount; i++)
            OnSimEvent.Raise(Sim.GetEvent(i));
        ballsView?.Tick(this, Time.Delta);
        if (!Sim.IsMoving)
            OnShotFinished.Raise();
    }

    protected override void Deactivated()
    {
        if (IsShotInProgress)
            Freeze();
        Leave();
    }

    public static uint NewSeed() => (uint)Chance.Range(1, int.MaxValue);

    public void Rack(uint seed)
    {
        Sim.StopAll();
        Sim.RackEightBall(seed);
        ShowReset();
    }

    public bool Strike(ShotInput shot)
    {
        if (!Sim.Strike(shot))
            return false;
        if (shot.hasCuePos)
            ballsView?.SnapAll(this);
        OnShotStarted.Raise();
        return true;
    }

    public bool TryPlaceBall(int ball, Vector2 tablePos, bool headStringOnly)
    {
        if (!Sim.TryPlaceBall(ball, tablePos, headStringOnly))
            return false;
        ShowReset();
        return true;
    }

    public void ApplySnapshot(ReadOnlySpan<BallState> snapshot)
    {
        Sim.SetBalls(snapshot);
        Sim.StopAll();
        ShowReset();
    }

    /// <summary>Stops every ball where it is; one in the air comes down.</summary>
    public void Freeze()
    {
        Sim.StopAll();
        ballsView?.SnapAll(this);
    }

    public Vector3 TableToWorld(Vector2 tablePos, float height) =>
        Surface.Position + Vector3.Transform(new(tablePos.X, height, tablePos.Y), Surface.Rotation);

    /// <summary>The centre of a ball that lies there.</summary>
    public Vector3 TableToWorld(Vector2 tablePos) => TableToWorld(tablePos, BallRadius);

    public Vector3 TableDirToWorld(Vector2 dir) => Vector3.Transform(new(dir.X, 0, dir.Y), Surface.Rotation);

    public Vector2 WorldToTable(Vector3 worldPos)
    {
        var local = Surface.DirectionToLocal(worldPos - Surface.Position);
        return new(local.X, local.Z);
    }

    public Quaternion AngleToWorldRotation(float angle) => Maths.LookRotation(TableDirToWorld(ShotInput.DirectionOf(angle)), Surface.Up);

    /// <summary>Where a ball's centre would be under this pixel.</summary>
    public bool ScreenToTable(Camera? camera, Vector2 screenPos, out Vector2 tablePos)
    {
        tablePos = default;
        if (camera is null)
            return false;
        var (from, direction) = camera.RayThrough(screenPos);
        var distance = Vector3.Dot(TableToWorld(default) - from, Surface.Up) / Vector3.Dot(direction, Surface.Up);
        if (!float.IsFinite(distance) || distance <= 0)
            return false;
        tablePos = WorldToTable(from + (direction * distance));
        return true;
    }

    public void Sit() => SetSeated(true);

    public void Leave() => SetSeated(false);

    public void DebugRack() => Rack(NewSeed());

    public void DebugBreak() => Strike(new() { angle = Chance.Range(-0.01f, 0.01f), power = 1 });

    public void DebugRandomShot() =>
        Strike(
            new()
            {
                angle = Chance.Range(0, MathF.Tau),
                power = Chance.Range(0.1f, 0.6f),
                spinX = Chance.Range(-1f, 1f),
                spinY = Chance.Range(-1f, 1f),
            }
        );

    private void ShowReset()
    {
        ballsView?.SnapAll(this);
        OnBallsReset.Raise();
    }

    private void SetSeated(bool seated)
    {
        if (IsSeated == seated)
            return;
        IsSeated = seated;
        SetHiddenObjects(seated);
        SetTableCameraActive(seated);
    }

    private void SetTableCameraActive(bool active)
    {
        if (tableCamera.Live is not { } node)
            return;
        if (active && node.Get<VirtualCamera>() is { } view)
            (view.Priority, view.IsPreviousStateValid) = (tableCameraPriority, false);
        else if (active)
            Log.Warning($"[BilliardTable] Стол {tableIndex}: на {node.Name} нет виртуальной камеры — вид не переключится.", this);
        node.IsActive = active;
    }

    /// <summary>What was switched off already stays so afterwards.</summary>
    private void SetHiddenObjects(bool seated)
    {
        if (seated)
            _hidden.AddRange(hideWhileSeated.Where(static node => node.Live is { IsActive: true }));
        foreach (var node in _hidden)
            node.Live?.IsActive = !seated;
        if (!seated)
            _hidden.Clear();
    }
}
