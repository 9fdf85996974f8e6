/*
 * Lets the player open the kennel window from a counter in the world, which is available as long
 * as the window has an instance.
 */
namespace Quarnby;

/// <summary>The kennel's counter.</summary>
public sealed class KennelTerminal : Interactable
{
    public override string PromptText => Loc.GetOr("pet_kennel_prompt", "Питомник");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.OpenKennel);
    public override bool IsAvailable => KennelPanelUI.Instance is not null;

    public override void Interact(PlayerInteraction player)
    {
        if (KennelPanelUI.Instance is { } kennel)
            kennel.Open();
        else
            Log.Warning("[KennelTerminal] В сцене нет KennelPanelUI.", this);
    }
}
