namespace Quarnby;

/// <summary>
/// The board of contracts: all customers, and of the chosen one his offers, his running contract or why there is none. It
/// opens at a customer, or from afar as the journal. It keeps nothing of the game: every refresh asks the manager.
/// </summary>
public sealed partial class ContractDialogPanelUI : WindowPanel<ContractDialogPanelUI>
{
    private const float TickSeconds = 1,
        SoftRefreshInterval = 0.5f;

    private enum BoardState
    {
        Offers,
        Active,
        Cooldown,
        Locked,
        Empty,
    }

    public TimedMessage message = null!;
    public float stateSeconds = 4;
    public Color messageInfoColor = Color.White,
        messageErrorColor = new(1, 0.74f, 0.68f, 1);

    /// <summary>Plays whenever it is switched on.</summary>
    public Node claimEffect = null!;

    public static Signal<ContractNPCData> OnOpened { get; } = new();
    public static Signal OnClosed { get; } = new();

    public string? CurrentNpcId => IsOpen && _selectedNpcId.Length > 0 ? _selectedNpcId : null;
    public string SelectedOfferId => IsOpen && _state == BoardState.Offers ? _selectedContractId : "";

    private string _selectedNpcId = "",
        _selectedContractId = "";

    /// <summary>Empty for the journal.</summary>
    private string _openedAtNpcId = "";
    private BoardState _state = BoardState.Empty;
    private double _lastRefreshTime,
        _refreshAt;

    protected override void Prepare()
    {
        Listen(actionButton.Clicked, OnActionClicked);
        Listen(trackButton.Clicked, OnTrackClicked);
        Listen(abandonButton.Clicked, OnAbandonClicked);
        Listen(refreshOffersButton.Clicked, OnRefreshOffersClicked);
        adSkipButton.Bind(OnAdSkipReward, null);
    }

    protected override void ListenWhileOpen(Subscriptions events)
    {
        var contracts = ContractManager.Instance;
        // It follows every acceptance, delivery, finish, abandoning and unlock.
        events.Listen(contracts?.OnNpcStateChanged, Changed);
        events.Listen(contracts?.OnTrackedChanged, Changed);
        events.Listen(contracts?.OnTrustLevelUp, OnTrustLevelUp);
        events.Listen(contracts?.OnOrdersChanged, OrdersChanged);
        events.Listen(ResourceWarehouse.Instance?.OnResourceChanged, StockChanged);
        events.Listen(LocalizationManager.OnLanguageChanged, MarkDirty);

        void Changed(string id) => MarkDirty();
        void OrdersChanged(int orders) => MarkSoftDirty();
        void StockChanged(ResourceType type, int amount) => MarkSoftDirty();
    }

    protected override void Frame()
    {
        if (!IsOpen)
            return;
        if (_abandon.Lapses() || Time.RealNow >= _refreshAt)
            RefreshAll();
    }

    public static bool TryOpenJournal(string? focusNpcId)
    {
        Instance?.OpenJournal(focusNpcId);
        return Instance is { IsOpen: true };
    }

    public void Open(ContractNPCData? npcData)
    {
        if (npcData is not null)
            OpenInternal(npcData.npcId, atNpc: true);
    }

    public void OpenJournal(string? focusNpcId) => OpenInternal(focusNpcId, atNpc: false);

    /// <summary>The chosen customer and offer are kept for the next time.</summary>
    public override void Close()
    {
        if (!IsOpen)
            return;
        _abandon.Disarm();
        _openedAtNpcId = "";
        _actionMode = ActionMode.None;
        message.Hide();
        claimEffect.IsActive = false;
        base.Close();
        OnClosed.Raise();
    }

    /// <summary>Whom the journal shows first.</summary>
    private static ContractManager.NpcRuntime? ResolveJournalFocus(ContractManager contracts) =>
        contracts.GetNpc(contracts.GetTrackedContract()?.NpcId)
        ?? contracts.Npcs.FirstOrDefault(static npc => npc.HasActiveContract)
        ?? contracts.Npcs.FirstOrDefault(static npc => npc.HasOffer)
        ?? contracts.Npcs.FirstOrDefault(static npc => npc.Unlocked)
        ?? contracts.Npcs.ElementAtOrDefault(0);

    private static BoardState ResolveState(ContractManager.NpcRuntime npc) =>
        npc switch
        {
            { Unlocked: false } => BoardState.Locked,
            { Active: not null } => BoardState.Active,
            { HasOffer: true } => BoardState.Offers,
            { CooldownRemainingSeconds: > 0 } => BoardState.Cooldown,
            _ => BoardState.Empty,
        };

    private void OpenInternal(string? npcId, bool atNpc)
    {
        if (ContractManager.Instance is not { } contracts)
        {
            Log.Warning("[ContractDialogPanelUI] ContractManager нет в сцене — доску показать нечем.");
            return;
        }
        if ((contracts.GetNpc(npcId) ?? ResolveJournalFocus(contracts))?.Data is not { } customer)
        {
            Log.Warning("[ContractDialogPanelUI] Заказчиков нет в каталоге ContractManager.");
            return;
        }
        Select(customer.npcId);
        _openedAtNpcId = atNpc && customer.npcId == npcId ? npcId : "";
        if (!IsOpen)
        {
            _capacityCountedAt = double.NegativeInfinity;
            ShowWindow();
        }
        RefreshAll();
        SelectMainControl();
        OnOpened.Raise(customer);
    }

    private void Select(string npcId)
    {
        if (npcId != _selectedNpcId)
            (_selectedNpcId, _selectedContractId) = (npcId, "");
        _abandon.Disarm();
    }

    /// <summary>What Enter and the gamepad press first. Never the button that asks for gems.</summary>
    private void SelectMainControl() =>
        Interface.Selected = actionButton.IsUsable ? actionButton : customerRows.First(row => row.NpcId == _selectedNpcId).button;

    private void MarkDirty() => _refreshAt = 0;

    /// <summary>For changes that come many at once.</summary>
    private void MarkSoftDirty() => _refreshAt = Math.Min(_refreshAt, _lastRefreshTime + SoftRefreshInterval);

    private void RefreshAll()
    {
        (_lastRefreshTime, _refreshAt) = (Time.RealNow, Time.RealNow + TickSeconds);
        if (ContractManager.Instance is not { } contracts || contracts.GetNpc(_selectedNpcId) is not { } npc)
        {
            Close();
            return;
        }
        var isAt = _selectedNpcId == _openedAtNpcId || contracts.IsPlayerNear(_selectedNpcId);
        _state = ResolveState(npc);
        (_goTarget, _goPlace, _actionMode) = (GoTarget.None, null, ActionMode.None);
        RefreshHeader(contracts, npc);
        RefreshCustomers(contracts);
        RefreshPhoneNote(contracts);
        var hasCard = _state is BoardState.Active or BoardState.Offers;
        detailRoot.IsActive = offersRoot.IsActive = hasCard;
        infoRoot.IsActive = !hasCard;
        if (npc.Active is { } running && hasCard)
            RefreshActive(contracts, npc.Data, running, isAt);
        else if (hasCard)
            RefreshOffers(contracts, npc, isAt);
        else
            RefreshInfo(contracts, npc);
    }

    private void ShowMessage(string? text, bool isError = false)
    {
        if (string.IsNullOrEmpty(text))
            return;
        message.Show(text, Math.Max(1, stateSeconds), isError ? messageErrorColor : messageInfoColor);
        message.Node.GetOrAdd<AlphaGroup>().FadeTo(1, 0.15f, from: 0);
        if (isError)
            GameSfx.Play2D("ui_error");
    }
}
