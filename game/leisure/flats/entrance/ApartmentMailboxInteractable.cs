namespace Quarnby;

/// <summary>The mailbox in the hall of a flat, which only its owner opens.</summary>
public sealed class ApartmentMailboxInteractable : Interactable
{
    public string promptKey = "apt_prompt_mailbox";

    public override string PromptText => Loc.GetOr(promptKey, "Почтовый ящик");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.Inspect);
    public override bool IsAvailable => ApartmentSession.IsOwner && MailboxManager.Instance is not null;

    public override void Interact(PlayerInteraction player) => MailInboxPanelUI.Show();
}
