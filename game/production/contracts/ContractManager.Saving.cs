namespace Quarnby;

public sealed partial class ContractManager
{
    /// <summary>Further times are saved as a number, so that the save doesn't grow with every contract.</summary>
    private const int MostListedTimes = 3;

    bool ISaved<ContractsSaveData>.IsLoaded => IsInitialized;

    /// <summary>None begins a new game. Customers and contracts that the catalog no longer has are dropped.</summary>
    public void LoadFromSave(ContractsSaveData? record)
    {
        record ??= new();
        Forget();
        Orders = Math.Max(0, record.orders);
        TotalOilSold = Math.Max(0, record.totalOilSold);
        TrackedContractId = record.trackedContractId ?? "";
        foreach (var id in record.completedContractIds ?? [])
            CountCompletions(id ?? "", 1);
        foreach (var unlisted in record.unlistedCompletions)
            CountCompletions(unlisted.contractId, unlisted.count);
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
            completedContractIds =
            [
                .. _timesCompleted.SelectMany(static done => Enumerable.Repeat(done.Key, Math.Min(done.Value, MostListedTimes))),
            ],
            npcStates = _npcs.ConvertAll(RecordOf),
            unlistedCompletions =
            [
                .. _timesCompleted
                    .Where(static done => done.Value > MostListedTimes)
                    .Select(static done => new UnlistedCompletionsSaveData { contractId = done.Key, count = done.Value - MostListedTimes }),
            ],
        };

    private void CountCompletions(string contractId, int times)
    {
        times = Math.Min(times, int.MaxValue - CompletedContractsCount);
        if (times < 1)
            return;
        _timesCompleted[contractId] = _timesCompleted.GetValueOrDefault(contractId) + times;
        CompletedContractsCount += times;
    }

    private void Forget()
    {
        _active.Clear();
        _timesCompleted.Clear();
        CompletedContractsCount = 0;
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
        foreach (var (id, times) in _timesCompleted)
        {
            if (_contractOwners.TryGetValue(id, out var owner))
                owner.CompletedCount += times;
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
