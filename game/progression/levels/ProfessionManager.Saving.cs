namespace Quarnby;

// The save, and what players of the time before there were professions bring along.
public sealed partial class ProfessionManager
{
    private const int MergeToastTries = 60;

    public void OnSaveLoaded(SaveData data)
    {
        LoadFromSave(data.professions);
        if (!_seeded)
            SeedFromLifetimeStats(data.playerStats);
        if (!_levelMerged)
            MergeLegacyPlayerLevel(data.playerLevel);
        PlayerLevelSystem.Instance?.SyncFromProfessions(this, PlayerLevelSystem.SyncReason.Bulk, 0);
    }

    public void LoadFromSave(ProfessionSaveData? record)
    {
        var exp = record?.exp ?? [];
        for (var i = 0; i < Count; i++)
            _totalExp[i] = i < exp.Length ? Math.Max(0, exp[i]) : 0;
        (_seeded, _levelMerged) = (record?.seeded ?? false, record?.levelMerged ?? false);
        _lastActive = (ProfessionType)Math.Clamp(record?.lastActive ?? 0, 0, Count - 1);
        _loaded = true;
        RecomputeAndAnnounceAll();
    }

    public ProfessionSaveData GetSaveData()
    {
        // Before the save was applied there are only zeros here, which must not replace the player's progress.
        if (!_loaded && SaveManager.Instance?.CurrentData is { } data)
            return data.professions;
        return new()
        {
            exp = [.. _totalExp],
            seeded = _seeded,
            levelMerged = _levelMerged,
            lastActive = (int)_lastActive,
        };
    }

    /// <summary>Experience for the work of a lifetime.</summary>
    public void SeedFromLifetimeStats(PlayerLifetimeStatsSaveData? stats)
    {
        _seeded = true;
        var balance = GameBalanceConfig.Instance;
        Seed(ProfessionType.Oil, stats?.oilExtracted ?? 0, balance.professionSeedExpPerBarrel);
        Seed(ProfessionType.Mine, (stats?.boulderMined ?? 0) + (stats?.oreMined ?? 0), balance.professionSeedExpPerRawUnit);
        Seed(ProfessionType.Wood, stats?.logMined ?? 0, balance.professionSeedExpPerRawUnit);
        RecomputeAndAnnounceAll();
        SaveManager.Instance?.RequestDeferredSave(5);
    }

    private void Seed(ProfessionType type, long units, int expPerUnit)
    {
        var exp = units * expPerUnit * GetExpMultiplier(type);
        if (units * expPerUnit >= 1)
            _totalExp[(int)type] = (int)Math.Min((double)exp, CumulativeExpForLevel(MaxLevel));
    }

    /// <summary>Hands out levels until the player's level, now the sum of all, is no lower than the one of the old save.</summary>
    public void MergeLegacyPlayerLevel(int legacyLevel)
    {
        _levelMerged = true;
        var missing = Math.Max(legacyLevel - 1, 0) - TotalLevels;
        if (missing <= 0)
            return;
        var received = ShareOut(missing);
        foreach (var type in AllTypes)
        {
            if (received[(int)type] == 0)
                continue;
            var level = GetLevel(type) + received[(int)type];
            var kept = level >= MaxLevel ? 0 : Math.Clamp(GetExpInLevel(type), 0, ExpToNextForLevel(level) - 1);
            _totalExp[(int)type] = Saturate((long)CumulativeExpForLevel(level) + kept);
        }
        RecomputeAndAnnounceAll();
        var granted = received.Sum();
        AnalyticsManager.Track(
            "profession_level_merge",
            AnalyticsParam.Of("legacy_level", legacyLevel),
            AnalyticsParam.Of("granted", granted)
        );
        SaveManager.Instance?.RequestDeferredSave(5);
        if (granted > 0 && IsActiveAndEnabled && _mergeToast is null)
            _mergeToast = Run(ShowMergeToast(legacyLevel, granted));
    }

    /// <summary>Levels one by one to whoever is furthest behind his share of all experience.</summary>
    private int[] ShareOut(int levels)
    {
        var weights = AllTypes.Select(t => IsPlayable(t) ? (long)GetTotalExp(t) : 0).ToArray();
        if (weights.Sum() == 0)
            weights[(int)ProfessionType.Oil] = 1;
        var sum = weights.Sum();
        var received = new int[Count];
        for (var number = 1; number <= levels; number++)
        {
            var open = AllTypes.Where(t => IsPlayable(t) && GetLevel(t) + received[(int)t] < MaxLevel).ToArray();
            if (open.Length == 0)
                break;
            received[(int)open.MaxBy(t => (weights[(int)t] * number) - (received[(int)t] * sum))]++;
        }
        return received;
    }

    private IEnumerator<Wait> ShowMergeToast(int legacyLevel, int granted)
    {
        yield return Wait.RealSeconds(Math.Max(0, mergeToastDelaySeconds));
        for (var i = 0; i < MergeToastTries; i++)
        {
            if (HudHintToastUI.Instance is { } toast && !FtueGates.AmbientToastsSuppressed)
            {
                toast.ShowNext(
                    Loc.GetOr(
                        "prof_merge_toast",
                        "Уровень игрока теперь складывается из профессий. Твой уровень {0} перенесён. Очки талантов: +{1}.",
                        legacyLevel,
                        granted
                    ),
                    mergeToastHoldSeconds
                );
                break;
            }
            yield return Wait.RealSeconds(1);
        }
        _mergeToast = null;
    }

    private void RecomputeAndAnnounceAll()
    {
        RecomputeAll();
        foreach (var type in AllTypes)
            AnnounceExp(type);
    }
}
