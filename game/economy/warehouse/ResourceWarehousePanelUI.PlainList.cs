namespace Quarnby;

// For a layout with neither tabs nor sections: a cell for each entry of a catalog. None is ever hidden, and none shows a tip.
public sealed partial class ResourceWarehousePanelUI
{
    public Node? slotsContainer;
    public ResourceSlotUI? slotPrefab;
    public List<ResourceData?>? resourceCatalog;

    private void BuildPlainList()
    {
        if (slotPrefab is null || slotsContainer is null || resourceCatalog is null)
        {
            Log.Warning("[ResourceWarehousePanelUI] Missing references for slot creation", this);
            return;
        }
        foreach (var data in resourceCatalog.OfType<ResourceData>().DistinctBy(static data => data.resourceType))
        {
            var slot = _slotByType[data.resourceType] = slotPrefab.Node.Copy(slotsContainer).Get<ResourceSlotUI>()!;
            slot.Node.Name = "Slot_" + data.resourceType;
            slot.Setup(data);
        }
    }
}
