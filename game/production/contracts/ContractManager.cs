/*
 * Keeps one record per catalog customer and the list of running contracts, and moves contracts
 * between offer, active and ended. The records are built on creation, the save is loaded at start,
 * and from then on a half-second tick handles queued news, reached goals, unlocks and cooldowns.
 * Accepting moves an offer into the customer's active contract and the shared slot list;
 * abandoning reverses that. Both change all the state first, then raise their signals and save
 * last, so listeners and the save see the same result.
 */
namespace Quarnby;

/// <summary>
/// The customers and their contracts: who orders already, what was accepted, and what a finished contract pays. It also
/// keeps the orders currency.
/// </summary>
public sealed partial class ContractManager : Manager<ContractManager>, ISaved<ContractsSaveData>
{
    private const float TickInterval = 0.5f;

    public ContractNPCData[] npcCatalog = [];
    public int maxActiveContracts = 3;

    public Signal<ContractRuntime> OnContractAccepted { get; } = new();
    public Signal<ContractRuntime> OnContractProgressChanged { get; } = new();
    public Signal<ContractRuntime> OnContractClaimed { get; } = new();

    /// <summary>The player abandoned it.</summary>
    public Signal<ContractRuntime> OnContractFailed { get; } = new();
    public Signal OnAvailableContractsRefreshed { get; } = new();
    public Signal<ContractNPCData> OnNpcUnlocked { get; } = new();

    /// <summary>The offers, the contract, the rest or the lock of the customer with this id.</summary>
    public Signal<string> OnNpcStateChanged { get; } = new();
    public Signal<string> OnTrackedChanged { get; } = new();

    public bool IsInitialized { get; private set; }

    /// <summary>At the terminal and on the market; customers begin to order as it grows.</summary>
    public long TotalOilSold { get; private set; }

    /// <summary>The one that the HUD follows; empty for none.</summary>
    public string TrackedContractId { get; private set; } = "";

    public IReadOnlyList<ContractRuntime> ActiveContracts => _active;
    public IReadOnlyList<NpcRuntime> Npcs => _npcs;
    public int MaxActiveContracts => maxActiveContracts;
    /// <summary>
    /// Slots are shared by all customers, so a full list blocks an offer from any of them.
    /// </summary>
    public bool HasFreeSlot => _active.Count < maxActiveContracts;
    public bool HasOfferToTake => HasFreeSlot && _npcs.Exists(static customer => customer.HasOffer);
    public int CompletedContractsCount { get; private set; }
    public static int PlayerLevel => PlayerLevelSystem.Instance?.Level ?? 1;

    private readonly List<NpcRuntime> _npcs = [];
    private readonly Dictionary<string, NpcRuntime> _npcById = [];
    /// <summary>
    /// Contract id to the customer who lists it. If two customers list the same id, the later one
    /// in the catalog wins.
    /// </summary>
    private readonly Dictionary<string, NpcRuntime> _contractOwners = [];
    /// <summary>
    /// A contract in here is also the Active one of its customer; Accept and Release change both
    /// together.
    /// </summary>
    private readonly List<ContractRuntime> _active = [];

    /// <summary>Once for every time that a contract was finished.</summary>
    private readonly Dictionary<string, int> _timesCompleted = [];
    private float _tickTimer;

    private static GameBalanceConfig Balance => GameBalanceConfig.Instance;

    protected override void Created() => BuildNpcRuntimes();

    protected override void Activated()
    {
        // Both ways of selling feed the same total, which in turn counts toward the customers'
        // unlock conditions.
        WhileActive.Listen(OilRefineryTerminal.OnSold, OnOilSold);
        WhileActive.Listen(MarketDealManager.OnOilDealt, OnOilSold);
    }

    protected override void Started()
    {
        // Skipped if the state was already loaded, so that progress made since then is not
        // overwritten by a second load.
        if (!IsInitialized)
            LoadFromSave(SaveManager.Instance?.CurrentData?.contracts);
    }

    protected override void Frame()
    {
        // The timer only runs once initialized, since the first test cuts the second one short.
        // Before that, evaluating unlocks would work on state that the load has yet to fill in.
        if (!IsInitialized || (_tickTimer += Time.RealDelta) < TickInterval)
            return;
        _tickTimer = 0;
        AnnouncePendingUnlocks();
        FinishPendingGoalReached();
        // Polled because level and oil changes don't trigger an evaluation here; a customer
        // therefore opens up to half a second after his conditions are met.
        EvaluateNpcUnlocks();
        RefreshExpiredCooldowns();
    }

    public NpcRuntime? GetNpc(string? npcId) => npcId is null ? null : _npcById.GetValueOrDefault(npcId);

    public bool IsContractCompleted(string? contractId) => !string.IsNullOrEmpty(contractId) && _timesCompleted.ContainsKey(contractId);

    /// <summary>
    /// Returns null when nothing is tracked, and also when the tracked id belongs to no running
    /// contract.
    /// </summary>
    public ContractRuntime? GetTrackedContract()
    {
        foreach (var contract in _active)
        {
            if (contract.ContractId == TrackedContractId)
                return contract;
        }
        return null;
    }

    public void SetTracked(string? contractId)
    {
        // Null and empty both mean none, so clearing an already empty choice raises no signal.
        if ((contractId ?? "") == TrackedContractId)
            return;
        TrackedContractId = contractId ?? "";
        OnTrackedChanged.Raise(TrackedContractId);
    }

