namespace Quarnby;

/// <summary>
/// Where all experience is granted, and where the player's level is read: 1 and the levels of all professions. The bar
/// beside it is that of the leading profession.
/// </summary>
public sealed class PlayerLevelSystem : Manager<PlayerLevelSystem>
{
    /// <summary>Gets what has no work behind it.</summary>
    public const ProfessionType DefaultProfession = ProfessionType.Oil;

    public enum SyncReason
    {
        /// <summary>Earned in play.</summary>
        Action = 0,

        /// <summary>Loaded, carried over or set by a developer.</summary>
        Bulk = 1,
    }

    public Signal<int, int, int> OnExpChanged { get; } = new();

    /// <summary>Once for each level that was earned.</summary>
    public Signal<int> OnLevelUp { get; } = new();
    public Signal<int> OnSkillPointsChanged { get; } = new();
    public Signal<int> OnExpGained { get; } = new();

    public int startLevel = 1;

    private bool _warnedNoProfessions;

    public int Level { get; private set; } = 1;
    public int CurrentExp { get; private set; }

    /// <summary>0 at the highest level, and before there are professions.</summary>
    public int ExpToNextLevel { get; private set; }

    /// <summary>From old saves, which keep them.</summary>
    public int SkillPoints { get; private set; }
    public ProfessionType LeadProfession { get; private set; }
    public float ExpProgress01 => ExpToNextLevel < 1 ? 0 : Maths.Clamp01((float)CurrentExp / ExpToNextLevel);

    protected override void Created()
    {
        Node.KeepAcrossScenes();
        LoadState(startLevel, 0, 0);
    }

    /// <summary>General experience.</summary>
    public void AddExp(int amount) => Grant(amount, DefaultProfession, workExp: false, spill: true);

    /// <summary>For the work of a profession.</summary>
    public void AddExp(int amount, ProfessionType profession) => Grant(amount, profession, workExp: true, spill: false);

    /// <summary>For the work of whose profession the resource is.</summary>
    public void AddExp(int amount, ResourceType resource)
    {
        if (ProfessionUtil.TryFromResource(resource, out var profession))
            AddExp(amount, profession);
        else
            AddExp(amount);
    }

    /// <summary>A reward that has to do with a resource.</summary>
    public void AddRewardExp(int amount, ResourceType resource)
    {
        ProfessionUtil.TryFromResource(resource, out var profession);
        Grant(amount, profession, workExp: false, spill: true);
    }

    public void SyncFromProfessions(ProfessionManager? professions, SyncReason reason, int gained)
    {
        if (professions is null or { IsDestroyed: true })
            return;
        var oldLevel = Level;
        // Who listens may grant more in between.
        var newLevel = professions.TotalLevels + 1;
        (Level, LeadProfession) = (newLevel, professions.GetLeadProfession());
        CurrentExp = professions.GetExpInLevel(LeadProfession);
        ExpToNextLevel = professions.GetExpToNext(LeadProfession);
        if (gained >= 1)
            OnExpGained.Raise(gained);
        if (newLevel > oldLevel)
            AnnounceLevels(oldLevel, newLevel, reason);
        NotifyExpChanged();
    }

    /// <summary>What the save says, until the professions are there.</summary>
    public void LoadState(int level, int exp, int skillPointsValue)
    {
        Level = Math.Max(level, 1);
        CurrentExp = Math.Max(exp, 0);
        ExpToNextLevel = 0;
        SkillPoints = Math.Max(skillPointsValue, 0);
        NotifyExpChanged();
        OnSkillPointsChanged.Raise(SkillPoints);
    }

    public void NotifyExpChanged() => OnExpChanged.Raise(Level, CurrentExp, ExpToNextLevel);

    /// <summary>For developers.</summary>
    public void DebugRaiseTo(int targetLevel)
    {
        if (ProfessionManager.Instance is not { } professions)
            return;
        for (var i = 0; i < 4 * ProfessionManager.MaxLevel && Level < targetLevel; i++)
        {
            var type = professions.FirstNotMaxed(DefaultProfession);
            var level = professions.GetLevel(type);
            if (level >= ProfessionManager.MaxLevel)
                return;
            professions.DebugSetLevel(type, level + 1);
        }
    }

    private void Grant(int amount, ProfessionType profession, bool workExp, bool spill)
    {
        if (amount < 1)
            return;
        if (ProfessionManager.Instance is { } professions)
            professions.AddExp(spill ? professions.FirstNotMaxed(profession) : profession, amount, workExp);
        else if (!_warnedNoProfessions)
        {
            _warnedNoProfessions = true;
            Log.Warning(
                "[PlayerLevelSystem] В сцене нет ProfessionManager — опыт не начисляется (уровень игрока = сумма профессий).",
                this
            );
        }
    }

    private void AnnounceLevels(int oldLevel, int newLevel, SyncReason reason)
    {
        if (reason == SyncReason.Bulk)
            OnLevelUp.Raise(newLevel);
        else
        {
            GameSfx.Play2D("level_up", 1, minInterval: 1);
            for (var level = oldLevel + 1; level <= newLevel; level++)
                OnLevelUp.Raise(level);
        }
        OnSkillPointsChanged.Raise(SkillPoints);
    }
}
