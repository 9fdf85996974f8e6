/*
 * Moves the regional goal through its phases. StartCycle replaces the cycle and the player's
 * stats, CheckCompletion turns a filled goal into the payout phase, and EnterNextPhase leads from
 * payout to cooldown and from there to a new cycle. Extraction ends by barrels, the other two by
 * the end time that BeginTimedPhase sets. State is changed before the signals are raised, because
 * listeners read it back from the manager.
 */
namespace Quarnby;

// From extraction over payout and cooldown to the next cycle.
public sealed partial class RegionProgressManager
{
    public void Debug_ForceStartFirstCycle()
    {
        // Id 0 means that no cycle has begun, so a second call changes nothing.
        if (IsEnabled && CycleId == 0)
            StartCycle(Now);
    }

    /// <summary>The others deliver what the tier still lacks.</summary>
    public void Debug_ForceTier(int tierIndex)
    {
        if (!IsEnabled || Region is not { } region)
            return;
        Debug_ForceStartFirstCycle();
        if (!region.HasTier(tierIndex))
            return;
        // With a goal of 1,000,000 and 420,000 delivered, the 50% tier lacks 80,000. If nothing is
        // lacking, the tiers are still checked, in case one was reached but not yet awarded.
        var lacking = region.GetTierThresholdBarrels(tierIndex) - CurrentBarrels;
        if (lacking > 0)
            AddOtherPlayersBarrels(lacking);
        else
            CheckTiers();
    }

    public void Debug_SkipPhaseTimer()
    {
        // Only the end time moves; the phase itself stays as it is here. Extraction is left out
        // because it has no timed end.
        if (Phase != RegionPhase.Extraction)
            _cycle.phaseEndsAtUnix = Now;
    }

    public void Debug_ResetCycle()
    {
        // Works in any phase and writes no history entry. Rewards in the inbox stay, as StartCycle
        // doesn't touch them.
        if (IsEnabled)
            StartCycle(Now);
    }

    private void StartCycle(long at)
    {
        if (Region is not { } region)
            return;
        // The initialiser runs before the assignment, so CycleId still gives the old cycle's
        // number. The minimums are copied, which keeps a later change of the tiers out of the
        // running cycle.
        _cycle = new()
        {
            cycleId = CycleId + 1,
            phaseStartedAtUnix = at,
            minContributions = MinimumsOf(region.Tiers),
            lastSimulatedUnix = at,
        };
        // Only the lifetime total is carried over; the tiers earned in the last cycle go with the
        // old object.
        _playerStats = new() { lifetimeBarrels = PlayerLifetimeBarrels };
        PrepareBots(region);
        _activityFeed.Clear();
        _onlinePlayers = RollOnlineCount();

        OnCycleStarted.Raise(CycleId);
        OnPhaseChanged.Raise(Phase);
        AnnounceTotals();
        OnOnlinePlayersChanged.Raise(_onlinePlayers);
    }

    private void CheckCompletion()
    {
        // The phase check makes completion happen once, since the goal stays full during payout.
        if (!IsExtracting || Remainder > 0)
            return;
        // The entry must be in place before OnCycleCompleted, whose listeners read the last one.
        // Dropping all but RememberedCycles - 1 older entries leaves room for it.
        _history = [.. _history.TakeLast(RememberedCycles - 1), DescribeCycle()];
        BeginTimedPhase(RegionPhase.Payout, Now, Region!.PayoutDurationHours);
        OnCycleCompleted.Raise(CycleId);
        OnPhaseChanged.Raise(Phase);
    }

    /// <summary>
    /// The next phase counts from the given moment, not from Now. Any phase other than payout leads
    /// to a new cycle.
    /// </summary>
    private void EnterNextPhase(long at)
    {
        if (Phase != RegionPhase.Payout)
        {
            StartCycle(at);
            return;
        }
        BeginTimedPhase(RegionPhase.Cooldown, at, Region!.CooldownDurationHours);
        OnPhaseChanged.Raise(Phase);
    }

    private void BeginTimedPhase(int phase, long at, float hours)
    {
        _cycle.phase = phase;
        _cycle.phaseStartedAtUnix = at;
        // Payout's usual 24 hours put the end 86,400 seconds after the start; a fraction of a
        // second is cut off.
        _cycle.phaseEndsAtUnix = at + (long)(hours * SecondsPerHour);
    }

    private void FollowClock()
    {
        // Every phase but payout takes the cooldown's length. Without a region the product is null
        // and the length becomes 0.
        var hours = Phase == RegionPhase.Payout ? Region?.PayoutDurationHours : Region?.CooldownDurationHours;
        _cycle.phaseStartedAtUnix = KeptMoment.Past(_cycle.phaseStartedAtUnix);
        _cycle.phaseEndsAtUnix = KeptMoment.EndOfWait(_cycle.phaseEndsAtUnix, hours * SecondsPerHour ?? 0);
        _cycle.lastSimulatedUnix = KeptMoment.Settled(_cycle.lastSimulatedUnix);
    }

    private RegionCycleHistoryEntry DescribeCycle()
    {
        // Has to run while the contributions still stand, as the next cycle clears them. The
        // player is always in the list, so first place is filled; places that nobody holds get an
        // empty name and 0.
        var top = GetTop(3);
        var entry = new RegionCycleHistoryEntry
        {
            cycleId = CycleId,
            completedAtUnix = Now,
            totalBarrels = CurrentBarrels,
            playerRankInCycle = GetPlayerRank(),
            playerContribution = PlayerContribution,
        };
        (entry.topPlayer1Name, entry.topPlayer1Contribution) = Place(0);
        (entry.topPlayer2Name, entry.topPlayer2Contribution) = Place(1);
        (entry.topPlayer3Name, entry.topPlayer3Contribution) = Place(2);
        return entry;

        (string, long) Place(int i) => i < top.Count ? (top[i].name, top[i].contribution) : ("", 0);
    }
}
