/*
 * Sells the immediate end of the running batches for ingots. CanSkipBatchesForGems decides on the
 * offer and its price, AskToSkip opens the question, and SkipConfirmed measures again, because
 * production goes on meanwhile. The answer ends in a full refund, or in a refund of the difference
 * followed by Finish.
 */
namespace Quarnby;

// Ingots finish the running batches at once.
public sealed partial class RefineryController
{
    /// <summary>Also the real time until all of them are done, for they share it.</summary>
    public float RunningBatchesRemainingSeconds => _lines.Where(IsLineRunning).Sum(SecondsLeft);
    /// <summary>
    /// Two running lines of 120 seconds with 90 and 30 left give 240 here and 120 as the remaining
    /// time; the offer is judged by both.
    /// </summary>
    public float RunningBatchesFullSeconds => _lines.Where(IsLineRunning).Sum(line => GetCycleSeconds(line.recipe));

    public bool CanSkipBatchesForGems(out int price)
    {
        var isOffered =
            GemTimerSkip.IsEnabled(GemTimerSkip.KeyRefinery, Balance.gemSkipRefinery)
            && HasAccess
            && IsRunning
            && !IsBoostActive
            && GemTimerSkip.Qualifies(RunningBatchesFullSeconds, RunningBatchesRemainingSeconds);
        price = isOffered ? GemTimerSkip.Price(RunningBatchesRemainingSeconds) : 0;
        return isOffered;
    }

    /// <param name="onDone">Hears how it ended and how many batches were finished; nothing when the player says no.</param>
    public void RequestSkipBatchesForGems(Action<GemSkipOutcome, int>? onDone)
    {
        // NotShown covers both a skip that is not on offer and a request that GemTimerSkip turns
        // down.
        if (!CanSkipBatchesForGems(out var price) || !AskToSkip(price, onDone))
            onDone?.Invoke(GemSkipOutcome.NotShown, 0);
    }

    private bool AskToSkip(int price, Action<GemSkipOutcome, int>? onDone)
    {
        // The count of completed cycles tells one batch from the next: a line noted at 4 that now
        // stands at 5 has begun other work and is left out.
        var batches = _lines.Where(IsLineRunning).ToDictionary(static line => line, static line => line.completedCycles);
        var seconds = RunningBatchesRemainingSeconds;
        var clock = RefineryEconomy.Clock((int)MathF.Ceiling(seconds));
        return GemTimerSkip.Request(
            GemTimerSkip.KindRefinery,
            Loc.GetOr("refinery_gem_skip_title", "Завершить партии сейчас?"),
            Loc.GetOr("refinery_gem_skip_desc", "Партии ({0}) будут готовы сразу, а не через {1}.", batches.Count, clock),
            seconds,
            () => SkipConfirmed(price, batches, onDone)
        );
    }

    /// <summary>The ingots are gone already, and the lines have run on while the question stood.</summary>
    private void SkipConfirmed(int charged, Dictionary<RefineryLine, int> batches, Action<GemSkipOutcome, int>? onDone)
    {
        // A line that was not noted gives -1, which matches no count from 0 upwards. The valve is
        // not asked, so a batch whose line was closed meanwhile is still finished.
        var targets = _lines.FindAll(line => line.cycleActive && batches.GetValueOrDefault(line, -1) == line.completedCycles);
        var seconds = targets.Sum(SecondsLeft);
        // The charge is returned, but onDone is not called for a destroyed refinery.
        if (IsDestroyed)
            GemTimerSkip.Refund(charged, "НПЗ: установка уничтожена до подтверждения");
        else if (IsBoostActive)
        {
            GemTimerSkip.Refund(charged, "НПЗ: к подтверждению шло окно форсажа");
            onDone?.Invoke(GemSkipOutcome.Unavailable, 0);
        }
        else if (seconds < 0.5f)
        {
            GemTimerSkip.Refund(charged, "НПЗ: партии завершились сами, пока попап был открыт");
            onDone?.Invoke(GemSkipOutcome.AlreadyDone, 0);
        }
        else
        {
            // Must come before Finish, and uses the seconds measured above: finishing changes the
            // elapsed time they were derived from.
            var refunded = GemTimerSkip.RefundDifference(charged, seconds, "НПЗ: часть партий дозрела, пока попап был открыт");
            Finish(targets);
            GemTimerSkip.Track(GemTimerSkip.KindRefinery, charged - refunded, seconds, targets.Count, null);
            onDone?.Invoke(GemSkipOutcome.Applied, targets.Count);
        }
    }

    private void Finish(List<RefineryLine> lines)
    {
        foreach (var line in lines)
        {
            // Brings the batch to its full length before it is completed.
            line.elapsedSeconds = GetCycleSeconds(line.recipe);
            CompleteCycle(line, GameClock.UtcNowUnix);
        }
        AfterBatches();
        SaveManager.Instance?.QuickSave();
    }
}
