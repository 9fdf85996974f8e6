namespace Quarnby;

/// <summary>The money of one game against an opponent. It leaves the wallet at most once and comes back at most once.</summary>
public sealed class BilliardNpcSession(BilliardNpcProfile profile, int stake, bool raised)
{
    /// <summary>What a hustler raises from who plays only free games.</summary>
    private const int StandInStake = 5000;

    public static Signal<BilliardNpcProfile, Reward> OnAnySettled { get; } = new();

    public BilliardNpcProfile Profile => profile;
    public int Stake { get; } = Math.Max(stake, 0);
    public bool Raised => raised;
    public bool IsPaid { get; private set; }

    /// <summary>Also when it was cancelled.</summary>
    public bool IsSettled { get; private set; }
    public BilliardAiSkill Skill => profile.SkillFor(raised);

    public static bool IsRaiseDue(BilliardNpcProfile profile) =>
        profile.isHustler && BilliardsProgress.GetNpc(profile.NpcId).hustlerSmallWins >= Math.Max(profile.hustlerRaiseAfterWins, 1);

    public static int[] BuildStakeOptions(BilliardNpcProfile profile, out bool raised)
    {
        raised = IsRaiseDue(profile);
        if (profile.stakeOptions.Length == 0)
            return [0];
        if (!raised)
            return [.. profile.stakeOptions];
        var factor = Math.Max(profile.hustlerRaiseMultiplier, 2);
        return [.. profile.stakeOptions.Where(static stake => stake > 0).DefaultIfEmpty(StandInStake).Select(stake => stake * factor)];
    }

    /// <param name="deny">What to tell the player.</param>
    public bool TryPay(out string? deny)
    {
        deny = null;
        if (IsPaid || IsSettled || Stake == 0)
            return !IsSettled;
        if (PlayerWallet.Instance is not { } wallet)
        {
            deny = Loc.GetOr("billiards_deny_no_wallet", "Кошелёк недоступен");
            return false;
        }
        using (SaveManager.Instance?.HoldSaves())
        {
            if (!wallet.TrySpendMoney(Stake))
            {
                deny = BilliardTexts.NoMoney;
                return false;
            }
            (IsPaid, BilliardsProgress.Data.unplayedStake) = (true, Stake);
        }
        BilliardsProgress.RequestSave();
        Log.Info($"[Billiards] Ставка ${Stake} против {profile.NpcId}{(raised ? " (поднята)" : "")}");
        return true;
    }

    /// <summary>A shot was taken: from now on the stake is lost with the game, however that ends.</summary>
    public void PutInPlay()
    {
        if (BilliardsProgress.Data.unplayedStake == 0)
            return;
        BilliardsProgress.Data.unplayedStake = 0;
        BilliardsProgress.RequestSave();
    }

    /// <summary>Gives the stake back.</summary>
    public void Cancel()
    {
        if (IsSettled)
            return;
        IsSettled = true;
        // A wallet whose world is ending is saved no more: the stake then stays in the document, for the next load.
        if (IsPaid && PlayerWallet.Instance is { } wallet && SaveManager.Instance is not { HasLoadedSlotData: true, CanSaveNow: false })
        {
            using (SaveManager.Instance?.HoldSaves())
            {
                BilliardsProgress.Data.unplayedStake = 0;
                wallet.AddMoneyUntracked(Stake);
            }
        }
        IsPaid = false;
        BilliardsProgress.RequestSave();
    }

    public Reward Settle(bool playerWon)
    {
        if (IsSettled)
            return new(playerWon, Stake);
        IsSettled = true;
        var record = BilliardsProgress.GetNpc(profile.NpcId);
        Reward reward;
        using (SaveManager.Instance?.HoldSaves())
        {
            reward = playerWon ? PayOut(record) : new(false, Stake, profit: -Stake);
            (IsPaid, BilliardsProgress.Data.unplayedStake) = (false, 0);
            if (profile.isHustler)
                record.hustlerSmallWins = raised ? 0 : record.hustlerSmallWins + (playerWon && Stake > 0 ? 1 : 0);
            BilliardsProgress.RecordGame(profile.NpcId, playerWon, reward.profit);
        }
        // The disk has the stake as spent.
        if (reward.profit > 0)
            SaveManager.Instance?.QuickSave();
        Log.Info(
            $"[Billiards] Итог против {profile.NpcId}: {(playerWon ? "победа" : "поражение")}, ставка ${Stake}, "
                + $"результат {reward.profit:+#;-#;0}$, опыт {reward.exp}"
        );
        OnAnySettled.Raise(profile, reward);
        return reward;
    }

    private Reward PayOut(BilliardNpcRecord record)
    {
        var firstWin = record.firstWinClaimed ? 0 : Math.Max(profile.firstWinBonusMoney, 0);
        record.firstWinClaimed |= firstWin > 0;
        var profit = Stake + profile.winBonusMoney + firstWin;
        if (IsPaid)
            PlayerWallet.Instance?.AddMoneyUntracked(Stake);
        if (profit > 0)
            PlayerWallet.Instance?.AddMoney(profit);
        if (profile.winExp > 0)
            PlayerLevelSystem.Instance?.AddExp(profile.winExp);
        return new(true, Stake, profit, profile.winBonusMoney, firstWin, profile.winExp);
    }

    /// <param name="profit">With both bonuses; below 0 for a loss.</param>
    public readonly record struct Reward(bool won, int stake, int profit = 0, int bonusMoney = 0, int firstWinBonus = 0, int exp = 0);
}
