namespace Quarnby;

/// <summary>
/// Decides what the player on foot can act on: for each row of buttons the best <see cref="Interactable"/> in reach. Priority
/// goes before distance, and a newcomer of the same rank must be clearly nearer to take over.
/// </summary>
public sealed partial class PlayerInteraction : Component
{
    private const float SearchInterval = 0.15f;

    public float interactionRadius = 3;
    public int interactableLayers = -1;

    private static PlayerInteraction? s_local;

    private Interactable? _building,
        _item;
    private IItemSlotAction? _itemAction;
    private PlayerCarry? _carry;
    private float _searchTimer = SearchInterval;
    private bool _isInteractionEnabled = true;

    /// <summary>That of the player at this machine.</summary>
    public static PlayerInteraction? Local => s_local.Live;

    /// <summary>What the lower row acts on; the event tells of a new one, or of none.</summary>
    public Interactable? CurrentBuilding => _building.Live;
    public Interactable? CurrentInteractable => CurrentBuilding;
    public Signal<Interactable?> OnInteractableChanged { get; } = new();

    /// <summary>What the upper row acts on: by itself, or by <see cref="CurrentItemAction"/> when there is one.</summary>
    public Interactable? CurrentItem => _item.Live;
    public IItemSlotAction? CurrentItemAction => _itemAction.Live;
    public Signal<Interactable?> OnItemChanged { get; } = new();

    public Walker? Body { get; private set; }
    public PlayerCarry? Carry => _carry.Live ?? (_carry = FindCarry(Node));

    /// <summary>Not while the player sits in a vehicle, where the walker is off.</summary>
    public bool IsSearchActive => _isInteractionEnabled && Body.Live is null or { IsEnabled: true };

    protected override void Created() => Body = Get<Walker>();

    protected override void Activated() => s_local = this;

    protected override void Frame()
    {
        if (!IsSearchActive)
        {
            ClearFocus();
            return;
        }
        _searchTimer += Time.Delta;
        if (_searchTimer < SearchInterval)
            return;
        _searchTimer = 0;
        Search();
    }

    protected override void Deactivated()
    {
        if (s_local == this)
            s_local = null;
    }

    /// <summary>The hands of whoever acts, wherever they sit on the player's object.</summary>
    public static PlayerCarry? FindCarry(Node player) =>
        player.Get<PlayerCarry>() ?? player.GetInParents<PlayerCarry>() ?? player.GetInChildren<PlayerCarry>(evenInactive: true);

    /// <summary>The hands of the player at this machine, also while they sit in a vehicle.</summary>
    public static PlayerCarry? FindLocalCarry() =>
        Local?.Carry ?? (Scenes.FindTagged("Player") is { } player ? FindCarry(player) : null) ?? Scenes.Find<PlayerCarry>();

    public void SetInteractionEnabled(bool enabled)
    {
        _isInteractionEnabled = enabled;
        if (!enabled)
            ClearFocus();
    }

    /// <summary>Looks again in the next frame, for something has just changed.</summary>
    public void RequestImmediateSearch() => _searchTimer = SearchInterval;

    public void TryInteract() => CurrentBuilding?.Interact(this);

    private void ClearFocus()
    {
        FocusBuilding(null);
        FocusItem(null, null);
    }

    private void FocusBuilding(Interactable? building)
    {
        if (_building == building)
            return;
        _building = building;
        OnInteractableChanged.Raise(building);
    }

    private void FocusItem(Interactable? item, IItemSlotAction? action)
    {
        if (_item == item && _itemAction == action)
            return;
        (_item, _itemAction) = (item, action);
        OnItemChanged.Raise(item);
    }
}
