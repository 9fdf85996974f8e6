using static Quarnby.BilliardSim;

namespace Quarnby;

/// <summary>
/// Chooses a computer opponent's shot: lists the pots by geometry, plays the easiest on a table of its own, a little in each
/// frame, takes the best outcome and spoils it by the skill's errors. The same position, skill and seed give the same shot.
/// </summary>
public sealed partial class BilliardAiPlanner(BilliardTableGeometry? geometry)
{
    public const int MaxTrials = 64,
        MaxSimSteps = 4800;

    private const int StepsPerBudgetCheck = 32;
    private const float RefusedScore = -10000;

    private readonly BilliardSim _scratch = new(geometry);
    private readonly BilliardGameState _after = new();
    private readonly Trial[] _trials = new Trial[MaxTrials];

    // Borrowed while it is busy, and never changed.
    private BilliardSim _real = null!;
    private BilliardGameState _state = null!;

    private BilliardAiSkill _skill;
    private uint _rng = 1;
    private int _trialIndex,
        _trialSteps;
    private bool _trialRunning,
        _triedSafety;

    public bool IsBusy { get; private set; }
    public bool IsDone { get; private set; }
    public ShotInput Result { get; private set; }
    public int CandidateCount { get; private set; }
    public int TrialCount { get; private set; }
    public int TrialsEvaluated { get; private set; }
    public float ChosenScore { get; private set; }

    public void Begin(BilliardSim real, BilliardGameState state, BilliardAiSkill skill, uint seed)
    {
        (_real, _state, _skill) = (real, state, skill);
        _rng = FirstState(seed);
        CandidateCount = TrialCount = TrialsEvaluated = _trialIndex = 0;
        ChosenScore = 0;
        IsDone = _trialRunning = _triedSafety = false;
        IsBusy = true;
        if (state.IsBreak)
        {
            Decide(BreakShot());
            return;
        }
        CandidateCount = Generate(state, real, _candidates, state.BallInHand, out _);
        SortCandidates();
        AddPotTrials();
        if (TrialCount == 0)
            AddSafetyTrials();
        if (TrialCount == 0)
            Decide(FallbackShot());
    }

    /// <summary>Plays trials for about so many milliseconds.</summary>
    /// <returns>Whether <see cref="Result"/> is there.</returns>
    public bool Tick(float budgetMs)
    {
        if (IsBusy && !IsDone)
            RunTrials(until: Time.SinceStart + (budgetMs / 1000.0));
        return IsDone;
    }

    /// <summary>Chooses among the trials that have a score.</summary>
    public void ForceFinish()
    {
        if (IsBusy && !IsDone)
            Choose();
    }

    public void Cancel()
    {
        IsBusy = IsDone = _trialRunning = false;
        (_real, _state) = (null!, null!);
    }

    private void RunTrials(double until)
    {
        do
        {
            if (!_trialRunning && !StartNextTrial())
            {
                Choose();
                return;
            }
            // Not a loop of steps here: the runtime would stop a frame for 15 ms to recompile one that runs so long.
            _trialSteps += _scratch.SimulateToRest(Math.Min(StepsPerBudgetCheck, MaxSimSteps - _trialSteps));
            if (!_scratch.IsMoving || _trialSteps >= MaxSimSteps)
                ScoreTrial();
        } while (Time.SinceStart < until);
    }

    private bool StartNextTrial()
    {
        while (true)
        {
            if (_trialIndex == TrialCount && !_triedSafety && BestEvaluatedScore() <= 0)
                AddSafetyTrials();
            if (_trialIndex == TrialCount)
                return false;
            _scratch.CopyFrom(_real);
            _trialSteps = 0;
            _trialRunning = _scratch.Strike(_trials[_trialIndex].shot);
            if (_trialRunning)
                return true;
            EndTrial(RefusedScore);
        }
    }

    private void ScoreTrial()
    {
        _scratch.StopAll();
        EndTrial(EvaluateOutcome(_trials[_trialIndex].baseScore));
        TrialsEvaluated++;
    }

    private void EndTrial(float score)
    {
        _trials[_trialIndex++].score = score;
        _trialRunning = false;
    }

    private float EvaluateOutcome(float baseScore)
    {
        var result = Rules8Ball.Evaluate(_state, _scratch);
        if (result.winner >= 0)
            return result.winner == _state.CurrentPlayer ? 1000 : -1000;
        if (result.foul != Rules8Ball.Foul.None)
            return baseScore - 300;
        _after.CopyFrom(_state);
        _after.Apply(result);
        Generate(_after, _scratch, [], placement: false, out var easiestNext);
        var position = _skill.positionWeight * easiestNext;
        return (5 * baseScore) + (result.continueTurn ? (20 * result.pottedOwn) + 100 + (60 * position) : 10 - (40 * position));
    }

    private float BestEvaluatedScore() => BestTrial(except: -1) is >= 0 and var best ? _trials[best].score : float.MinValue;

    /// <summary>Of those that were played; the earlier of two equals. −1 for none.</summary>
    private int BestTrial(int except)
    {
        var best = -1;
        for (var i = 0; i < _trialIndex; i++)
            if (i != except && (best < 0 || _trials[i].score > _trials[best].score))
                best = i;
        return best;
    }

    private void Choose()
    {
        var taken = BestTrial(except: -1);
        var second = BestTrial(except: taken);
        if (second >= 0 && _trials[second].score >= 0 && NextFloat() < _skill.mistakeChance)
            taken = second;
        ChosenScore = taken >= 0 ? _trials[taken].score : 0;
        Decide(ApplyNoise(_trials[Math.Max(taken, 0)].shot));
    }

    private void Decide(ShotInput shot) => (Result, IsDone, _trialRunning) = (shot, true, false);

    private ShotInput BreakShot() =>
        new()
        {
            angle =
                ShotInput.AngleOf(_real.FootSpot - _real.GetBall(CueBall).pos) + (Gauss() * _skill.angleNoiseDeg * 0.5f * Maths.ToRadians),
            power = Maths.Clamp01(1 - (0.05f * MathF.Abs(Gauss()))),
        };

    private ShotInput FallbackShot() =>
        new() { angle = _real.GetBall(CueBall).onTable ? Rules8Ball.AngleToNearestTarget(_state, _real) ?? 0 : 0, power = 0.35f };

    private ShotInput ApplyNoise(ShotInput shot)
    {
        shot.angle += Gauss() * _skill.angleNoiseDeg * Maths.ToRadians;
        shot.power = Maths.Clamp01(shot.power * (1 + (Gauss() * _skill.powerNoise)));
        if (shot.spinY != 0)
            shot.spinY = Math.Clamp(shot.spinY + (Gauss() * 0.05f), -1, 1);
        return shot;
    }

    private float NextFloat() => (NextRandom(ref _rng) >> 8) / 16777216f;

    private float Gauss() => MathF.Sqrt(-2 * MathF.Log(MathF.Max(NextFloat(), 1e-6f))) * MathF.Cos(MathF.Tau * NextFloat());

    /// <param name="baseScore">How easy the pot looked.</param>
    /// <param name="score">Of the outcome, once it was played.</param>
    private record struct Trial(ShotInput shot, float baseScore, float score = 0);
}
