namespace Quarnby;

// From experience to levels: each level needs a little more than the one before.
public sealed partial class ProfessionManager
{
    /// <summary>What a level needs to reach the next.</summary>
    public static int ExpToNextForLevel(int level)
    {
        var balance = GameBalanceConfig.Instance;
        return Saturate(Math.Max(1, balance.professionExpBase + ((long)balance.professionExpPerLevel * Math.Max(level, 0))));
    }

    /// <summary>The total at which a level begins.</summary>
    public static int CumulativeExpForLevel(int level)
    {
        if (level < 1)
            return 0;
        var balance = GameBalanceConfig.Instance;
        return Saturate(((long)level * balance.professionExpBase) + ((long)balance.professionExpPerLevel * level * (level - 1) / 2));
    }

    public void RecomputeAll()
    {
        foreach (var type in AllTypes)
            Recompute(type);
    }

    public void Recompute(ProfessionType type)
    {
        if (!ProfessionUtil.IsValid(type))
            return;
        var total = Math.Clamp(GetTotalExp(type), 0, CumulativeExpForLevel(MaxLevel));
        var (level, rest) = (0, total);
        while (level < MaxLevel && rest >= ExpToNextForLevel(level))
            rest -= ExpToNextForLevel(level++);
        var isHighest = level >= MaxLevel;
        (_totalExp[(int)type], _level[(int)type]) = (total, level);
        (_expInLevel[(int)type], _expToNext[(int)type]) = isHighest ? (0, 0) : (rest, ExpToNextForLevel(level));
    }

    private void SetTotal(ProfessionType type, long total)
    {
        _totalExp[(int)type] = Saturate(total);
        Recompute(type);
    }

    private static int Saturate(long value) => (int)Math.Min(value, int.MaxValue);
}
