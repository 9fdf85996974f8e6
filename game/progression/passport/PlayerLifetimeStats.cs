/*
 * Keeps a running total for each kind of work and a baseline of those totals from the start of the
 * week. Game events reach Add or HandleRefueled, and port trips are polled in Frame; all end in
 * Raise, which rolls the week over, stores the total, tells listeners and asks for a deferred
 * save. A weekly number is the total less its baseline. LoadFromSave replaces the whole state and
 * GetSaveData writes it out.
 */
namespace Quarnby;

/// <summary>Counts the player's work, for all time and since Monday 00:00 UTC.</summary>
public sealed class PlayerLifetimeStats : Manager<PlayerLifetimeStats>, ISaved<PlayerLifetimeStatsSaveData>
{
    /// <summary>
    /// The length of both arrays, which are indexed by the number of a WorldStatKind. A new kind
    /// also needs a place in LoadFromSave, GetSaveData and LogNames.
    /// </summary>
    public const int KindCount = 12;
    private const long DaySeconds = 86400;

    private static readonly string[] LogNames = "oil boulder log ore wood metal stone fuel sold gold trips casinoWon".Split(' ');

    /// <summary>With the new value. Loading doesn't raise it.</summary>
    public Signal<WorldStatKind, long> OnStatChanged { get; } = new();

    public float deferredSaveDelaySeconds = 15;
    public bool enableDebugLogs;

    private long[] _values = new long[KindCount];
    private long[] _weekBaseline = new long[KindCount];
    private long _weekStartUnix;

    /// <summary>For a clock that slips over a Monday and is put right.</summary>
    private (long Start, long[] Baseline)? _weekBefore;
    /// <summary>
    /// Keeps the fractions that the whole-number total drops: two refuels of 0.6 liters make 1.2
    /// and count as 1, where rounding each down would give 0.
    /// </summary>
    private double _fuelLiters;
    private bool _loaded;

    public bool IsLoaded => _loaded;

    protected override void Activated()
    {
        var events = WhileActive;
        events.Listen(OilRigController.OnBarrelExtracted, HandleBarrelExtracted);
        events.Listen(HarvestZoneController.OnPackHarvested, HandlePackHarvested);
        events.Listen(WorkstationController.OnResourceProduced, HandleResourceProduced);
        events.Listen(GoldNuggetPickup.OnCollected, HandleGoldNuggetCollected);
        events.Listen(FuelStationPanelUI.OnRefueled, HandleRefueled);
        events.Listen(OilRefineryTerminal.OnSold, HandleOilSold);
        events.Listen(CasinoManager.OnRoundSettled, HandleCasinoRound);
    }

    protected override void Started()
    {
        // Skipped when LoadFromSave has already run, so that a load isn't repeated over newer
        // counts.
        if (!_loaded && SaveManager.Instance?.CurrentData is { } data)
            LoadFromSave(data.playerStats);
    }

    protected override void Frame()
    {
        // Waits for the load, as the port's count would otherwise be measured against 0 and raised
        // as new work. Afterwards only a higher count passes SetAtLeast.
        if (_loaded && PortTradeManager.Instance is { } port)
            SetAtLeast(WorldStatKind.PortTrips, port.ExportTrips);
    }

    /// <summary>The Monday 00:00 UTC on or before that time. Day 0 was a Thursday.</summary>
    public static long GetWeekStartUnix(long nowUnix) => ((((Math.Max(0, nowUnix) / DaySeconds) + 3) / 7 * 7) - 3) * DaySeconds;

    public long GetValue(WorldStatKind kind) => IsValid(kind) ? _values[(int)kind] : 0;

    public long GetWeeklyValue(WorldStatKind kind)
    {
        // Rolling first makes a read after Monday start from 0 even if nothing has been earned
        // yet. It means that a read can change state and request a save.
        RollWeek();
        return IsValid(kind) ? Math.Max(0, GetValue(kind) - _weekBaseline[(int)kind]) : 0;
    }

    /// <summary>
    /// An amount of zero or less changes nothing, because SetAtLeast lets totals only rise.
    /// </summary>
    public void Add(WorldStatKind kind, long amount) => SetAtLeast(kind, GetValue(kind) + amount);

    public void DebugAdd(WorldStatKind kind, long amount) => Add(kind, amount);

    public void SetAtLeast(WorldStatKind kind, long value)
    {
        if (!IsValid(kind) || value <= GetValue(kind))
            return;
        // The exact liters must follow, or the next refuel would add to the old sum.
        if (kind == WorldStatKind.FuelRefueled)
            _fuelLiters = value;
        Raise(kind, value);
    }

    public void HandleRefueled(Veltra_FuelTank? tank, float liters, int cost)
    {
        // A NaN or infinity added once would spoil the sum for good.
        if (!float.IsFinite(liters) || liters <= 0)
            return;
        _fuelLiters += liters;
        // Goes past SetAtLeast, which would cut the liters to a whole number, and would return
        // without a save when a refuel adds less than a full liter.
        Raise(WorldStatKind.FuelRefueled, (long)_fuelLiters);
    }

    private static bool IsValid(WorldStatKind kind) => WorldStatBoards.IsValid(kind);

    /// <summary>
    /// One for each extraction, whatever its amount.
    /// </summary>
    private void HandleBarrelExtracted(OilRigController rig, int amount) => Add(WorldStatKind.OilExtracted, amount > 0 ? 1 : 0);

    private void HandlePackHarvested(HarvestZoneController zone, ResourceType type, int units)
    {
        if (type == ResourceType.Log)
            Add(WorldStatKind.LogMined, units);
        else if (type == ResourceType.Boulder)
            Add(WorldStatKind.BoulderMined, units);
        else if (type == ResourceType.Ore)
            Add(WorldStatKind.OreMined, units);
    }

