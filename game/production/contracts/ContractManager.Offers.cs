namespace Quarnby;

// What a customer offers: his story contracts, regular ones in turn, and a few drawn orders for the factory.
// The top-up runs twice a second for every idle customer, so it makes no garbage while it finds nothing.
public sealed partial class ContractManager
{
    public int MaxOffersPerNpc => Balance.contractOffersPerNpc;
    public int MaxCraftOffersPerNpc => Balance.contractCraftOffersMax;

    private readonly List<ContractData> _craftCandidates = [];

    public static bool IsOfferEligible(ContractData offer, int playerLevel) =>
        playerLevel >= offer.minPlayerLevel && offer.CanProduceRequirements;

    public static bool IsRegularOffer(ContractData? offer) => offer is { isStory: false, IsCraftOrder: false };

    public static bool IsOilOnly(ContractData? offer) =>
        offer is { requirements.Length: > 0 } && offer.requirements.All(static r => r.amount < 1 || r.resourceType == ResourceType.Oil);

    /// <summary>Story first, then the cheapest.</summary>
    public static int CompareOffers(ContractData a, ContractData b) =>
        a.isStory != b.isStory ? b.isStory.CompareTo(a.isStory)
        : a.rewardMoney != b.rewardMoney ? a.rewardMoney.CompareTo(b.rewardMoney)
        : string.CompareOrdinal(a.contractId, b.contractId);

    /// <summary>The customer's contracts that wait for a higher level of the player, and the lowest such level.</summary>
    public int CountLevelLockedOffers(string npcId, out int nextLevel)
    {
        var levels = (GetNpc(npcId)?.Data.contracts ?? [])
            .Where(data => data.minPlayerLevel > PlayerLevel && !(data.isStory && IsContractCompleted(data.contractId)))
            .Select(static data => data.minPlayerLevel)
            .ToList();
        nextLevel = levels.Count == 0 ? 0 : levels.Min();
        return levels.Count;
    }

    public void RequestRefreshOffersWithGems(string npcId)
    {
        if (GetNpc(npcId) is not { IsIdle: true, Data.contracts.Length: > 0 } npc)
            return;
        var cost = Balance.npcOffersRefreshGemsCost;
        HardCurrencyConfirmUI.Instance?.Show(
            Loc.GetOr("npc_refresh_title", "Новые предложения"),
            Loc.GetOr("npc_refresh_desc", "Заказчик сразу предложит новые контракты — без ожидания."),
            cost,
            () => RefreshOffersPaidWith(npc, cost),
            source: "contract_offers_refresh"
        );
    }

    /// <summary>What a watched video gives. False unless the customer rests.</summary>
    public bool ApplyCooldownAdSkip(string npcId)
    {
        if (GetNpc(npcId) is not { IsIdle: true, CooldownRemainingSeconds: > 0 } npc)
            return false;
        npc.CooldownUntilUnix = Math.Max(GameClock.UtcNowUnix, npc.CooldownUntilUnix - (long)(Balance.adTimerSkipMinutes * 60));
        if (npc.CooldownRemainingSeconds == 0 && TopUpOffers(npc, keep: null))
            OnAvailableContractsRefreshed.Raise();
        OnNpcStateChanged.Raise(npcId);
        QuickSave();
        return true;
    }

    private void RefreshOffersPaidWith(NpcRuntime npc, int gems)
    {
        if (npc.IsIdle)
            npc.Offers.Clear();
        // He may have become busy meanwhile, or have nothing that the player could do.
        if (!npc.IsIdle || !TopUpOffers(npc, keep: null))
        {
            PlayerWallet.Instance?.AddGems(gems);
            return;
        }
        npc.CooldownUntilUnix = 0;
        OnNpcStateChanged.Raise(npc.Data.npcId);
        OnAvailableContractsRefreshed.Raise();
        QuickSave();
    }

    private void RefreshExpiredCooldowns()
    {
        var hasChanged = false;
        foreach (var npc in _npcs)
        {
            if (!npc.IsIdle || npc.CooldownRemainingSeconds > 0 || !TopUpOffers(npc, keep: null))
                continue;
            hasChanged = true;
            OnNpcStateChanged.Raise(npc.Data.npcId);
        }
        if (hasChanged)
            OnAvailableContractsRefreshed.Raise();
    }

