namespace Quarnby;

// The free crates: one at a time unlocks, also while the game is closed.
public sealed partial class LootManager
{
    public const int CrateEmpty = 0,
        CrateQueued = 1,
        CrateUnlocking = 2,
        CrateReady = 3;
    private const float CrateTickInterval = 1;

    private readonly List<LootCrateSlotState> _crates = new(8);
    private double _nextCrateTick;

    public LootContainerData? CrateContainer => Catalog?.Crate;
    public int CrateSlotCount => Balance.lootCrateSlots;
    public int ReadyCrateCount => _crates.Count(static crate => crate.state == CrateReady);
    public bool HasUnlockingCrate => FirstSlotIn(CrateUnlocking) >= 0;
    public bool HasAnyCrate => _crates.Exists(static crate => crate.state != CrateEmpty);

    private static long UnlockSeconds => Balance.lootCrateUnlockMinutes * TimeSpan.SecondsPerMinute;

    public LootCrateSlotState? GetCrate(int slot)
    {
        EnsureCrateSlots();
        return _crates.ElementAtOrDefault(slot);
    }

    /// <summary>False when all slots are taken.</summary>
    public bool TryAddCrate(string source)
    {
        EnsureCrateSlots();
        var slot = FirstSlotIn(CrateEmpty);
        // A save from a time with more slots keeps them, but the window doesn't show those.
        if (CrateContainer is not { } kind || slot < 0 || slot >= CrateSlotCount)
            return false;
        PointToPortOnce();
        _crates[slot] = new() { state = CrateQueued, containerId = kind.containerId };
        if (!HasUnlockingCrate)
            StartUnlock(slot);
        Tell(Loc.GetOr("loot_toast_crate_drop", "+1 бесплатный ящик"));
        LogAnalytics("loot_crate_drop", 1, 0);
        Changed(saveNow: false);
        return true;
    }

    public bool TryStartUnlock(int slot)
    {
        if (GetCrate(slot) is not { state: CrateQueued } || HasUnlockingCrate)
            return false;
        StartUnlock(slot);
        Changed(saveNow: false);
        return true;
    }

    public long GetCrateRemainingSeconds(int slot) =>
        GetCrate(slot) is { state: CrateUnlocking } crate ? Math.Max(0, ReadyAt(crate) - GameClock.UtcNowUnix) : 0;

    public long GetUnlockingCrateRemainingSeconds() => GetCrateRemainingSeconds(FirstSlotIn(CrateUnlocking));

    public int GetCrateSkipGemPrice(int slot) =>
        GetCrateRemainingSeconds(slot) is > 0 and var seconds
            ? GemSpeedUpHelper.GetSpeedUpPrice(seconds / 60f, Balance.lootCrateGemsPerMinute)
            : 0;

    /// <summary>The gems were paid, or the video seen, before.</summary>
    public bool SkipCrateUnlock(int slot, string source)
    {
        if (GetCrate(slot) is not { state: CrateUnlocking } crate)
            return false;
        (crate.state, crate.readyAtUnix) = (CrateReady, 0);
        LogAnalytics("loot_crate_skip", 1, source == "gems" ? 1 : 0);
        AutoStartNextCrate();
        OnCrateReady.Raise(slot);
        Changed(saveNow: true);
        return true;
    }

    public LootOpenResult? TryOpenCrate(int slot)
    {
        if (GetCrate(slot) is not { state: CrateReady } crate)
            return null;
        _crates[slot] = new();
        if ((Catalog?.GetById(crate.containerId) ?? CrateContainer) is { items.Length: > 0 } kind)
            return OpenInternal(kind, 1, 0, 0, "loot_crate_open");
        Log.Warning("[LootManager] Ящик готов, но таблица ящика не найдена/пуста — слот очищен");
        OnStateChanged.Raise();
        return null;
    }

    public bool DebugFinishUnlockingCrate()
    {
        if (GetCrate(FirstSlotIn(CrateUnlocking)) is not { } crate)
            return false;
        crate.readyAtUnix = 0;
        TickCrates();
        return true;
    }

    private void EnsureCrateSlots()
    {
        while (_crates.Count < CrateSlotCount)
            _crates.Add(new());
    }

    private int FirstSlotIn(int state) => _crates.FindIndex(crate => crate.state == state);

    private void StartUnlock(int slot) =>
        (_crates[slot].state, _crates[slot].readyAtUnix) = (CrateUnlocking, GameClock.UtcNowUnix + UnlockSeconds);

    private static long ReadyAt(LootCrateSlotState crate) => crate.readyAtUnix = KeptMoment.EndOfWait(crate.readyAtUnix, UnlockSeconds);

    private void AutoStartNextCrate()
    {
        if (Balance.lootCrateAutoStart && !HasUnlockingCrate && FirstSlotIn(CrateQueued) is >= 0 and var next)
            StartUnlock(next);
    }

    private void TickCrates()
    {
        _nextCrateTick = Time.RealNow + CrateTickInterval;
        var anyIsReady = false;
        for (var slot = 0; slot < _crates.Count; slot++)
        {
            if (_crates[slot] is not { state: CrateUnlocking } crate || ReadyAt(crate) > GameClock.UtcNowUnix)
                continue;
            (crate.state, crate.readyAtUnix) = (CrateReady, 0);
            anyIsReady = true;
            Tell(Loc.GetOr("loot_toast_crate_ready", "Ящик вскрыт: забери дроп"));
            OnCrateReady.Raise(slot);
        }
        if (!anyIsReady)
            return;
        AutoStartNextCrate();
        Changed(saveNow: false);
    }
}
