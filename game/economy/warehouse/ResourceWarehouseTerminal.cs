namespace Quarnby;

/// <summary>The storekeeper's counter at the player's own warehouse.</summary>
public sealed class ResourceWarehouseTerminal : Interactable
{
    /// <summary>None: the scene's.</summary>
    public ResourceWarehousePanelUI? warehousePanel;

    public override string PromptText => Loc.Get("resource_open_warehouse");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.OpenResourceWarehouse);

    public override void Interact(PlayerInteraction player)
    {
        if ((warehousePanel.Live ?? ResourceWarehousePanelUI.Instance) is { } panel)
            panel.Open();
        else
            Log.Warning("[ResourceWarehouseTerminal] Не назначен ResourceWarehousePanelUI.", this);
    }
}
