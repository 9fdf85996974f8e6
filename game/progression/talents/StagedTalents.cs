namespace Quarnby;

/// <summary>Points that the player has put on skills and not confirmed yet. They count against his levels and the cap at once.</summary>
public sealed class StagedTalents
{
    private readonly Dictionary<string, int> _pending = [];
    private readonly int[] _pendingByProfession = new int[TalentManager.ProfessionCount];

    public int TotalPending => _pendingByProfession.Sum();

    /// <summary>All branches share it.</summary>
    private int CapRoom =>
        TalentManager.Instance is { } talents ? Math.Max(0, talents.TotalCap - talents.GetTotalSpent() - TotalPending) : 0;

    public int GetPending(string? skillId) => _pending.GetValueOrDefault(skillId ?? "");

    public int PendingOf(ProfessionType profession) => ProfessionUtil.IsValid(profession) ? _pendingByProfession[(int)profession] : 0;

    /// <summary>How many more points the skill can take, and what its profession's level and the cap alone would allow.</summary>
    public int RoomFor(TalentNode skill, out int byLevel, out int byCap)
    {
        (byLevel, byCap) = (LevelRoom(skill.profession), CapRoom);
        var bySkill = skill.cap - GetPending(skill.id) - (TalentManager.Instance?.GetRank(skill.id) ?? 0);
        return Math.Clamp(bySkill, 0, Math.Min(byLevel, byCap));
    }

    public int FreeIn(ProfessionType profession) => Math.Min(LevelRoom(profession), CapRoom);

    public int FreeTotal() => Math.Min(Enum.GetValues<ProfessionType>().Sum(LevelRoom), CapRoom);

    /// <summary>Puts on or takes off as many of the points as it can; false when that is none.</summary>
    public bool Step(TalentNode skill, int delta)
    {
        var old = GetPending(skill.id);
        var change = Math.Clamp(delta, -old, RoomFor(skill, out _, out _));
        if (change == 0)
            return false;
        _pendingByProfession[(int)skill.profession] += change;
        if (old + change > 0)
            _pending[skill.id] = old + change;
        else
            _pending.Remove(skill.id);
        return true;
    }

    /// <summary>Spends and saves the points, and returns how many were accepted.</summary>
    public int Confirm(Action<string>? onSkillRaised = null)
    {
        if (TalentManager.Instance is not { } talents)
            return 0;
        var applied = 0;
        foreach (var (id, points) in _pending)
        {
            if (!talents.TryAddPoints(id, points))
                continue;
            applied += points;
            onSkillRaised?.Invoke(id);
        }
        Clear();
        if (applied > 0)
            talents.Commit(applied);
        return applied;
    }

    public void Clear()
    {
        _pending.Clear();
        Array.Clear(_pendingByProfession);
    }

    private int LevelRoom(ProfessionType profession) =>
        TalentManager.Instance is { } talents
            ? Math.Max(0, talents.GetPoints(profession) - talents.GetSpent(profession) - PendingOf(profession))
            : 0;
}
