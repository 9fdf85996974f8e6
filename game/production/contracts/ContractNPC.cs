/*
 * Represents a customer's place in the world and takes all of his state from the manager's record,
 * looked up by id each time. Two timers drive it: the quick one decides whether the deliver and
 * talk actions are offered, the slow one updates the icons, colliders and map marker. Delivering
 * goes through the manager and shows its outcome as a toast; talking opens the board. Neither
 * action is offered while he is locked or the board is open.
 */
namespace Quarnby;

/// <summary>A customer in the world: his sign, the talk that opens the board, and the action that hands over the goods.</summary>
public sealed class ContractNPC : Interactable
{
    private const float OfferPollInterval = 0.25f,
        VisualsInterval = 0.5f;

    /// <summary>
    /// The customers active now, in order of activation; the static search goes through this list.
    /// It is emptied at start because static state could otherwise outlive a session.
    /// </summary>
    private static readonly List<ContractNPC> All = [];

    /// <summary>His record is the one of the manager's catalog.</summary>
    public string npcId = "";
    public Node? iconRoot;

    /// <summary>He has offers.</summary>
    public Node? exclamationIcon;

    /// <summary>His contract runs.</summary>
    public Node? questionIcon;
    public bool lookAtCamera = true;
    public float deliverRadius = ContractManager.FallbackDeliverRadius;
    public float carTalkRadius = 15;
    public bool hideBodyWhenLocked;
    public Node? bodyRoot;

    private List<Collider> _colliders = [];
    private InteractionOffer _deliver = null!,
        _talk = null!;
    /// <summary>
    /// Starts full, so the first frame already sets the visuals instead of showing the scene's
    /// defaults for half a second.
    /// </summary>
    private float _offerTimer,
        _visualsTimer = VisualsInterval;
    /// <summary>
    /// Null until the first refresh, which therefore always applies the state, even when he is
    /// locked.
    /// </summary>
    private bool? _shownUnlocked;
    /// <summary>
    /// What the deliver text was last built from.
    /// </summary>
    private (int Units, ResourceType MainType, int Kinds) _deliverSignature;

