namespace Quarnby;

/// <summary>
/// The player's experience in the four professions. Each has a total, from which its level follows. The work itself grants
/// through <see cref="PlayerLevelSystem"/>, which knows whose experience it is.
/// </summary>
public sealed partial class ProfessionManager : Manager<ProfessionManager>
{
    private const int Count = 4;

    /// <summary>Level, experience within it and what it needs, after any change.</summary>
    public Signal<ProfessionType, int, int, int> OnExpChanged { get; } = new();

    /// <summary>Once for each level.</summary>
    public Signal<ProfessionType, int> OnLevelUp { get; } = new();
    public Signal<ProfessionType, int> OnExpGained { get; } = new();

    public float deferredSaveDelaySeconds = 15;
    public float mergeToastDelaySeconds = 4;
    public float mergeToastHoldSeconds = 8;

    // The total is all that is saved; the rest follows from it.
    private readonly int[] _totalExp = new int[Count];
    private readonly int[] _level = new int[Count];
    private readonly int[] _expInLevel = new int[Count];
    private readonly int[] _expToNext = new int[Count];

    private bool _seeded;
    private bool _levelMerged;
    private bool _loaded;
    private ProfessionType _lastActive;
    private Routine? _mergeToast;

    public static int MaxLevel => GameBalanceConfig.Instance.professionMaxLevel;

    /// <summary>A save was applied.</summary>
    public bool IsLoaded => _loaded;
    public int TotalLevels => _level.Sum();
    public int MaxTotalLevels => MaxLevel * AllTypes.Count(IsPlayable);

    private static IEnumerable<ProfessionType> AllTypes => Enum.GetValues<ProfessionType>();

    protected override void Created() => RecomputeAll();

    protected override void Started()
    {
        if (!_loaded && SaveManager.Instance?.CurrentData is { } data)
            OnSaveLoaded(data);
        ProfessionExpHudUI.Ensure();
    }

    protected override void Deactivated() => _mergeToast = null;

    /// <summary>Farming only counts once there was some.</summary>
    public bool IsPlayable(ProfessionType type) => type == ProfessionType.Farm ? GetTotalExp(type) > 0 : ProfessionUtil.IsValid(type);

    public int GetLevel(ProfessionType type) => ValueOf(_level, type);

    public int GetExpInLevel(ProfessionType type) => ValueOf(_expInLevel, type);

    /// <summary>0 at the highest level.</summary>
    public int GetExpToNext(ProfessionType type) => ValueOf(_expToNext, type);

    public int GetTotalExp(ProfessionType type) => ValueOf(_totalExp, type);

    public float GetProgress01(ProfessionType type) =>
        !ProfessionUtil.IsValid(type) ? 0
        : GetExpToNext(type) < 1 ? 1
        : Maths.Clamp01((float)GetExpInLevel(type) / GetExpToNext(type));

    public bool HasLevel(ProfessionType type, int level) => GetLevel(type) >= level;

    /// <summary>The one with the highest level, then the most experience.</summary>
    public ProfessionType GetMainProfession() => Foremost(AllTypes);

    /// <summary>The one whose progress stands for the player's: what was worked at last, as long as it can still rise.</summary>
    public ProfessionType GetLeadProfession()
    {
        if (ProfessionUtil.IsValid(_lastActive) && CanRise(_lastActive))
            return _lastActive;
        var rising = AllTypes.Where(t => IsPlayable(t) && CanRise(t)).ToArray();
        return rising.Length > 0 ? Foremost(rising) : GetMainProfession();
    }

    /// <summary>Who takes experience that one profession has no more room for. Never the farmer.</summary>
    public ProfessionType FirstNotMaxed(ProfessionType preferred)
    {
        if (ProfessionUtil.IsValid(preferred) && CanRise(preferred))
            return preferred;
        for (var type = ProfessionType.Oil; type <= ProfessionType.Wood; type++)
            if (CanRise(type))
                return type;
        return preferred;
    }

    public bool IsAhead(ProfessionType a, ProfessionType b) =>
        GetLevel(a) > GetLevel(b) || (GetLevel(a) == GetLevel(b) && GetTotalExp(a) > GetTotalExp(b));

    /// <summary>How much more the work of a profession is worth.</summary>
    public static float GetExpMultiplier(ProfessionType type) =>
        type switch
        {
            ProfessionType.Oil => GameBalanceConfig.Instance.professionExpMultOil,
            ProfessionType.Mine => GameBalanceConfig.Instance.professionExpMultMine,
            ProfessionType.Wood => GameBalanceConfig.Instance.professionExpMultWood,
            ProfessionType.Farm => GameBalanceConfig.Instance.professionExpMultFarm,
            _ => 1,
        };

    /// <summary>Adds experience with all bonuses, and returns what came of it: 0 at the highest level.</summary>
    public int AddExp(ProfessionType type, int amount, bool workExp)
    {
        if (!ProfessionUtil.IsValid(type) || amount <= 0 || !CanRise(type))
            return 0;
        var factor = CharacterBonusManager.GetMult(CharacterBonusType.ExpGain) * (workExp ? GetExpMultiplier(type) : 1);
        var (oldTotal, oldLevel) = (GetTotalExp(type), GetLevel(type));
        SetTotal(type, (long)oldTotal + Gain(factor * amount));
        _lastActive = type;
        // Who listens may grant more in between.
        var (gained, newLevel) = (GetTotalExp(type) - oldTotal, GetLevel(type));

        ProfessionExpHudUI.Ensure();
        for (var level = oldLevel + 1; level <= newLevel; level++)
        {
            OnLevelUp.Raise(type, level);
            AnalyticsManager.Track(
                "profession_level_up",
                AnalyticsParam.Of("profession", ProfessionUtil.Id(type)),
                AnalyticsParam.Of("level", level)
            );
        }
        if (gained > 0)
            OnExpGained.Raise(type, gained);
        AnnounceExp(type);
        if (_loaded)
            PlayerLevelSystem.Instance?.SyncFromProfessions(this, PlayerLevelSystem.SyncReason.Action, gained);
        SaveManager.Instance?.RequestDeferredSave(deferredSaveDelaySeconds);
        return gained;
    }

    /// <summary>For developers.</summary>
    public void DebugSetLevel(ProfessionType type, int level)
    {
        if (!ProfessionUtil.IsValid(type))
            return;
        var oldLevel = GetLevel(type);
        SetTotal(type, CumulativeExpForLevel(Math.Clamp(level, 0, MaxLevel)));
        var newLevel = GetLevel(type);
        for (var reached = oldLevel + 1; reached <= newLevel; reached++)
            OnLevelUp.Raise(type, reached);
        AnnounceExp(type);
        PlayerLevelSystem.Instance?.SyncFromProfessions(this, PlayerLevelSystem.SyncReason.Bulk, 0);
        SaveManager.Instance?.RequestDeferredSave(1);
    }

    private static int Gain(float exp) => float.IsInfinity(exp) ? 1 : Math.Max(1, Maths.Round(exp));

    private bool CanRise(ProfessionType type) => GetLevel(type) < MaxLevel;

    /// <summary>Ties keep the earlier one.</summary>
    private ProfessionType Foremost(IEnumerable<ProfessionType> types) =>
        types.Aggregate((best, next) => IsAhead(next, best) ? next : best);

    private static int ValueOf(int[] values, ProfessionType type) => ProfessionUtil.IsValid(type) ? values[(int)type] : 0;

    private void AnnounceExp(ProfessionType type) => OnExpChanged.Raise(type, GetLevel(type), GetExpInLevel(type), GetExpToNext(type));
}
