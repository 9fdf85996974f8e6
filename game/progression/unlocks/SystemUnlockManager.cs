namespace Quarnby;

/// <summary>The gates that features ask before they offer themselves. What is open once stays open.</summary>
public sealed partial class SystemUnlockManager : Manager<SystemUnlockManager>, ISaved<SystemUnlockSaveData>
{
    public bool enableDebugLogs = true;

    /// <summary>This id is open now. After a load it may be said again of one that the save lacked.</summary>
    public Signal<string> OnSystemUnlocked { get; } = new();

    private readonly HashSet<string> _unlocked = [];

    protected override void Activated() => WhileActive.Listen(SaveManager.Instance?.OnAfterLoad, CatchUp);

    protected override void Started()
    {
        ListenToProgress();
        CatchUp(SaveManager.Instance?.CurrentData);
    }

    /// <summary>For entries of a catalog that may ask for an unlock; an empty id asks for none.</summary>
    public static bool IsGateOpen(string? requiredUnlockId) =>
        string.IsNullOrEmpty(requiredUnlockId) || (Instance?.IsUnlocked(requiredUnlockId) ?? false);

    public static string GetLockReason(string? requiredUnlockId) =>
        GetCityRewardLevel(requiredUnlockId) is > 0 and var level
            ? Loc.GetOr("unlock_need_city_level", "Откроется на уровне города {0}", level)
            : Loc.GetOr("dealer_unavailable", "Недоступно");

    public bool IsUnlocked(string? id) => id is not null && _unlocked.Contains(id);

    public void NotifyRigTankBuilt() => Unlock(RigTank);

    public void NotifyPermitBought(string? permitId)
    {
        if (permitId is LoggingPermit or QuarryPermit or MinePermit or ResearchPermit or RefineryAccess)
            Unlock(permitId);
        else
            Log.Warning(
                $"[SystemUnlockManager] Неизвестное разрешение '{permitId}' — анлок не выдан. Проверь Permit Unlock Id на NPC/зоне."
            );
    }

    public void NotifyHarvestPermitBought(string? permitId) => NotifyPermitBought(permitId);

    public void NotifyLoggingPermitBought() => Unlock(LoggingPermit);

    public void NotifyResearchUnlocked(string unlockId)
    {
        if (ResearchCatalog.IsKnownUnlockId(unlockId))
            Unlock(unlockId);
        else
            Log.Warning($"[SystemUnlockManager] Неизвестное исследование '{unlockId}' — анлок не выдан. Проверь ResearchCatalog.");
    }

    public void DebugUnlock(string id) => Unlock(id);

    /// <summary>All but the trader and what research brings.</summary>
    public void DebugUnlockAll()
    {
        Unlock(Passport, Management, Contracts, Missions, ResourceWarehouseApp, Region, GemShop, BarrelWarehouseApp);
        Unlock(Market, Leaderboard, Port, RigTank, LoggingPermit, QuarryPermit, MinePermit);
        Unlock(CityRewards);
        Unlock(ResearchPermit, RefineryAccess, HeavyWood, HeavyStone, HeavyMetal);
    }

    private void Unlock(params ReadOnlySpan<string> ids)
    {
        foreach (var id in ids)
        {
            if (string.IsNullOrEmpty(id) || !_unlocked.Add(id))
                continue;
            Note($"Разблокировано: {id}");
            OnSystemUnlocked.Raise(id);
        }
    }

    private void Note(string line)
    {
        if (enableDebugLogs)
            Log.Info($"[SystemUnlockManager] {line}");
    }

    /// <summary>The rules are asked when all sections have loaded: until then office and city are those of the game before.</summary>
    public void LoadFromSave(SystemUnlockSaveData? record)
    {
        _unlocked.Clear();
        _unlocked.UnionWith(record?.unlockedIds?.Where(id => !string.IsNullOrEmpty(id)) ?? []);
    }

    public SystemUnlockSaveData GetSaveData() => new() { unlockedIds = [.. _unlocked] };
}
