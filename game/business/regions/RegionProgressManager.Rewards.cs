namespace Quarnby;

// Tiers, and the inbox in which their rewards wait.
public sealed partial class RegionProgressManager
{
    private const float SaveAfterClaimSeconds = 1,
        SaveAfterSweepSeconds = 5,
        PausedToastSeconds = 6;
    private const double Never = -1;

    /// <summary>While the goal is switched off, what waits in the inbox is paid this long after a load.</summary>
    public float disabledSweepDelaySeconds = 15;

    private List<RegionRewardInboxItem> _inbox = [];
    private double _disabledSweepAt = Never;

    /// <summary>With the tier's index and whether the player has earned its reward.</summary>
    public Signal<int, bool> OnTierAchieved { get; } = new();
    public Signal<RegionRewardInboxItem> OnRewardEarned { get; } = new();

    /// <summary>After it was paid.</summary>
    public Signal<RegionRewardInboxItem> OnRewardClaimed { get; } = new();

    /// <summary>In the order earned, with those that were claimed.</summary>
    public IReadOnlyList<RegionRewardInboxItem> Inbox => _inbox;
    public int UnclaimedRewardsCount => IsEnabled ? _inbox.Count(static item => !item.claimed) : 0;

    public bool IsTierAchieved(int tierIndex) => _cycle.achievedTierIndices.Contains(tierIndex);

    /// <summary>A cycle goes on asking for what it began with. Before the first, it is what that will ask.</summary>
    public long GetMinContribution(int tierIndex) =>
        tierIndex >= 0 && tierIndex < _cycle.minContributions.Length
            ? _cycle.minContributions[tierIndex]
            : Region?.GetTier(tierIndex).minContributionBarrels ?? 0;

    /// <summary>By the contribution of now.</summary>
    public bool IsPlayerQualifiedForTier(int tierIndex) => Region is not null && PlayerContribution >= GetMinContribution(tierIndex);

    /// <summary>The player had delivered the minimum when the tier was reached.</summary>
    public bool HasEarnedTier(int tierIndex) => _playerStats.qualifiedTierIndices.Contains(tierIndex);

    public bool TryClaimReward(int inboxIndex)
    {
        if (!TryPay(inboxIndex))
            return false;
        SaveManager.Instance?.RequestDeferredSave(SaveAfterClaimSeconds);
        return true;
    }

    /// <summary>Says how many there were.</summary>
    public int ClaimAllRewards() => Enumerable.Range(0, _inbox.Count).Count(TryClaimReward);

    public void Debug_ClearInbox() => _inbox.Clear();

    private void CheckTiers()
    {
        for (var i = 0; i < Region?.TierCount; i++)
            if (!IsTierAchieved(i) && CurrentBarrels >= Region.GetTierThresholdBarrels(i))
                AwardTier(i, Region.GetTier(i));
    }

    private void AwardTier(int tierIndex, RegionTierConfig tier)
    {
        _cycle.achievedTierIndices.Add(tierIndex);
        var qualified = IsPlayerQualifiedForTier(tierIndex);
        if (qualified)
        {
            _playerStats.qualifiedTierIndices.Add(tierIndex);
            _inbox.Add(RewardFor(tierIndex, tier, GetPlayerRank()));
            OnRewardEarned.Raise(_inbox[^1]);
        }
        else
            Note($"Tier {tierIndex}: the player did not qualify, {PlayerContribution} of {GetMinContribution(tierIndex)}");
        OnTierAchieved.Raise(tierIndex, qualified);
    }

    private RegionRewardInboxItem RewardFor(int tierIndex, RegionTierConfig tier, int rank)
    {
        var (isTopThree, isTopTen) = (rank <= 3, rank <= 10);
        var bonusGems =
            isTopThree ? tier.topThreeBonusGems
            : isTopTen ? tier.topTenBonusGems
            : 0;
        return new()
        {
            cycleId = CycleId,
            tierIndex = tierIndex,
            tierPercent = tier.percent,
            rankAtTier = rank,
            isTopThree = isTopThree,
            isTopTen = isTopTen,
            rewardMoney = tier.baseRewardMoney,
            rewardGems = tier.baseRewardGems + bonusGems,
            rewardXp = tier.baseRewardXp,
            earnedAtUnix = Now,
        };
    }

    private bool TryPay(int inboxIndex)
    {
        if (_inbox.ElementAtOrDefault(inboxIndex) is not { claimed: false } item)
            return false;
        // Who hears of the money may save: the mark and all three amounts reach the disk together or not at all.
        using (SaveManager.Instance?.HoldSaves())
        {
            item.claimed = true;
            if (item.rewardMoney > 0)
                PlayerWallet.Instance?.AddMoney(item.rewardMoney);
            if (item.rewardGems > 0)
                PlayerWallet.Instance?.AddGems(item.rewardGems);
            if (item.rewardXp > 0)
                PlayerLevelSystem.Instance?.AddExp(item.rewardXp);
        }
        OnRewardClaimed.Raise(item);
        return true;
    }

    private static long[] MinimumsOf(IReadOnlyList<RegionTierConfig> tiers) =>
        [.. tiers.Select(static tier => tier.minContributionBarrels)];

    private void PlanSweep() =>
        _disabledSweepAt =
            !IsEnabled && _inbox.Exists(static item => !item.claimed) ? Time.RealNow + Math.Max(0, disabledSweepDelaySeconds) : Never;

    private void SweepRewardsWhenDue()
    {
        if (_disabledSweepAt < 0 || Time.RealNow < _disabledSweepAt)
            return;
        if (PlayerWallet.Instance is null || ProfessionManager.Instance is not { IsLoaded: true })
            return;
        _disabledSweepAt = Never;
        if (Enumerable.Range(0, _inbox.Count).Count(TryPay) == 0)
            return;
        SaveManager.Instance?.RequestDeferredSave(SaveAfterSweepSeconds);
        if (!FtueGates.AmbientToastsSuppressed)
            HudHintToastUI.Instance?.ShowNext(
                Loc.GetOr("region_paused_rewards_toast", "Региональная добыча на паузе. Несобранные награды зачислены на счёт."),
                PausedToastSeconds
            );
    }
}
