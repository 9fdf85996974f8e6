namespace Quarnby;

/// <summary>Lets the player pick up a pack that lies in the world.</summary>
[Pending]
public sealed class HarvestPackInteractable : Interactable
{
    public override InteractionSlot Slot => InteractionSlot.Item;
    public override bool IsAvailable => false;
    public override void Interact(PlayerInteraction player) { }
}