    /// <summary>True when something was added.</summary>
    /// <param name="keep">It doesn't give way to another offer.</param>
    private bool TopUpOffers(NpcRuntime npc, ContractData? keep)
    {
        var (max, level) = (Math.Max(1, MaxOffersPerNpc), PlayerLevel);
        var added = TopUpStoryOffers(npc, max, level, keep);
        added |= TopUpRegularOffers(npc, max, level);
        added |= TopUpCraftOffers(npc, max, level, keep);
        if (added)
            SortOffers(npc);
        return added;
    }

    private bool TopUpStoryOffers(NpcRuntime npc, int max, int level, ContractData? keep)
    {
        var added = false;
        foreach (var offer in npc.Data.contracts)
        {
            if (!offer.isStory || !CanList(npc, offer, level) || IsContractCompleted(offer.contractId))
                continue;
            if (npc.Offers.Count >= max && !RemoveCostliestRegularOffer(npc, keep) && !RemoveCostliestCraftOffer(npc))
                break;
            npc.Offers.Add(offer);
            added = true;
        }
        return added;
    }

    private static bool TopUpRegularOffers(NpcRuntime npc, int max, int level)
    {
        var pool = npc.Data.contracts;
        var (start, before) = (npc.OfferIndex, npc.Offers.Count);
        for (var step = 0; step < pool.Length && npc.Offers.Count < max; step++)
        {
            var at = (int)(((long)start + step) % pool.Length);
            if (!IsRegularOffer(pool[at]) || !CanList(npc, pool[at], level))
                continue;
            npc.Offers.Add(pool[at]);
            npc.OfferIndex = (at + 1) % pool.Length;
        }
        return npc.Offers.Count > before;
    }

    private bool TopUpCraftOffers(NpcRuntime npc, int max, int level, ContractData? keep)
    {
        // One place is always left for a regular offer.
        var cap = Math.Min(MaxCraftOffersPerNpc, max - npc.Offers.Count(static offer => offer.isStory) - 1);
        var added = false;
        for (var listed = npc.Offers.Count(static offer => IsCraftOffer(offer)); listed < cap; listed++)
        {
            if (DrawCraftOffer(npc, level) is not { } offer || (npc.Offers.Count >= max && !RemoveCostliestRegularOffer(npc, keep)))
                break;
            npc.Offers.Add(offer);
            added = true;
        }
        return added;
    }

    private ContractData? DrawCraftOffer(NpcRuntime npc, int level)
    {
        _craftCandidates.Clear();
        foreach (var offer in npc.Data.contracts)
        {
            if (IsCraftCandidate(npc, offer, level))
                _craftCandidates.Add(offer);
        }
        return _craftCandidates.Count == 0 ? null : Chance.Pick(_craftCandidates);
    }

    private static bool IsCraftOffer(ContractData offer) => offer is { isStory: false, IsCraftOrder: true };

    private static bool IsCraftCandidate(NpcRuntime npc, ContractData offer, int level) =>
        IsCraftOffer(offer) && CanList(npc, offer, level);

    private static bool CanList(NpcRuntime npc, ContractData offer, int level) =>
        !npc.Offers.Contains(offer) && IsOfferEligible(offer, level);

    /// <summary>The cheapest offer of plain crude stays: there is always something that can be done.</summary>
    private static bool RemoveCostliestRegularOffer(NpcRuntime npc, ContractData? keep)
    {
        var regular = npc.Offers.FindAll(IsRegularOffer);
        var plainCrude = regular.Where(IsOilOnly).MinBy(static offer => offer.rewardMoney);
        return regular.Count > 1 && RemoveCostliest(npc, regular.Where(offer => offer != keep && offer != plainCrude));
    }

    private static bool RemoveCostliestCraftOffer(NpcRuntime npc) => RemoveCostliest(npc, npc.Offers.Where(IsCraftOffer));

    /// <summary>Of two that pay the same, the later one.</summary>
    private static bool RemoveCostliest(NpcRuntime npc, IEnumerable<ContractData> among) =>
        among.Reverse().MaxBy(static offer => offer.rewardMoney) is { } costliest && npc.Offers.Remove(costliest);

    private static void SortOffers(NpcRuntime npc) => npc.Offers.Sort(CompareOffers);
}
