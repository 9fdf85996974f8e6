namespace Quarnby;

// The end of a contract whose goal is reached.
public sealed partial class ContractManager
{
    /// <summary>Loaded with their goal reached, as when the catalog asks for less than it did.</summary>
    private readonly List<ContractRuntime> _pendingGoals = [];

    private void FinishPendingGoalReached()
    {
        foreach (var contract in _pendingGoals)
            FinishContract(contract);
        _pendingGoals.Clear();
    }

    private void FinishContract(ContractRuntime contract)
    {
        if (!contract.Claim())
            return;
        var trustBefore = GetTrustLevel(contract.NpcId);
        contract.SetPaidMoney(GetRewardMoney(contract.Data));
        // Off the books before anything is paid: whoever hears of a payment may save, and a running contract would pay again.
        var npc = CloseBooks(contract);
        GameSfx.Play2D("contract_complete");
        var gainedLevel = npc?.TrustLevel > trustBefore ? npc.TrustLevel : 0;
        // Nor may a part of the pay reach the disk alone.
        using (SaveManager.Instance?.HoldSaves())
        {
            Pay(contract);
            Untrack(contract);
            if (npc is not null)
                OnNpcStateChanged.Raise(contract.NpcId);
            if (gainedLevel > 0)
                GrantTrustLevel(npc!, gainedLevel);
        }
        TellOfClaim(contract, gainedLevel);
        OnContractClaimed.Raise(contract);
        if (gainedLevel > 0)
            OnTrustLevelUp.Raise(contract.NpcId, gainedLevel);
        OnAvailableContractsRefreshed.Raise();
        QuickSave();
    }

    private NpcRuntime? CloseBooks(ContractRuntime contract)
    {
        if (contract.ContractId.Length > 0)
            CountCompletions(contract.ContractId, 1);
        if (Release(contract) is not { } npc)
            return null;
        npc.CompletedCount++;
        npc.Offers.Clear();
        npc.CooldownUntilUnix = GameClock.UtcNowUnix + (long)(Math.Max(0, contract.Data.cooldownRealMinutes) * 60);
        return npc;
    }

    private void Pay(ContractRuntime contract)
    {
        var data = contract.Data;
        PlayerWallet.Instance?.AddMoney(contract.PaidMoney);
        if (data.rewardExp > 0)
            PlayerLevelSystem.Instance?.AddRewardExp(data.rewardExp, data.ExpResource);
        PlayerWallet.Instance?.AddGems(data.rewardGems);
        AddOrders(data.rewardOrders);
        foreach (var gift in data.rewardResources)
            if (ResourceWarehouse.StoreReward(gift.resourceType, gift.amount) is { } loss)
                PostNews(NewsImportance.Normal, Loc.GetOr("contract_news_reward_lost_title", "Склад полон"), loss);
    }

    private void TellOfClaim(ContractRuntime contract, int gainedLevel)
    {
        var (money, orders) = (contract.PaidMoney, contract.Data.rewardOrders);
        HudHintToastUI.Instance?.Show(
            gainedLevel > 0
                ? Loc.GetOr(
                    "contract3_toast_claimed_trust",
                    "Контракт сдан: +${0:N0} • +{1} орд. Доверие: «{2}»!",
                    money,
                    orders,
                    TrustTitle(gainedLevel)
                )
                : Loc.GetOr("contract_toast_claimed", "Контракт сдан: +${0:N0} • +{1} орд. (всего: {2})", money, orders, Orders)
        );
        PostNews(
            NewsImportance.Low,
            Loc.GetOr("news_contract_claimed_title", "Контракт сдан: {0}", contract.Data.LocalizedTitle),
            Loc.GetOr("news_contract_claimed_body", "Награда: ${0:N0} + {1} орд.", money, orders)
        );
    }
}
