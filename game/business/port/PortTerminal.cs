namespace Quarnby;

/// <summary>The dispatcher's hatch.</summary>
public sealed class PortTerminal : Interactable
{
    public override string PromptText => Loc.GetOr("port_prompt", "Порт");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.OpenPort);

    public override void Interact(PlayerInteraction player) => PortUI.OpenPort();
}
