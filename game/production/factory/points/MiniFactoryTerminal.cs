namespace Quarnby;

public sealed class MiniFactoryTerminal : Interactable
{
    public MiniFactoryController? factory;
    public string promptKey = "mf_terminal_prompt";

    public override bool IsAvailable => factory is not null;
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.OpenWorkstation);
    public override string PromptText => Loc.GetOr(promptKey, "Минизавод");

    protected override void Created()
    {
        if ((factory ??= Node.GetInParents<MiniFactoryController>()) is null)
            Log.Warning("[MiniFactoryTerminal] Не найден MiniFactoryController — панель не откроется.", this);
    }

    public override void Interact(PlayerInteraction player) => MiniFactoryPanelUI.Open(factory);
}
