/*
 * Sums up play between two reports and sends it as session_summary. CountSession adds up the time
 * and samples the distance, while handlers elsewhere in the class raise the counters in _summary.
 * Figures the game already keeps for the player's lifetime are not counted again: BaselineStats
 * notes their values and StatDelta takes the difference. FlushSummary sends it all and then
 * ResetSummary begins the next stretch, so nothing is reported twice.
 */
using static Quarnby.AnalyticsParam;

namespace Quarnby;

// What the player did since the last summary.
public sealed partial class GameplayAnalytics
{
    public const float SummaryMinSeconds = 60;
    public const float DistanceSampleSeconds = 1;

    // A longer step is a teleport or a respawn.
    public const float MaxDriveMetersPerSample = 120;
    public const float MaxWalkMetersPerSample = 25;

    /// <summary>
    /// Being a struct, it is emptied as a whole by one assignment, so a new counter needs no reset
    /// of its own.
    /// </summary>
    private struct Summary
    {
        public float ActiveSeconds;
        public int RigStarts,
            RigStartsRemote,
            Crafts,
            Deliveries,
            ContractsDone,
            MarketDeals;
        public long MoneyEarned,
            MoneySpent,
            GemsSpent;
        public double MetersDriven,
            MetersWalked;
        public Node? LastMover;
        public Vector3 LastPosition;
    }

    private Summary _summary;
    private float _sampleTimer;
    /// <summary>
    /// Null when there were no lifetime stats at the last baseline; the differences are then 0.
    /// </summary>
    private Dictionary<WorldStatKind, long>? _statsBase;

    /// <summary>Read even when it is destroyed, for it goes before the last summary.</summary>
    private PlayerLifetimeStats? _stats;

    private void CountSession(float dt)
    {
        _summary.ActiveSeconds += dt;
        if ((_sampleTimer += dt) < DistanceSampleSeconds)
            return;
        // The remainder is dropped, not carried over: with steps of 0.4 seconds the sample falls
        // on the third, after 1.2 seconds.
        _sampleTimer = 0;
        SampleDistance();
    }

    private void SampleDistance()
    {
        var car = CarEnterExit.CurrentDrivenCar?.Node;
        // A driven car goes before the player on foot. With neither, the mover is null and no
        // distance is counted.
        var mover = car ?? (FtueManager.Instance?.Player is { IsActive: true } player ? player : null);
        // After a change of mover the first sample just notes the position, so getting into a car
        // adds no distance. A step of 30 metres then counts when driving, but on foot it is over
        // the limit and dropped.
        if (mover is not null && mover == _summary.LastMover)
        {
            var step = Vector3.Distance(mover.Position, _summary.LastPosition);
            if (car is not null && step < MaxDriveMetersPerSample)
                _summary.MetersDriven += step;
            else if (car is null && step < MaxWalkMetersPerSample)
                _summary.MetersWalked += step;
        }
        (_summary.LastMover, _summary.LastPosition) = (mover, mover?.Position ?? default);
    }

    private void FlushSummary()
    {
        // Too short a stretch is kept, not thrown away: after 40 seconds nothing is sent, and the
        // counts go on towards the next call.
        if (!_live || _summary.ActiveSeconds < SummaryMinSeconds)
            return;
        // Distances go out in kilometres with two decimals, so 12,340 metres become 12.34.
        Track(
            "session_summary",
            Of("sec", Maths.Round(_summary.ActiveSeconds)),
            Of("level", PlayerLevelSystem.Instance?.Level ?? 0),
            Of("oil_extracted", StatDelta(WorldStatKind.OilExtracted)),
            Of("oil_sold", StatDelta(WorldStatKind.OilSold)),
            Of("rig_starts", _summary.RigStarts),
            Of("rig_starts_remote", _summary.RigStartsRemote),
            Of("logs", StatDelta(WorldStatKind.LogMined)),
            Of("boulders", StatDelta(WorldStatKind.BoulderMined)),
            Of("ore", StatDelta(WorldStatKind.OreMined)),
            Of("gold", StatDelta(WorldStatKind.GoldOreMined)),
            Of("wood", StatDelta(WorldStatKind.WoodProduced)),
            Of("stone", StatDelta(WorldStatKind.StoneProduced)),
            Of("metal", StatDelta(WorldStatKind.MetalProduced)),
            Of("crafts", _summary.Crafts),
            Of("fuel_liters", StatDelta(WorldStatKind.FuelRefueled)),
            Of("km_driven", Math.Round(_summary.MetersDriven / 1000, 2)),
            Of("km_walked", Math.Round(_summary.MetersWalked / 1000, 2)),
            Of("deliveries", _summary.Deliveries),
            Of("contracts", _summary.ContractsDone),
            Of("market_deals", _summary.MarketDeals),
            Of("port_trips", StatDelta(WorldStatKind.PortTrips)),
            Of("money_earned", _summary.MoneyEarned),
            Of("money_spent", _summary.MoneySpent),
            Of("gems_spent", _summary.GemsSpent)
        );
        ResetSummary();
    }

    private void ResetSummary()
    {
        // Also forgets the last mover, so the first sample after a summary adds no distance. The
        // baseline must be renewed with it, or the lifetime figures would be reported again.
        _summary = new();
        BaselineStats();
    }

    private void BaselineStats()
    {
        _stats = PlayerLifetimeStats.Instance;
        // Takes in every kind there is, which lets StatDelta look one up without checking for it.
        _statsBase = _stats is null ? null : Enum.GetValues<WorldStatKind>().ToDictionary(kind => kind, _stats.GetValue);
    }

    /// <summary>
    /// From a baseline of 40, a value of 55 gives 15; a value of 10 gives 0 rather than a negative
    /// count.
    /// </summary>
    private long StatDelta(WorldStatKind kind) =>
        _statsBase is not null && _stats is not null ? Math.Max(0, _stats.GetValue(kind) - _statsBase[kind]) : 0;
}
