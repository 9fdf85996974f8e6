namespace Quarnby;

/// <summary>One category with its cells and their total, for a window that shows all categories below each other.</summary>
[Unplaced("The game's warehouse window has tabs.")]
public sealed class WarehouseSectionUI : Widget
{
    public Label titleText = null!,
        totalText = null!;
    public RowList<ResourceSlotUI> slots = null!;

    public void SetTitle(string title) => titleText.Text = title;

    public ResourceSlotUI AddSlot(ResourceType type, ResourceData? data)
    {
        var slot = slots.Add("Slot_" + type);
        slot.Setup(type, data);
        return slot;
    }

    /// <summary>True while it has something to show.</summary>
    public bool RefreshVisibility(ResourceWarehouse? warehouse)
    {
        foreach (var slot in slots)
            slot.Node.IsActive = ResourceWarehousePanelUI.IsShown(warehouse, slot.GetResourceType());
        totalText.Text = $"{slots.Sum(slot => (long)(warehouse?.GetAmount(slot.GetResourceType()) ?? 0)):N0}";
        return Node.IsActive = slots.Any(static slot => slot.Node.IsActive);
    }
}
