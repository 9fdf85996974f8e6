namespace Quarnby;

// Batches start, run and end: frame by frame, or all at once for the time that the game was closed.
public sealed partial class RefineryController
{
    public const int MaxOfflineSteps = 5000;

    private const float NoTime = 0.001f;

    /// <summary>What a batch has put into the store, and whether nothing of it waits any more.</summary>
    private readonly record struct Output(RefineryRecipe Recipe, int Units, bool IsWhole);

    // Told only when all lines are up to date, for a listener may save.
    private readonly List<Output> _untold = [];

    private void TryStartLines()
    {
        _needStartCheck = false;
        if (!StartLines(IsBoostActive))
            return;
        OnStateChanged.Raise();
        RequestSave();
    }

    private bool StartLines(bool boosted)
    {
        _boostOwed &= PinsBatches;
        var hasStarted = false;
        foreach (var line in _lines)
        {
            if (!CanStartCycle(line, boosted))
                continue;
            StartCycle(line, pin: PinsBatches && (boosted || _boostOwed));
            hasStarted = true;
        }
        return hasStarted;
    }

    private bool CanStartCycle(RefineryLine line, bool boosted) =>
        line is { valveOpen: true, cycleActive: false }
        && CrudeUnits >= line.recipe.inputAmount
        && HasRoomForBatch(line, boosted)
        && IsLineUnlocked(line);

    private void StartCycle(RefineryLine line, bool pin)
    {
        (line.cycleActive, line.boostPinned) = (true, pin);
        CrudeUnits -= line.recipe.inputAmount;
        _boostOwed &= !pin;
    }

    private void Work(float seconds)
    {
        var share = seconds / RunningLineCount;
        var hasCompleted = false;
        foreach (var line in _lines)
        {
            if (!IsLineRunning(line))
                continue;
            line.elapsedSeconds += share;
            if (SecondsLeft(line) > 0)
                continue;
            CompleteCycle(line, GameClock.UtcNowUnix);
            hasCompleted = true;
        }
        if (hasCompleted)
            AfterBatches();
    }

    /// <summary>The same work in jumps from one finished batch to the next. What is left when nothing can run is lost.</summary>
    private void ApplyOfflineProgress(double offlineSeconds, long saveUnix)
    {
        var done = 0.0;
        for (var step = 0; step < MaxOfflineSteps && offlineSeconds - done > NoTime; step++)
        {
            StartLines(IsBoostedAt(saveUnix + (long)done));
            var running = RunningLineCount;
            if (running <= 0)
                break;
            var jump = Math.Min((double)SoonestEnd() * running, offlineSeconds - done);
            done += jump;
            foreach (var line in _lines)
            {
                if (!IsLineRunning(line))
                    continue;
                line.elapsedSeconds += (float)(jump / running);
                if (SecondsLeft(line) <= NoTime)
                    CompleteCycle(line, saveUnix + (long)done);
            }
        }
    }

    private float SoonestEnd()
    {
        var soonest = float.MaxValue;
        foreach (var line in _lines)
            if (IsLineRunning(line))
                soonest = MathF.Min(soonest, SecondsLeft(line));
        return soonest;
    }

    private void CompleteCycle(RefineryLine line, long nowUnix)
    {
        line.pendingOutput += GetEffectiveOutputAmount(line.recipe, line.boostPinned || IsBoostedAt(nowUnix));
        line.elapsedSeconds = MathF.Max(0, line.elapsedSeconds - GetCycleSeconds(line.recipe));
        line.completedCycles++;
        (line.cycleActive, line.boostPinned) = (false, false);
        StorePending(line);
    }

    private void AfterBatches()
    {
        FireProduced();
        Changed();
        RequestSave();
    }

    private void FlushPending(RefineryLine line)
    {
        StorePending(line);
        FireProduced();
    }

    private void StorePending(RefineryLine line)
    {
        var moved = Math.Min(line.pendingOutput, RoomIn(line));
        if (moved < 1)
            return;
        line.pendingOutput -= moved;
        line.stored += moved;
        _untold.Add(new(line.recipe, moved, IsWhole: !line.IsBlockedByPending));
    }

    /// <summary>The experience comes first and in one piece, so that no save holds the product without it.</summary>
    private void FireProduced()
    {
        if (_untold.Count == 0)
            return;
        Output[] outputs = [.. _untold];
        _untold.Clear();
        PlayerLevelSystem.Instance?.AddExp(outputs.Sum(static output => output.Units), ProfessionType.Oil);
        foreach (var (recipe, units, isWhole) in outputs)
        {
            OnResourceProduced.Raise(recipe.outputResource, units);
            if (isWhole)
                OnRecipeCompleted.Raise(recipe, units);
        }
    }
}
