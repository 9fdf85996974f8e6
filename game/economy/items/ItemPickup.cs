namespace Quarnby;

/// <summary>An inventory item that lies in the world.</summary>
[Pending]
public sealed class ItemPickup : Component
{
    public ItemData? item;

    public bool IsHeld { get; private set; }

    public void MarkHeld(bool held) => IsHeld = held;
}
