namespace Quarnby;

/// <summary>The advisor in person: he opens the help.</summary>
public sealed class FaqNpc : Interactable
{
    /// <summary>The sign that floats above him.</summary>
    public Node? iconRoot;
    public bool lookAtCamera = true;

    public override string PromptText => Loc.GetOr("faq_npc_prompt", "Спросить совета");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.Advice);

    protected override void Started()
    {
        if (lookAtCamera)
            Billboard.Ensure(iconRoot, Billboard.Mode.LockYAxis);
    }

    public override void Interact(PlayerInteraction player)
    {
        if (FaqPanelUI.Instance is { } panel)
            panel.Open();
        else
            Log.Warning("[FaqNpc] FaqPanelUI не найден в сцене! Собери панель: Quarnby → FAQ → Построить панель Помощника.", this);
    }
}