    private void HandleResourceProduced(ResourceType type, int amount)
    {
        if (type == ResourceType.Wood)
            Add(WorldStatKind.WoodProduced, amount);
        else if (type == ResourceType.Stone)
            Add(WorldStatKind.StoneProduced, amount);
        else if (type == ResourceType.Metal)
            Add(WorldStatKind.MetalProduced, amount);
    }

    /// <summary>
    /// Counts the nuggets picked up and not the gems they give.
    /// </summary>
    private void HandleGoldNuggetCollected(int gems) => Add(WorldStatKind.GoldOreMined, 1);

    private void HandleOilSold(int units, int money) => Add(WorldStatKind.OilSold, units);

    /// <summary>
    /// Net winnings of the round: a stake of 100 that pays 250 adds 150, and one that pays 40 gives
    /// -60, which Add ignores. Losses thus never lower the total.
    /// </summary>
    private void HandleCasinoRound(int stake, int payout) => Add(WorldStatKind.CasinoChipsWon, (long)payout - stake);

    private void Raise(WorldStatKind kind, long value)
    {
        // Must run before the new value is stored, since the baseline is a copy of the totals.
        // With 100 before Monday and a gain of 5 after it, the baseline is 100 and the week shows
        // 5; the other way round it would show 0.
        RollWeek();
        var gain = value - GetValue(kind);
        _values[(int)kind] = value;
        if (gain > 0)
            OnStatChanged.Raise(kind, value);
        if (gain > 0 && enableDebugLogs)
            Log.Info($"[PlayerLifetimeStats] {kind} = {value} (+{gain})");
        // Requested even without a gain, so that a part of a liter is kept too.
        SaveManager.Instance?.RequestDeferredSave(deferredSaveDelaySeconds);
    }

    private void RollWeek()
    {
        // Second 400000 lies on day 4, a Monday: (4 + 3) / 7 * 7 - 3 is 4, so the week starts at
        // 345600.
        var start = GetWeekStartUnix(GameClock.UtcNowUnix);
        if (start == _weekStartUnix)
            return;
        var left = (_weekStartUnix, _weekBaseline);
        // Say a week with baseline 100 is left at a total of 130: the new baseline is 130 and the
        // old pair is remembered. If the clock then goes back to that week, 100 is restored and
        // its 30 aren't lost. Any other week starts from the present totals.
        _weekBaseline = _weekBefore is { } before && before.Start == start ? before.Baseline : [.. _values];
        // Only a step forward is remembered; after a step back there is nothing to return to.
        _weekBefore = start > _weekStartUnix ? left : null;
        _weekStartUnix = start;
        if (enableDebugLogs)
            Log.Info($"[PlayerLifetimeStats] Новая неделя: база зафиксирована (weekStart={start})");
        SaveManager.Instance?.RequestDeferredSave(deferredSaveDelaySeconds);
    }

    public void LoadFromSave(PlayerLifetimeStatsSaveData? record)
    {
        record ??= new();
        _fuelLiters = double.IsFinite(record.fuelRefueledLiters) ? Math.Max(0, record.fuelRefueledLiters) : 0;
        // The order must follow the numbers of WorldStatKind, as GetValue finds each total by
        // position.
        _values = Repaired([
            record.oilExtracted,
            record.boulderMined,
            record.logMined,
            record.oreMined,
            record.woodProduced,
            record.metalProduced,
            record.stoneProduced,
            (long)_fuelLiters,
            record.oilSold,
            record.goldOreMined,
            record.portTrips,
            record.casinoChipsWon,
        ]);
        _weekBaseline = Repaired(record.weekBaseline ?? []);
        _weekStartUnix = Math.Max(0, record.weekStartUnix);
        // It belonged to the totals that have just been replaced.
        _weekBefore = null;
        _loaded = true;
        // Comes after totals and baseline are in place: a save from an earlier week then takes the
        // loaded totals as its new baseline.
        RollWeek();
        if (enableDebugLogs)
            Log.Info("[PlayerLifetimeStats] Loaded: " + string.Join(' ', LogNames.Zip(_values, static (name, value) => $"{name}={value}")));

        // Brings any array to KindCount entries: [5, -2] becomes 5 followed by eleven zeros, and
        // entries beyond the count are dropped.
        static long[] Repaired(long[] saved) => [.. Enumerable.Range(0, KindCount).Select(i => Math.Max(0, saved.ElementAtOrDefault(i)))];
    }

    /// <summary>
    /// Saves the liters with their fraction, and a copy of the baseline so that the record doesn't
    /// share the live array.
    /// </summary>
    public PlayerLifetimeStatsSaveData GetSaveData() =>
        new()
        {
            oilExtracted = GetValue(WorldStatKind.OilExtracted),
            boulderMined = GetValue(WorldStatKind.BoulderMined),
            logMined = GetValue(WorldStatKind.LogMined),
            oreMined = GetValue(WorldStatKind.OreMined),
            woodProduced = GetValue(WorldStatKind.WoodProduced),
            metalProduced = GetValue(WorldStatKind.MetalProduced),
            stoneProduced = GetValue(WorldStatKind.StoneProduced),
            fuelRefueledLiters = _fuelLiters,
            oilSold = GetValue(WorldStatKind.OilSold),
            goldOreMined = GetValue(WorldStatKind.GoldOreMined),
            portTrips = GetValue(WorldStatKind.PortTrips),
            casinoChipsWon = GetValue(WorldStatKind.CasinoChipsWon),
            weekStartUnix = _weekStartUnix,
            weekBaseline = [.. _weekBaseline],
        };
}
