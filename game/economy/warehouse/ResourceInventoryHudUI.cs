/*
 * Mirrors the warehouse's stock on the HUD. At the start it subscribes to the warehouse's signals,
 * makes the dynamic slots if there is a template, and then reads the whole state once. After that
 * each signal updates just its own slot, or the capacity label and bar. Fixed and dynamic slots
 * are fed by the same UpdateSlot, so a resource may have both.
 */
namespace Quarnby;

/// <summary>The strip of the HUD with the stock and how full the warehouse is: four fixed slots, or with a template one for each resource.</summary>
public sealed class ResourceInventoryHudUI : Widget
{
    public ResourceHudSlot? oilSlot,
        woodSlot,
        stoneSlot,
        metalSlot;
    public ResourceHudSlotView? dynamicSlotPrefab;
    public Node? slotsContainer;
    public bool showOnlyWhenHasResource = true;
    public List<ResourceType> excludeFromDynamic = [];
    public Label capacityText = null!;
    public Image fillBar = null!;

    private readonly Dictionary<ResourceType, ResourceHudSlotView> _dynamicSlots = [];

    protected override void Started()
    {
        Listen(ResourceWarehouse.Instance?.OnResourceChanged, UpdateSlot);
        Listen(ResourceWarehouse.Instance?.OnTotalChanged, UpdateCapacity);
        BuildDynamicSlots();
        // Comes after the slots are built, since UpdateSlot passes over a type that has no entry
        // in _dynamicSlots yet.
        RefreshAll();
    }

    public void RefreshAll()
    {
        if (ResourceWarehouse.Instance is not { } warehouse)
            return;
        foreach (var type in ResourceCategoryUtil.AllTypes)
            UpdateSlot(type, warehouse.GetAmount(type));
        UpdateCapacity(warehouse.TotalAmount, warehouse.Capacity);
    }

    public void UpdateSlot(ResourceType type, int amount)
    {
        // The fixed slots take the amount but are never hidden here; only the dynamic ones follow
        // showOnlyWhenHasResource.
        GetLegacySlot(type)?.SetAmount(amount);
        if (!_dynamicSlots.TryGetValue(type, out var view))
            return;
        view.SetAmount(amount);
        view.SetVisible(amount > 0 || !showOnlyWhenHasResource);
    }

    public void UpdateCapacity(int total, int capacity)
    {
        capacityText.Text = $"{total}/{capacity}";
        new WarehouseFill(total, capacity).ShowOn(fillBar);
    }

    public ResourceHudSlot? GetLegacySlot(ResourceType type) =>
        type switch
        {
            ResourceType.Oil => oilSlot,
            ResourceType.Wood => woodSlot,
            ResourceType.Stone => stoneSlot,
            ResourceType.Metal => metalSlot,
            _ => null,
        };

    public bool IsExcluded(ResourceType type) => excludeFromDynamic.Contains(type);

    private void BuildDynamicSlots()
    {
        if (dynamicSlotPrefab is null || slotsContainer is null)
            return;
        foreach (var type in ResourceCategoryUtil.AllTypes)
        {
            // City goods are never stored, and a type without catalog data has no icon to set up,
            // so neither gets a slot.
            if (IsExcluded(type) || ResourceTypeUtil.IsCityGood(type) || ResourceWarehouse.Instance?.GetResourceData(type) is not { } data)
                continue;
            _dynamicSlots[type] = dynamicSlotPrefab.Node.Copy(slotsContainer).Get<ResourceHudSlotView>()!;
            _dynamicSlots[type].Setup(data);
        }
    }
}
