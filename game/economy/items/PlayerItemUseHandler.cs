/*
 * Sorts each use reported by the inventory's OnItemUsed into one of three signals, by the item's
 * category. Subscribe starts the listening once the inventory exists, and Dispatch then raises the
 * signal through the public methods, which other code can also call directly.
 */
namespace Quarnby;

/// <summary>Tells of the player's finished uses by the item's category.</summary>
public sealed class PlayerItemUseHandler : Component
{
    private bool _subscribed;

    public Signal<ItemData> OnConsumed { get; } = new();
    public Signal<ItemData> OnToolUsed { get; } = new();
    public Signal<ItemData> OnOtherUsed { get; } = new();

    protected override void Activated() => Subscribe();

    /// <summary>
    /// Tries again, as the inventory may not have existed yet on activation; _subscribed keeps a
    /// second success from doubling every signal.
    /// </summary>
    protected override void Started() => Subscribe();

    /// <summary>
    /// Lets the next activation listen again.
    /// </summary>
    protected override void Deactivated() => _subscribed = false;

    public void Consume(ItemData item) => OnConsumed.Raise(item);

    public void UseTool(ItemData item) => OnToolUsed.Raise(item);

    public void UseOther(ItemData item) => OnOtherUsed.Raise(item);

    private void Subscribe()
    {
        if (_subscribed || PlayerInventory.Instance is not { } inventory)
            return;
        _subscribed = true;
        WhileActive.Listen(inventory.OnItemUsed, Dispatch);
    }

    private void Dispatch(ItemData item)
    {
        if (item.category == ItemCategory.Consumable)
            Consume(item);
        else if (item.category == ItemCategory.Tool)
            UseTool(item);
        else
            UseOther(item);
    }
}
