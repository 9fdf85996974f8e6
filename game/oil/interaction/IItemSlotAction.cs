namespace Quarnby;

/// <summary>An <see cref="Interactable"/> of the lower row that also takes what the player carries, by a button of the upper row.</summary>
public interface IItemSlotAction : IAlive
{
    /// <summary>Whether it has a use for what these hands hold now. None counts as empty hands.</summary>
    bool HasItemAction(PlayerCarry? carry);
    string ItemPromptText { get; }
    InteractionIcon ItemPromptIcon { get; }
    void ItemInteract(PlayerInteraction player);
}
