namespace Quarnby;

/// <summary>Plays a computer opponent's turns at its table: plans a little in each frame, and takes a person's time over it.</summary>
public sealed class BilliardAI : Component
{
    public float frameBudgetMs = 2;

    /// <summary>After this it shoots with what it has found.</summary>
    public float maxThinkSeconds = 6;

    private BilliardAiPlanner? _planner;
    private Action<ShotInput>? _submit;
    private double _startedAt,
        _submitNotBefore;

    public bool IsThinking => _submit is not null;

    protected override void Frame()
    {
        if (_submit is not { } submit || _planner is not { } planner)
            return;
        if (Time.Now - _startedAt <= maxThinkSeconds)
            planner.Tick(frameBudgetMs);
        else
            planner.ForceFinish();
        if (!planner.IsDone || Time.Now < _submitNotBefore)
            return;
        Cancel();
        submit(planner.Result);
    }

    protected override void Deactivated() => Cancel();

    /// <param name="submit">Called once, unless <see cref="Cancel"/> comes first.</param>
    public void BeginThinking(BilliardGameState state, BilliardAiSkill skill, Action<ShotInput> submit)
    {
        if (Get<BilliardTable>() is not { } table)
            return;
        var least = MathF.Max(skill.thinkSecondsMin, 0);
        (_submit, _startedAt) = (submit, Time.Now);
        _submitNotBefore = _startedAt + Chance.Range(least, MathF.Max(skill.thinkSecondsMax, least));
        _planner ??= new(table.Geometry);
        _planner.Begin(table.Sim, state, skill, BilliardTable.NewSeed());
    }

    public void Cancel()
    {
        _submit = null;
        _planner?.Cancel();
    }
}
