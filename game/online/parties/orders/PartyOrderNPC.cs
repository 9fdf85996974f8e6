namespace Quarnby;

/// <summary>A customer who gives orders only to parties.</summary>
public sealed class PartyOrderNPC : Interactable
{
    private const float DefaultDeliverRadius = 30;
    private const float PollPeriod = 0.5f;

    private static readonly List<PartyOrderNPC> Customers = [];

    public Node? iconRoot;

    /// <summary>The party can take an order here.</summary>
    public Node? exclamationIcon;

    /// <summary>The party's order is his.</summary>
    public Node? questionIcon;
    public bool lookAtCamera = true;
    public float deliverRadius = DefaultDeliverRadius;
    public bool hideBodyWhenLocked;
    public Node? bodyRoot;

    private RefreshTimer _poll;
    private Shown<bool> _shownUnlocked;

    public static IReadOnlyList<PartyOrderNPC> All => Customers;

    public ContractNPCData? Data { get; private set; }
    public string NpcId => Data?.npcId ?? "";
    public float DeliverRadius => deliverRadius > 0 ? deliverRadius : DefaultDeliverRadius;
    public bool Unlocked =>
        Data is { } data
        && PlayerLevel >= data.minPlayerLevel
        && (data.requiredUnlockId.Length == 0 || SystemUnlockManager.Instance?.IsUnlocked(data.requiredUnlockId) == true);
    public override string PromptText => Loc.GetOr("contract_talk_prompt", "Поговорить");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.Talk);

    internal static int PlayerLevel => PlayerLevelSystem.Instance?.Level ?? 1;

    [AtStart(StartStage.Earliest)]
    private static void Reset() => Customers.Clear();

    protected override void Activated() => Customers.Add(this);

    protected override void Started()
    {
        if (lookAtCamera)
            Billboard.Ensure(iconRoot, Billboard.Mode.LockYAxis);
    }

    protected override void Frame()
    {
        if (_poll.IsDue(PollPeriod))
            RefreshVisuals();
    }

    protected override void Deactivated() => Customers.Remove(this);

    public static PartyOrderNPC? FindByNpcId(string? npcId) => Customers.Find(customer => customer.NpcId == npcId && npcId != "");

    public static ContractData? FindContract(string? contractId) =>
        Customers.SelectMany(static customer => customer.Data?.contracts ?? []).FirstOrDefault(one => one.contractId == contractId);

    /// <summary>One whom this game doesn't know goes by the id that another player sent.</summary>
    public static string NameOf(string npcId) => FindByNpcId(npcId)?.Data?.DisplayName ?? MultiplayerConnector.SanitizeText(npcId);

    public void SetData(ContractNPCData? data) => Data = data;

    public void BindVisuals(Node icons, Node exclamation, Node question, Node? body, bool hideBody, float radius)
    {
        (iconRoot, exclamationIcon, questionIcon) = (icons, exclamation, question);
        (bodyRoot, hideBodyWhenLocked, deliverRadius) = (body, hideBody, radius);
    }

    public override void Interact(PlayerInteraction player)
    {
        if (Unlocked)
            PartyOrderDialogUI.Open(this);
    }

    private void RefreshVisuals()
    {
        var (isUnlocked, order) = (Unlocked, PartyOrderManager.Instance?.Active);
        if (_shownUnlocked.Changes(isUnlocked))
            ShowUnlocked(isUnlocked);
        var waits = isUnlocked && order?.npcId == NpcId;
        var offers = isUnlocked && order is null && PartyManager.Instance is { IsInParty: true };
        questionIcon?.IsActive = waits;
        exclamationIcon?.IsActive = offers;
    }

    private void ShowUnlocked(bool isUnlocked)
    {
        foreach (var collider in Node.GetAllInChildren<Collider>(evenInactive: true))
            collider.IsEnabled = isUnlocked;
        Get<MapPOI>()?.IsVisible = isUnlocked;
        iconRoot?.IsActive = isUnlocked;
        if (hideBodyWhenLocked)
            bodyRoot?.IsActive = isUnlocked;
    }
}
