namespace Quarnby;

public sealed partial class ContractManager
{
    bool ISaved<ContractsSaveData>.IsLoaded => IsInitialized;

    /// <summary>None begins a new game. Customers and contracts that the catalog no longer has are dropped.</summary>
    public void LoadFromSave(ContractsSaveData? record)
    {
        record ??= new();
        Forget();
        Orders = Math.Max(0, record.orders);
        TotalOilSold = Math.Max(0, record.totalOilSold);
        TrackedContractId = record.trackedContractId ?? "";
        _completedIds.AddRange(record.completedContractIds ?? []);
        foreach (var saved in record.npcStates ?? [])
        {
            if (GetNpc(saved?.npcId) is { Active: null } npc)
                Restore(npc, saved!);
        }
        RecountCompletedPerNpc();
        if (GetTrackedContract() is null)
            TrackedContractId = "";
        EvaluateNpcUnlocksSilent();
        RefreshExpiredCooldowns();
        IsInitialized = true;
        OnOrdersChanged.Raise(Orders);
        OnAvailableContractsRefreshed.Raise();
    }

    public ContractsSaveData GetSaveData() =>
        new()
        {
            orders = Orders,
            totalOilSold = TotalOilSold,
            trackedContractId = TrackedContractId,
            completedContractIds = [.. _completedIds],
            npcStates = _npcs.ConvertAll(RecordOf),
        };

    private void Forget()
    {
        _active.Clear();
        _completedIds.Clear();
        _pendingAnnouncements.Clear();
        _pendingGoals.Clear();
        _nearbyCargo.Clear();
        _drivenCar = null;
        _drivenCargo = null;
        _npcs.ForEach(static npc => npc.Reset());
    }

    private void Restore(NpcRuntime npc, NpcContractSaveData saved)
    {
        npc.Unlocked = saved.unlocked;
        npc.CooldownUntilUnix = saved.cooldownUntilUnix;
        npc.OfferIndex = Math.Max(0, saved.offerIndex);
        IEnumerable<string?> offerIds = saved.currentOfferIds is { Count: > 0 } ids ? ids : new[] { saved.currentOfferId };
        npc.Offers.Clear();
        npc.Offers.AddRange(offerIds.Select(FindContractById).OfType<ContractData>().Distinct());
        SortOffers(npc);
        if (FindContractById(saved.activeContractId) is not { } data)
            return;
        var contract = npc.Active = new(data, ContractStatus.Active);
        contract.RestoreDelivered(saved.deliveredUnits);
        _active.Add(contract);
        if (contract.IsGoalReached)
            _pendingGoals.Add(contract);
    }

    private void RecountCompletedPerNpc()
    {
        foreach (var id in _completedIds)
        {
            if (_contractOwners.TryGetValue(id ?? "", out var owner))
                owner.CompletedCount++;
        }
    }

    private ContractData? FindContractById(string? id) =>
        string.IsNullOrEmpty(id) ? null : _npcs.SelectMany(static npc => npc.Data.contracts).FirstOrDefault(data => data.contractId == id);

    private static NpcContractSaveData RecordOf(NpcRuntime npc) =>
        new()
        {
            npcId = npc.Data.npcId,
            unlocked = npc.Unlocked,
            offerIndex = npc.OfferIndex,
            cooldownUntilUnix = npc.CooldownUntilUnix,
            currentOfferId = npc.CurrentOffer?.contractId ?? "",
            currentOfferIds = npc.Offers.ConvertAll(static offer => offer.contractId),
            activeContractId = npc.Active?.ContractId ?? "",
            activeStatusInt = (int)(npc.Active?.Status ?? ContractStatus.Available),
            deliveredUnits = npc.Active?.BuildDeliveredSave() ?? [],
        };
}
