namespace Quarnby;

/// <summary>An <see cref="Interactable"/> with a second action, which gets a smaller button beside the first.</summary>
public interface IMultiInteractable : IAlive
{
    string PrimaryPromptText { get; }
    bool HasSecondaryAction { get; }
    string SecondaryPromptText { get; }
    InteractionIcon PrimaryPromptIcon { get; }
    InteractionIcon SecondaryPromptIcon { get; }
    void PrimaryInteract(PlayerInteraction player);
    void SecondaryInteract(PlayerInteraction player);
}
