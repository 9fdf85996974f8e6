/*
 * Restores the cycle, the player's figures, the inbox, the crowd and the history from a record,
 * and writes them back. Both directions go through the Copy helpers, so later changes in the
 * manager don't reach into a record. Loading only marks an absence; the first Frame that finds a
 * region settles it in SettleAbsence, before the crowd or the phases go on.
 */
namespace Quarnby;

// The record, and the time for which the game was closed.
public sealed partial class RegionProgressManager
{
    /// <summary>The time away waits for the first frame, when toast and news listen.</summary>
    private bool _isAbsenceOpen;

    public void LoadFromSave(RegionSaveData? record)
    {
        record ??= new();
        _cycle = Copy(record.currentCycle);
        // A cycle under way without stored minimums takes those of the usual tiers.
        if (CycleId > 0 && _cycle.minContributions.Length == 0)
            _cycle.minContributions = MinimumsOf(RegionData.UsualTiers);
        _playerStats = Copy(record.playerStats);
        _inbox = Copy(record.rewardInbox);
        _bots = Copy(record.bots);
        _history = [.. record.cycleHistory];
        _onlinePlayers = record.onlinePlayersDisplay > 0 ? record.onlinePlayersDisplay : RollOnlineCount();
        _activityFeed.Clear();
        _isAbsenceOpen = HasActiveCycle;
        PlanSweep();
        Note($"Loaded cycle {CycleId}, phase {Phase}, {CurrentBarrels}/{GoalBarrels}, {_bots.Count} participants, inbox {_inbox.Count}");
    }

    public RegionSaveData GetSaveData()
    {
        // While an absence is open the old time must stay, or a save made before SettleAbsence
        // would wipe out the time that CatchUpBots still has to fill.
        if (IsExtracting && !_isAbsenceOpen)
            _cycle.lastSimulatedUnix = Math.Max(_cycle.lastSimulatedUnix, Now);
        return new()
        {
            currentCycle = Copy(_cycle),
            playerStats = Copy(_playerStats),
            rewardInbox = Copy(_inbox),
            bots = Copy(_bots),
            cycleHistory = [.. _history],
            onlinePlayersDisplay = _onlinePlayers,
        };
    }

    private void OpenAbsence(double seconds) => _isAbsenceOpen = HasActiveCycle;

    private void SettleAbsence()
    {
        _isAbsenceOpen = false;
        FollowClock();
        // Without a stored time the crowd is caught up from the start of the phase, or from now if
        // that is missing too.
        if (_cycle.lastSimulatedUnix < 1)
            _cycle.lastSimulatedUnix = PhaseStartedAtUnix > 0 ? PhaseStartedAtUnix : Now;
        CatchUpBots(Now);
        // Passes the planned end of the old phase instead of Now, so a long absence can run
        // through several phases.
        while (IsPhaseOver)
            EnterNextPhase(PhaseEndsAtUnix);
        AnnounceTotals();
        OnOnlinePlayersChanged.Raise(_onlinePlayers);
        OnPhaseChanged.Raise(Phase);
    }

    private static RegionCycleSaveData Copy(RegionCycleSaveData cycle) =>
        cycle with
        {
            achievedTierIndices = [.. cycle.achievedTierIndices],
        };

    private static RegionPlayerStatsSaveData Copy(RegionPlayerStatsSaveData stats) =>
        stats with
        {
            qualifiedTierIndices = [.. stats.qualifiedTierIndices],
        };

    private static List<RegionRewardInboxItem> Copy(List<RegionRewardInboxItem> inbox) => inbox.ConvertAll(static item => item with { });

    private static List<RegionBotSaveData> Copy(List<RegionBotSaveData> bots) => bots.ConvertAll(static bot => bot with { });
}