    public bool TryAcceptOffer(string npcId, out string? error) => TryAcceptOffer(npcId, null, remote: false, out error);

    public bool TryAcceptOffer(string npcId, string? contractId, out string? error) =>
        TryAcceptOffer(npcId, contractId, remote: false, out error);

    /// <param name="contractId">None: the customer's first offer.</param>
    /// <param name="remote">By phone, which takes his trust.</param>
    public bool TryAcceptOffer(string npcId, string? contractId, bool remote, out string? error)
    {
        // Without a contract id the customer's current offer is taken; with one, it must still be
        // among his offers.
        var npc = GetNpc(npcId);
        var offer = string.IsNullOrEmpty(contractId) ? npc?.CurrentOffer : npc?.FindOffer(contractId);
        // The first failing test supplies the message: no offers at all, then this offer gone,
        // then no slot, then too little trust for the phone. If none fails, both npc and offer are
        // known to be non-null, which the call to Accept relies on.
        error =
            npc is not { HasOffer: true } ? Loc.GetOr("contract_err_no_offer", "У заказчика нет задания")
            : offer is null ? Loc.GetOr("contract_err_offer_gone", "Это задание уже недоступно")
            : !HasFreeSlot ? NoSlotText()
            : remote && !CanAcceptRemotely(npcId)
                ? Loc.GetOr("contract3_err_remote", "Это задание принимают лично — приезжайте к заказчику")
            : null;
        if (error is null)
            Accept(npc!, offer!, remote);
        return error is null;
    }

    public string NoSlotText() => Loc.GetOr("contract_err_no_slot", "Нет свободных слотов ({0} активных)", maxActiveContracts);

    /// <summary>The customer offers it again at once. What was delivered is gone.</summary>
    public bool AbandonContract(ContractRuntime? contract)
    {
        // Abandon comes last because it changes the status. A contract that isn't in the active
        // list is thus rejected before anything about it changes.
        if (contract is null || !_active.Contains(contract) || !contract.Abandon())
            return false;
        // Released before the offers are topped up, so that the customer no longer counts as busy
        // and the slot is free when listeners react.
        var npc = Release(contract);
        // The check keeps the same contract from appearing twice among his offers.
        if (npc is not null && !npc.Offers.Contains(contract.Data))
            npc.Offers.Add(contract.Data);
        Untrack(contract);
        if (npc is not null)
        {
            // The abandoned contract is passed as the one to keep, so that topping up doesn't push
            // out what was just put back.
            TopUpOffers(npc, keep: contract.Data);
            SortOffers(npc);
            OnNpcStateChanged.Raise(contract.NpcId);
        }
        OnContractFailed.Raise(contract);
        OnAvailableContractsRefreshed.Raise();
        QuickSave();
        return true;
    }

    private void BuildNpcRuntimes()
    {
        foreach (var data in npcCatalog.Where(static data => data.npcId.Length > 0))
        {
            var npc = new NpcRuntime(data);
            // The first entry with an id stays. A duplicate is skipped whole, so its contracts get
            // no owner from it either.
            if (!_npcById.TryAdd(data.npcId, npc))
            {
                Log.Warning($"[ContractManager] Дубликат npcId '{data.npcId}' в каталоге — пропуск");
                continue;
            }
            _npcs.Add(npc);
            foreach (var contract in data.contracts.Where(static contract => contract.contractId.Length > 0))
                _contractOwners[contract.contractId] = npc;
        }
    }

    private void Accept(NpcRuntime npc, ContractData offer, bool remote)
    {
        // Assigned to the customer and to the local at once; the slot list below receives the same
        // object, so progress is shared.
        var contract = npc.Active = new(offer, ContractStatus.Active);
        // Marked before the signals and the save, so both already know how it was accepted.
        if (remote)
            contract.MarkAcceptedRemotely();
        npc.Offers.Remove(offer);
        _active.Add(contract);
        // A newly accepted contract always takes over the tracking, even if another was being
        // followed.
        SetTracked(contract.ContractId);
        HudTaskFocus.PinContract();
        GameSfx.Play2D("contract_accept");
        OnContractAccepted.Raise(contract);
        OnNpcStateChanged.Raise(npc.Data.npcId);
        OnAvailableContractsRefreshed.Raise();
        QuickSave();
    }

    /// <summary>Frees the slot and the customer of a contract that has ended.</summary>
    private NpcRuntime? Release(ContractRuntime contract)
    {
        _active.Remove(contract);
        var npc = GetNpc(contract.NpcId);
        // Does nothing for an unknown customer; the slot has been freed by then in any case.
        npc?.Active = null;
        return npc;
    }

    private void Untrack(ContractRuntime contract)
    {
        // Ending a contract that isn't being followed must leave the player's choice and the HUD
        // focus alone.
        if (contract.ContractId != TrackedContractId)
            return;
        SetTracked("");
        HudTaskFocus.EndContract();
    }

    /// <summary>
    /// The money is ignored, and negative units count as 0, so a sale can never lower the total and
    /// undo progress toward an unlock.
    /// </summary>
    private void OnOilSold(int units, int money) => TotalOilSold += Math.Max(0, units);

    private static void PostNews(NewsImportance importance, string title, string body) =>
        NewsFeedManager.Instance?.Post(NewsCategory.Self, importance, title, body, "mission");

    private static void QuickSave() => SaveManager.Instance?.QuickSave();
}