    public string NpcId => npcId;
    public ContractNPCData? Data => Runtime?.Data;
    /// <summary>
    /// Zero or less means unset and falls back to the manager's radius.
    /// </summary>
    public float DeliverRadius => deliverRadius > 0 ? deliverRadius : ContractManager.FallbackDeliverRadius;
    public override string PromptText => Loc.GetOr("contract_talk_prompt", "Поговорить");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.Talk);

    private ContractManager.NpcRuntime? Runtime => ContractManager.Instance?.GetNpc(NpcId);

    [AtStart(StartStage.Earliest)]
    private static void Reset() => All.Clear();

    protected override void Created()
    {
        // Includes inactive children, so colliders on hidden nodes are switched along with the
        // lock too.
        _colliders = Node.GetAllInChildren<Collider>(evenInactive: true);
        _deliver = new(this, InteractionSlot.Item, InteractionIcon.Give, Deliver, priority: 1);
        _talk = new(this, InteractionSlot.Building, PromptIcon, OpenBoard, priority: -1);
    }

    protected override void Activated()
    {
        All.Add(this);
        WhileActive.Offer(_deliver);
        WhileActive.Offer(_talk);
        WhileActive.Listen(LocalizationManager.OnLanguageChanged, DropTexts);
    }

    protected override void Started()
    {
        if (lookAtCamera)
            Billboard.Ensure(iconRoot, Billboard.Mode.LockYAxis);
    }

    protected override void Frame()
    {
        if ((_offerTimer += Time.RealDelta) >= OfferPollInterval)
            RefreshOffers();
        if ((_visualsTimer += Time.RealDelta) >= VisualsInterval)
            RefreshVisuals();
    }

    protected override void Deactivated() => All.Remove(this);

    public static ContractNPC? FindByNpcId(string? npcId)
    {
        foreach (var customer in All)
        {
            // The test for an empty id keeps customers without an id from being found by an empty
            // search.
            if (customer.NpcId == npcId && npcId != "")
                return customer;
        }
        return null;
    }

    /// <summary>He takes goods from there.</summary>
    public bool Reaches(Vector3 position) => IsWithin(position, DeliverRadius);

    public override void Interact(PlayerInteraction player) => OpenBoard();

    public void OpenBoard()
    {
        if (Runtime is not { Unlocked: true })
            return;
        if (ContractDialogPanelUI.Instance is { } board)
            board.Open(Data);
        else
            Log.Warning("[ContractNPC] ContractDialogPanelUI не найден в сцене!");
    }

    /// <summary>
    /// Compares squares to spare the square root: a distance of 3 against a radius of 4 is 9 &lt;=
    /// 16. The edge itself counts as inside.
    /// </summary>
    private bool IsWithin(Vector3 position, float radius) => Vector3.DistanceSquared(position, Node.Position) <= radius * radius;

    /// <summary>
    /// The default signature has 0 units, which no visible delivery has, and an empty talk text
    /// asks for a new one. So both texts are rebuilt in the new language at the next poll that
    /// shows them.
    /// </summary>
    private void DropTexts() => (_deliverSignature, _talk.Text) = (default, "");

    private void RefreshOffers()
    {
        _offerTimer = 0;
        // Hidden first, so that each early return below leaves both actions off.
        _deliver.Visible = _talk.Visible = false;
        if (Runtime is not { Unlocked: true } npc || ContractDialogPanelUI.Instance is { IsOpen: true })
            return;
        // Holds for both actions: at the wheel the player must be within the deliver radius as
        // well as the talk radius.
        if (!ContractManager.TryGetPlayerPosition(out var player) || !Reaches(player))
            return;
        // Runtime was found through the manager above, so Instance is not null here.
        var units = ContractManager.Instance!.CountDeliverableUnits(NpcId, out var mainType, out var kinds);
        _deliver.Visible = units > 0;
        if (_deliver.Visible)
            RefreshDeliverText(units, mainType, kinds);
        // On foot he is talked to as whatever is in focus; at the wheel nothing is.
        _talk.Visible = CarEnterExit.CurrentDrivenCar is not null && IsWithin(player, carTalkRadius);
        // Formatted once and kept until the language changes, not at every poll.
        if (_talk is { Visible: true, Text: "" })
            _talk.Text = Loc.GetOr("contract3_offer_talk", "Заказчик: {0}", npc.Data.DisplayName);
    }

    private void RefreshDeliverText(int units, ResourceType mainType, int kinds)
    {
        // Polled four times a second, so the text is only formatted again when the load has
        // changed.
        if (_deliverSignature == (units, mainType, kinds))
            return;
        _deliverSignature = (units, mainType, kinds);
        _deliver.Text =
            kinds == 1
                ? Loc.GetOr("contract3_offer_deliver", "Сдать: {0} ×{1}", ResourceWarehouse.NameOf(mainType), units)
                : Loc.GetOr("contract3_offer_deliver_mixed", "Сдать груз ×{0}", units);
    }

    private void Deliver()
    {
        if (ContractManager.Instance is not { } contracts)
            return;
        if (!contracts.TryDeliver(NpcId, out var units, out var error))
            HudHintToastUI.Instance?.Show(error);
        else if (Runtime?.Active is { } running)
            HudHintToastUI.Instance?.Show(
                Loc.GetOr("contract3_toast_delivered", "Передано: {0} · осталось сдать: {1}", units, running.RemainingTotal)
            );
        // Fills the timer so that the next frame refreshes the offers, rather than leaving the old
        // amount up for a quarter of a second.
        _offerTimer = OfferPollInterval;
    }

    private void RefreshVisuals()
    {
        _visualsTimer = 0;
        var npc = Runtime;
        // The pattern only names the result of the first test; a missing record counts as locked.
        // Colliders and nodes are touched just when the state has changed.
        if (npc is { Unlocked: true } is var isUnlocked && isUnlocked != _shownUnlocked)
            ShowUnlocked(isUnlocked);
        var (isBusy, hasOffer) = (npc is { HasActiveContract: true }, npc is { HasOffer: true });
        questionIcon?.IsActive = isBusy;
        exclamationIcon?.IsActive = hasOffer;
    }

    private void ShowUnlocked(bool isUnlocked)
    {
        _shownUnlocked = isUnlocked;
        // A locked customer can't be hit or focused through these colliders, while the node itself
        // stays active and keeps polling for his unlock.
        foreach (var collider in _colliders)
            collider.IsEnabled = isUnlocked;
        Get<MapPOI>()?.IsVisible = isUnlocked;
        iconRoot?.IsActive = isUnlocked;
        if (hideBodyWhenLocked)
            bodyRoot?.IsActive = isUnlocked;
    }
}
