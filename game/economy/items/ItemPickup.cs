/*
 * Lets the player take a stack from the world into the bag. Setup gives a copy its item and count;
 * PlayerInventory makes such copies for dropping and for holding. Interact offers the whole count
 * to the bag, keeps what didn't fit, and destroys the node at zero. While IsHeld is set the thing
 * isn't available for interaction.
 */
namespace Quarnby;

/// <summary>Units of an item that lie in the world or are held in the hands. What lies around is not saved.</summary>
public sealed class ItemPickup : Interactable
{
    public ItemData? item;
    public int count = 1;
    public SoundClip? pickupSound;

    /// <summary>So many units went into the bag, from any pickup.</summary>
    public static Signal<ItemData, int> OnPickedUp { get; } = new();

    public ItemData? Item => item;
    public int Count => count;
    public bool IsHeld { get; private set; }

    public override string PromptText =>
        item is null ? base.PromptText
        : count < 2 ? Loc.GetOr("inv_pickup_prompt", "Взять: {0}", item.DisplayName)
        : Loc.GetOr("inv_pickup_prompt_count", "Взять: {0} ×{1}", item.DisplayName, count);
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.TakePack);
    public override Sprite? PromptIconSprite => item?.icon;
    public override bool IsAvailable => item is not null && count > 0 && !IsHeld;
    public override InteractionSlot Slot => InteractionSlot.Item;

    protected override void Created() => GameSfx.Resolve(ref pickupSound, "barrel_pickup");

    public void MarkHeld(bool held) => IsHeld = held;

    /// <summary>
    /// A count below 1 becomes 1, so a copy set up here isn't empty.
    /// </summary>
    public void Setup(ItemData item, int count) => (this.item, this.count) = (item, Math.Max(1, count));

    /// <summary>What doesn't fit stays.</summary>
    public override void Interact(PlayerInteraction player)
    {
        if (item is null || count < 1)
            return;
        if (PlayerInventory.Instance is not { } inventory)
        {
            Log.Warning("[ItemPickup] PlayerInventory.Instance == null — предмет не подобран", this);
            return;
        }
        // The bag may take fewer: of 5 units with room for 3, stored is 3 and 2 stay here for
        // another try.
        var stored = inventory.AddItem(item, count);
        if (stored < 1)
        {
            HudHintToastUI.Instance?.Show(PlayerInventory.FullText);
            return;
        }
        count -= stored;
        GameSfx.Play3DClip(pickupSound, Node.Position);
        OnPickedUp.Raise(item, stored);
        // AddItem leaves saving to its caller.
        PlayerInventory.SaveSoon();
        if (count == 0)
            Node.Destroy();
    }
}
