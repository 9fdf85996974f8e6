using static Quarnby.BilliardSim;

namespace Quarnby;

// Which shots are worth trying. The ghost is where the cue ball must be at the touch to send a ball toward a pocket.
public sealed partial class BilliardAiPlanner
{
    public const int MaxCandidates = 288;

    /// <summary>The thinnest cut that is tried, about 75°.</summary>
    public const float MinCosCut = 0.26f;

    /// <summary>Metres behind the ghost at which a ball in hand is put.</summary>
    private static readonly float[] PlacementDistances = [0.18f, 0.32f];

    /// <summary>None, draw, follow.</summary>
    private static readonly float[] SpinVariants = [0, -0.6f, 0.5f];

    private readonly Candidate[] _candidates = new Candidate[MaxCandidates];

    /// <summary>Lists the pots of the player to move, as many as fit into <paramref name="output"/>.</summary>
    /// <param name="placement">Also those from where a ball in hand could be put.</param>
    /// <param name="best">The score of the easiest, listed or not.</param>
    public static int Generate(BilliardGameState state, BilliardSim sim, Span<Candidate> output, bool placement, out float best)
    {
        var found = new CandidateList(output);
        for (var ball = 1; ball < BallCount; ball++)
        {
            if (!Rules8Ball.IsLegalTarget(state, sim, ball))
                continue;
            for (var pocket = 0; pocket < PocketCount; pocket++)
                FindPots(sim, ball, pocket, placement, ref found);
        }
        best = found.Best;
        return found.Count;
    }

    /// <summary>The cue ball gets to the ghost, and touches the target there and nothing before.</summary>
    public static bool PathClear(BilliardSim sim, Vector2 from, Vector2 ghost, int target)
    {
        var (length, slack) = (Vector2.Distance(from, ghost), sim.BallRadius / 2);
        return length < 1e-4f
            || (
                sim.SweepCircle(from, ghost - from, length + slack, CueBall, out var hit)
                && hit.ball == target
                && hit.distance >= length - slack
            );
    }

    /// <summary>Enough for the ball to roll a little beyond the pocket.</summary>
    public static float EstimatePower(BilliardSim sim, float distCueGhost, float distObjPocket, float cosCut)
    {
        const float keptWhenRolling = 5 / 7f;
        var braking = 2 * sim.RollFriction * Gravity;
        var atTouch = MathF.Sqrt(braking * (distObjPocket + 0.25f)) / keptWhenRolling / MathF.Max(cosCut * 0.975f, 0.3f);
        var atStroke = MathF.Sqrt((braking * distCueGhost) + (atTouch * atTouch)) / keptWhenRolling * 1.1f;
        return Math.Clamp((atStroke - sim.MinShotSpeed) / (sim.MaxShotSpeed - sim.MinShotSpeed), 0.05f, 1);
    }

    public static float Score(float cosCut, float distCueGhost, float distObjPocket) =>
        cosCut * cosCut / ((distCueGhost * 1.2f) + 1 + distObjPocket);

    private static void FindPots(BilliardSim sim, int ball, int pocket, bool placement, ref CandidateList found)
    {
        var (cue, at) = (sim.GetBall(CueBall), sim.GetBall(ball).pos);
        var toPocket = Vector2.Distance(at, sim.GetPocketMouth(pocket));
        var line = (sim.GetPocketMouth(pocket) - at) / toPocket;
        if (toPocket < 0.001f || sim.SweepCircle(at, line, toPocket, ball, out _))
            return;
        var ghost = at - (line * (2 * sim.BallRadius));
        foreach (var behind in placement ? PlacementDistances : [])
        {
            var spot = ghost - (line * behind);
            if (sim.IsValidPlacement(CueBall, spot, false) && PathClear(sim, spot, ghost, ball))
                found.Add(new(ball, pocket, ShotInput.AngleOf(line), 1, behind, toPocket, true, spot));
        }
        var toGhost = Vector2.Distance(cue.pos, ghost);
        if (!cue.onTable || toGhost < 0.001f)
            return;
        var aim = (ghost - cue.pos) / toGhost;
        var cosCut = Vector2.Dot(line, aim);
        if (cosCut >= MinCosCut && PathClear(sim, cue.pos, ghost, ball))
            found.Add(new(ball, pocket, ShotInput.AngleOf(aim), cosCut, toGhost, toPocket, false, default));
    }

    /// <summary>The easiest first. By insertion, which keeps equals in their order and makes no garbage.</summary>
    private void SortCandidates()
    {
        for (var i = 1; i < CandidateCount; i++)
        for (var j = i; j > 0 && _candidates[j].score > _candidates[j - 1].score; j--)
            (_candidates[j], _candidates[j - 1]) = (_candidates[j - 1], _candidates[j]);
    }

    private void AddPotTrials()
    {
        foreach (var pot in _candidates.AsSpan(0, Math.Min(Math.Max(_skill.candidatesToSimulate, 1), CandidateCount)))
        {
            var power = EstimatePower(_real, pot.distCueGhost, pot.distObjPocket, pot.cosCut);
            AddSpinTrials(pot, power);
            if (_skill.tryPowerVariants)
                AddSpinTrials(pot, MathF.Min((power * 1.45f) + 0.05f, 1));
        }
    }

    private void AddSpinTrials(in Candidate pot, float power)
    {
        var shot = new ShotInput
        {
            angle = pot.angle,
            power = power,
            hasCuePos = pot.hasCuePos,
            cuePos = pot.cuePos,
        };
        foreach (var spin in SpinVariants.AsSpan(0, _skill.useSpin ? SpinVariants.Length : 1))
            AddTrial(shot with { spinY = spin }, pot.score);
    }

    /// <summary>Full hits on every ball in sight, only to avoid a foul.</summary>
    private void AddSafetyTrials()
    {
        _triedSafety = true;
        var (cue, across) = (_real.GetBall(CueBall), 2 * _real.BallRadius);
        for (var ball = 1; cue.onTable && ball < BallCount; ball++)
        {
            var at = _real.GetBall(ball).pos;
            var way = at - cue.pos;
            if (!Rules8Ball.IsLegalTarget(_state, _real, ball) || way.Length() < across)
                continue;
            if (!PathClear(_real, cue.pos, at - (Vector2.Normalize(way) * across), ball))
                continue;
            AddTrial(new() { angle = ShotInput.AngleOf(way), power = 0.18f }, 0);
            AddTrial(new() { angle = ShotInput.AngleOf(way), power = 0.32f }, 0);
        }
    }

    private void AddTrial(ShotInput shot, float baseScore)
    {
        if (TrialCount < MaxTrials)
            _trials[TrialCount++] = new(shot, baseScore);
    }

    public readonly record struct Candidate(
        int ball,
        int pocket,
        float angle,
        float cosCut,
        float distCueGhost,
        float distObjPocket,
        bool hasCuePos,
        Vector2 cuePos
    )
    {
        public readonly float score = Score(cosCut, distCueGhost, distObjPocket);
    }

    private ref struct CandidateList(Span<Candidate> room)
    {
        private readonly Span<Candidate> _room = room;

        public int Count { get; private set; }
        public float Best { get; private set; }

        public void Add(Candidate candidate)
        {
            Best = MathF.Max(Best, candidate.score);
            if (Count < _room.Length)
                _room[Count++] = candidate;
        }
    }
}
