namespace Quarnby;

/// <summary>Sits the player down at the table that it belongs to.</summary>
public abstract class CasinoTableInteractable<TTable> : Interactable
    where TTable : Component
{
    public TTable? table;

    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.Inspect);
    public override Sprite? PromptIconSprite => promptIcon == InteractionIcon.Default ? Icons.Get("chip") : null;
    public override bool IsAvailable => !BlackjackPanelUI.IsOpen && !RoulettePanelUI.IsOpen;

    public override void Interact(PlayerInteraction player)
    {
        if ((table ??= Node.GetInParents<TTable>()) is not { } found)
            Log.Warning($"[{GetType().Name}] Нет {typeof(TTable).Name} в родителях.", this);
        else if (CasinoManager.Instance is { Enabled: true })
            SitAt(found);
        else
            CasinoManager.Tell(CasinoManager.ClosedText);
    }

    protected abstract void SitAt(TTable found);
}
