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

    private float _activeSeconds,
        _sampleTimer;
    private int _rigStarts,
        _rigStartsRemote,
        _crafts,
        _deliveries,
        _contractsDone,
        _marketDeals;
    private long _moneyEarned,
        _moneySpent,
        _gemsSpent;
    private double _metersDriven,
        _metersWalked;
    private Dictionary<WorldStatKind, long>? _statsBase;
    private Node? _lastMover;
    private Vector3 _lastPosition;

    private void CountSession(float dt)
    {
        _activeSeconds += dt;
        if ((_sampleTimer += dt) < DistanceSampleSeconds)
            return;
        _sampleTimer = 0;
        SampleDistance();
    }

    private void SampleDistance()
    {
        var car = CarEnterExit.CurrentDrivenCar?.Node;
        var mover = car ?? (FtueManager.Instance?.Player is { IsActive: true } player ? player : null);
        if (mover is not null && mover == _lastMover)
        {
            var step = Vector3.Distance(mover.Position, _lastPosition);
            if (car is not null && step < MaxDriveMetersPerSample)
                _metersDriven += step;
            else if (car is null && step < MaxWalkMetersPerSample)
                _metersWalked += step;
        }
        (_lastMover, _lastPosition) = (mover, mover?.Position ?? default);
    }

    private void FlushSummary()
    {
        if (!_live || _activeSeconds < SummaryMinSeconds)
            return;
        Track(
            "session_summary",
            Of("sec", Maths.Round(_activeSeconds)),
            Of("level", PlayerLevelSystem.Instance?.Level ?? 0),
            Of("oil_extracted", StatDelta(WorldStatKind.OilExtracted)),
            Of("oil_sold", StatDelta(WorldStatKind.OilSold)),
            Of("rig_starts", _rigStarts),
            Of("rig_starts_remote", _rigStartsRemote),
            Of("logs", StatDelta(WorldStatKind.LogMined)),
            Of("boulders", StatDelta(WorldStatKind.BoulderMined)),
            Of("ore", StatDelta(WorldStatKind.OreMined)),
            Of("gold", StatDelta(WorldStatKind.GoldOreMined)),
            Of("wood", StatDelta(WorldStatKind.WoodProduced)),
            Of("stone", StatDelta(WorldStatKind.StoneProduced)),
            Of("metal", StatDelta(WorldStatKind.MetalProduced)),
            Of("crafts", _crafts),
            Of("fuel_liters", StatDelta(WorldStatKind.FuelRefueled)),
            Of("km_driven", Math.Round(_metersDriven / 1000, 2)),
            Of("km_walked", Math.Round(_metersWalked / 1000, 2)),
            Of("deliveries", _deliveries),
            Of("contracts", _contractsDone),
            Of("market_deals", _marketDeals),
            Of("port_trips", StatDelta(WorldStatKind.PortTrips)),
            Of("money_earned", _moneyEarned),
            Of("money_spent", _moneySpent),
            Of("gems_spent", _gemsSpent)
        );
        ResetSummary();
    }

    private void ResetSummary()
    {
        _lastMover = null;
        _activeSeconds = 0;
        _rigStarts = _rigStartsRemote = _crafts = _deliveries = _contractsDone = _marketDeals = 0;
        _moneyEarned = _moneySpent = _gemsSpent = 0;
        _metersDriven = _metersWalked = 0;
        BaselineStats();
    }

    private void BaselineStats() =>
        _statsBase = PlayerLifetimeStats.Instance is { } stats
            ? Enum.GetValues<WorldStatKind>().ToDictionary(kind => kind, stats.GetValue)
            : null;

    private long StatDelta(WorldStatKind kind) =>
        _statsBase is not null && PlayerLifetimeStats.Instance is { } stats ? Math.Max(0, stats.GetValue(kind) - _statsBase[kind]) : 0;
}
